namespace Bramblemane.Game;

/// <summary>Times how long an alerted animal, horse or critter, stares before it goes back to its treat.</summary>
internal sealed class LookingUp
{
    private Deadline _end;

    /// <summary>The sign of an animal that stares: with a treat to come back to, or waiting for one.</summary>
    public static HorseOSD.States SignFor(AnimalBaitController bait) =>
        bait.IsEatingBait || bait.HaveSelectedBait ? HorseOSD.States.Alerted : HorseOSD.States.NoFood;

    public void Begin() => _end = default;

    /// <summary>The time runs only while a treat lies before the animal, and a fresh one ends it at once.</summary>
    public bool IsOver(WildAnimal wild)
    {
        var bait = wild.BaitController;
        if (!bait.IsEatingBait)
        {
            return false;
        }

        if (bait.GotNewBait)
        {
            bait.GotNewBait = false;
            return true;
        }

        if (!_end.IsSet)
        {
            _end = Deadline.In(wild.RedLightGreenLight.SecondsAlertedRandomized);
        }

        return _end.HasPassed;
    }
}
