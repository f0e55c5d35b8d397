namespace Bramblemane.Game;

/// <summary>Shows which build is played.</summary>
[OnRectangle]
public sealed class UIBuildVersionText : Component
{
    /// <summary>Enough of a commit's name to find it by.</summary>
    private const int MostCharacters = 8;

    protected override void OnStart()
    {
        var build = Core.BuildNumber[..Math.Min(MostCharacters, Core.BuildNumber.Length)];
        Get<Label>()?.Text = build.Length > 0 ? $"B: {Core.Version}:{build}" : $"B: {Core.Version}";
    }
}
