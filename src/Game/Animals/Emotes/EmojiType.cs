namespace Bramblemane.Game;

/// <summary>The faces a character can show over its head.</summary>
public enum EmojiType
{
    Angry,
    Blank,
    Disagree,
    LikeILike,
    LOL,
    LoveIt,
    Sick,
    Smily,
    SunGlasses,
}
