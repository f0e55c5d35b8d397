namespace Bramblemane.Game;

/// <summary>An animal is shown to the room only while it is the player's, which a wild one may become at any time.</summary>
public abstract class AnimalNetwork : NetworkUnit
{
    private bool _wasOwned;

    public abstract override bool CanSpawn { get; }

    protected override void OnStart()
    {
        _wasOwned = CanSpawn;
        base.OnStart();
    }

    /// <summary>It gets its entry when it is named, which is some time after it was befriended.</summary>
    protected override void OnStep()
    {
        if (!_wasOwned && CanSpawn)
        {
            _wasOwned = true;
            SyncNow();
        }

        base.OnStep();
    }
}
