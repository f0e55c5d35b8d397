namespace Bramblemane.Game;

/// <summary>What a place asks of a skilled animal.</summary>
public enum SkillGateType
{
    Undefined,
    FarJump,
    Climbing,
    Tracking,
    ThornBush,
}
