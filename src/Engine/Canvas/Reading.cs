namespace Bramblemane.Engine;

/// <summary>From which side the player reads. Whatever has a direction on the canvas follows it, at once.</summary>
public static class Reading
{
    static Reading() => RunStatics.Register(() => IsFromRight = false);

    public static bool IsFromRight
    {
        get;
        set
        {
            if (field == value)
            {
                return;
            }

            field = value;
            foreach (var canvas in SceneLoader.FindAll<Canvas>(inactiveToo: true))
            {
                canvas.Rectangle.FitAll();
            }
        }
    }
}
