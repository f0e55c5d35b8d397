/*
 * Keeps the recipe and the completion callback for a timed show: Initialize stores both before
 * calling OnInitialize, so a subclass can read Recipe there, and the subclass ends the show
 * through TriggerOnComplete.
 */
namespace Bramblemane.Game;

/// <summary>The small show that plays while something is made.</summary>
public abstract class CraftingSequence : Component
{
    private Action? _onComplete;

    protected AssetDBRecipeComponent Recipe { get; private set; } = null!;

    public void Initialize(AssetDBRecipeComponent recipe, Action onComplete)
    {
        (Recipe, _onComplete) = (recipe, onComplete);
        OnInitialize();
    }

    protected abstract void OnInitialize();

    protected void TriggerOnComplete() => _onComplete?.Invoke();
}
