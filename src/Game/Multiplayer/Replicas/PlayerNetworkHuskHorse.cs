/*
 * Makes the rider a child of the horse's replica, so that it is carried along, and puts its model
 * on the saddle. MountedHorse is the state that others go by: PlayerNetworkHusk drops records
 * while it is set, and the animations take their pace from it. Dismount undoes both.
 */
namespace Bramblemane.Game;

/// <summary>Seats a friend's rider on the friend's horse.</summary>
public sealed class PlayerNetworkHuskHorse : Component
{
    private const float StepsAside = 0.5f;

    [Sibling]
    private PlayerDisplay _display = null!;

    [Sibling]
    private PlayerNetworkHuskAnims _anims = null!;

    public HorseNetworkHusk? MountedHorse { get; private set; }

    public bool IsMounted => MountedHorse is not null;

    public bool MountedFromRightSide { get; private set; }

    public void Mount(HorseNetworkHusk horse)
    {
        MountedHorse = horse;
        // Measured before the pose is set, since afterwards both stand at one point and the side
        // is lost.
        MountedFromRightSide = Vector3.Dot(horse.Transform.Right, VectorUtils.FlatDirection(Transform.Position, horse.Transform.Position)) < 0;
        _display.ChildModelTo(horse.HorseData.Parts?.Saddle);
        Transform.SetParent(horse.Transform, keepWorld: false);
        Transform.SetPose(horse.Transform.Position, horse.Transform.Rotation);
        _anims.SetMounted(true, MountedFromRightSide);
    }

    public void Dismount()
    {
        // Without a mount there is nothing to undo, so calling this twice does no harm.
        if (MountedHorse?.Transform is not { } horse)
        {
            return;
        }

        MountedHorse = null;
        _display.ChildModelTo(null);
        Transform.SetParent(null);
        Transform.SetPose(horse.Position + (horse.Right * (MountedFromRightSide ? StepsAside : -StepsAside)), horse.Rotation);
        _anims.SetMounted(false, MountedFromRightSide);
    }
}
