namespace Bramblemane.Game;

/// <summary>Lets the world's ambient colour tint what this camera draws, and no portrait or icon that is drawn beside it.</summary>
public sealed class ActivateAmbientMultiply : Component
{
    [Sibling]
    private Camera _camera = null!;

    protected override void OnEnable()
    {
        _camera.BeforeRender += SwitchOn;
        _camera.AfterRender += SwitchOff;
    }

    protected override void OnDisable()
    {
        _camera.BeforeRender -= SwitchOn;
        _camera.AfterRender -= SwitchOff;
    }

    private static void SwitchOn() => GlobalShaderValues.Set(Daylight.AmbientSwitch, 1);

    private static void SwitchOff() => GlobalShaderValues.Set(Daylight.AmbientSwitch, 0);
}
