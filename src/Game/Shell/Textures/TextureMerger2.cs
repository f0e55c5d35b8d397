namespace Bramblemane.Game;

/// <summary>Gives the renderer beside it a surface that is put together from patterns and colours.</summary>
public sealed class TextureMerger2 : Component
{
    private readonly Injected<TextureMerger2Manager> _textureMerger2Manager = new();
    private TextureMerger2Manager? _heldFrom;

    [Authored]
    [Required]
    private TextureMerger2Data? _data;

    /// <summary>Which parts of the model get it; empty means the first.</summary>
    [Authored]
    private int[] _materialIndexes = [];

    protected override void OnWake()
    {
        if (Get<Renderer>() is not { } renderer)
        {
            Log.OE(this, "Can't find a renderer", this);
            return;
        }

        if (_data is null)
        {
            Log.OE(this, "No data assigned in:", this, "parent:", Transform.Parent?.SceneObject);
            return;
        }

        _heldFrom = _textureMerger2Manager.Get;
        if (_heldFrom?.GetMaterial(_data) is not { } material)
        {
            return;
        }

        foreach (var slot in _materialIndexes.Length == 0 ? [0] : _materialIndexes)
        {
            renderer.SetMaterial(slot, material);
        }
    }

    protected override void OnDestroy() => _heldFrom.OrNone()?.ReleaseMaterial(_data!);
}
