/*
 * Runs two routines side by side: CoAddIngredients places a hopping clone in each slot at
 * intervals, while CoCook times the boiling, destroys the clones and reports completion. They
 * share _ingredientClones, and CoCook alone decides when the show ends.
 */
namespace Bramblemane.Game;

/// <summary>The ingredients go into the pot one by one and hop about while it boils.</summary>
public sealed class FoodCraftingSequence : CraftingSequence
{
    private readonly List<SceneObject> _ingredientClones = [];

    /// <summary>Its children are the places of the ingredients; those without a place are not shown.</summary>
    [Required]
    [Authored]
    private Transform _ingredientTransformsParent = null!;

    [Authored]
    private float _addNewIngredientDelay = 0.5f;

    /// <summary>
    /// Should outlast the adding, since CoCook destroys only clones already in the list. With the
    /// default delay of 0.5, six ingredients appear between 0 and 2.5 seconds, within the default
    /// 3.
    /// </summary>
    [Authored]
    private float _cookingDuration = 3;

    [Authored]
    private List<ParticleSystem> _cookingParticles = [];

    [Authored]
    private List<ParticleSystem> _cookingFinishedParticles = [];

    /// <summary>How high an ingredient hops.</summary>
    [Authored]
    private float _punch = 1;

    [Authored]
    private float _duration = 0.4f;

    [Authored]
    private int _vibrato = 1;

    [Authored]
    private int _elasticity;

    protected override void OnInitialize()
    {
        StartRoutine(CoAddIngredients());
        StartRoutine(CoCook());
    }

    private IEnumerator<Wait?> CoAddIngredients()
    {
        foreach (var (ingredient, slot) in Recipe.Ingredients.Zip(_ingredientTransformsParent.Children))
        {
            // An ingredient without a world template still uses up its slot and its delay, so the
            // later ones keep their places and times.
            if (ingredient.TemplateWorld?.Instantiate(slot) is { } clone)
            {
                _ingredientClones.Add(clone);
                clone.Transform.PunchPosition(new Vector3(0, _punch, 0), _duration, _vibrato, _elasticity).Repeated();
            }

            yield return Wait.Seconds(_addNewIngredientDelay);
        }
    }

    private IEnumerator<Wait?> CoCook()
    {
        _cookingParticles.ForEach(particles => particles.Play());
        yield return Wait.Seconds(_cookingDuration);
        _cookingParticles.ForEach(particles => particles.Stop());
        _cookingFinishedParticles.ForEach(particles => particles.Play());
        _ingredientClones.ForEach(clone => clone.Destroy());
        TriggerOnComplete();
    }
}
