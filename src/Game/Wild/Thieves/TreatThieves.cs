namespace Bramblemane.Game;

/// <summary>Takes treats that were thrown for others.</summary>
public abstract class TreatThiefBase : Component;

/// <summary>A thief that walks about.</summary>
public class RoamingTreatThief : TreatThiefBase;

/// <summary>A thief that stays where it is.</summary>
public class StaticTreatThief : TreatThiefBase;
