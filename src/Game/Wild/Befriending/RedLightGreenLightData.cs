namespace Bramblemane.Game;

/// <summary>How far, how brave and how patient the animals of a tier or breed are while they are being befriended.</summary>
public sealed class RedLightGreenLightData : DataAsset
{
    /// <summary>The sphere around the animal before the player begins.</summary>
    public float BefriendHorseDistance = 9;

    public float ScareHorseDistance = 0.9f;

    /// <summary>The sphere once the player has begun: leaving it ends the attempt.</summary>
    public float DisengageHorseDistance = 1.1f;

    public float HorseCourage = 100;

    /// <summary>0 means as often as it likes.</summary>
    public int NumberOfTimesCanFail;

    public float OnFailRemovePercentOfCourage = 100;

    [Authored]
    private BetweenValues _secondsLookingUp;

    [Authored]
    private BetweenValues _secondsEating;

    [Authored]
    private BetweenValues _secondsSuspicious;

    public float SecondsAlertedRandomized => _secondsLookingUp.Random;

    public float SecondsInterestedRandomized => _secondsEating.Random;

    public float SecondsSuspiciousRandomized => _secondsSuspicious.Random;

    protected override void Check(ContentCheck check)
    {
        check.Require(DisengageHorseDistance > BefriendHorseDistance, nameof(DisengageHorseDistance), "must be larger than the distance at which it begins, or befriending ends at once");
        check.Require(_secondsLookingUp.Min > 0 && _secondsEating.Min > 0 && _secondsSuspicious.Min > 0, nameof(_secondsLookingUp), "all three times must be above 0");
    }
}
