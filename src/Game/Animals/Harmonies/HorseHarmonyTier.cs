namespace Bramblemane.Game;

/// <summary>A level of a harmony track, as content names it.</summary>
public enum HorseHarmonyTier
{
    Undefined = -1,
    Level0, Level1, Level2, Level3, Level4, Level5, Level6, Level7, Level8, Level9,
    Level10, Level11, Level12, Level13, Level14, Level15, Level16, Level17, Level18, Level19,
    Level20, Level21, Level22, Level23, Level24, Level25, Level26, Level27, Level28, Level29,
    Level30, Level31, Level32, Level33, Level34, Level35, Level36, Level37, Level38, Level39,
    Level40,
    Max = Level40,
}
