namespace Bramblemane.Game;

/// <summary>Follows an object of another scene, as long as that is loaded.</summary>
public sealed class FollowGUID : FollowTransform
{
    [Authored]
    private ObjectReference _guid;

    protected override Transform? Followed => _guid.Object?.Transform;
}
