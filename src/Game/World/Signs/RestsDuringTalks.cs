namespace Bramblemane.Game;

/// <summary>Puts a sign away while somebody speaks: nobody needs to be told then whom to go to.</summary>
public sealed class RestsDuringTalks : Component
{
    [Inject]
    private DialogueManager _dialogueManager = null!;

    private Vector3 _usualScale;

    protected override void OnWake() => _usualScale = Transform.LocalScale;

    /// <summary>Its owner goes on deciding whether there is a sign at all.</summary>
    protected override void OnStep() => Transform.LocalScale = _dialogueManager.IsInTalk ? Vector3.Zero : _usualScale;
}
