/*
 * Reports to the FindMeManager whenever it is enabled or disabled, and keeps in State how far its
 * life has come.
 */
namespace Bramblemane.Game;

/// <summary>Marks an object so that graphs, windows and tutorials can find it.</summary>
public sealed class FindMeBehaviour : Component
{
    private readonly Injected<FindMeManager> _findMeManager = new();

    [Required]
    public FindMeAsset? Identifier;

    /// <summary>Tells objects with the same identifier apart.</summary>
    public string Parameter = "";

    public FindMeManager.BehaviourState State { get; private set; }

    /// <summary>
    /// The identifier must match in any case. A null or empty parameter accepts every object with
    /// that identifier, while "a" accepts only one whose Parameter is "a".
    /// </summary>
    public bool IsMarked(FindMeAsset identifier, string? withParameter) =>
        Identifier == identifier && (string.IsNullOrEmpty(withParameter) || withParameter == Parameter);

    protected override void OnWake() => State = FindMeManager.BehaviourState.Awake;

    protected override void OnEnable() => _findMeManager.Get?.OnItemEnable(this);

    protected override void OnStart() => State = FindMeManager.BehaviourState.Start;

    protected override void OnDisable() => _findMeManager.Get?.OnItemDisable(this);

    protected override void OnDestroy() => State = FindMeManager.BehaviourState.Destroyed;
}
