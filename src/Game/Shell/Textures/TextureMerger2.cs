namespace Bramblemane.Game;

/// <summary>Gives the renderer beside it a surface that is put together from patterns and colours.</summary>
public sealed class TextureMerger2 : Component
{
    private readonly Injected<TextureMerger2Manager> _textureMerger2Manager = new();
    private TextureMerger2Manager? _heldFrom;
    private int _releaseKey;

    /// <summary>Drops the description once the surface is made of it.</summary>
    [Authored]
    private bool _destroyAfterApply = true;

    /// <summary>Which parts of the model get it; empty means the first.</summary>
    [Authored]
    private int[] _materialIndexes = [];

    [Authored]
    [Required]
    public TextureMerger2Data? Data { get; private set; }

    protected override void OnWake()
    {
        Apply();
        if (_destroyAfterApply)
        {
            Data = null;
        }
    }

    protected override void OnDestroy() => _heldFrom.OrNone()?.ReleaseMaterial(_releaseKey);

    private void Apply()
    {
        if (Get<Renderer>() is not { } renderer)
        {
            Log.OE(this, "Can't find a renderer", this);
            return;
        }

        if (Data is null)
        {
            Log.OE(this, "No data assigned in:", this, "parent:", Transform.Parent?.SceneObject);
            return;
        }

        _heldFrom = _textureMerger2Manager.Get;
        _releaseKey = Data.Key;
        if (_heldFrom?.GetMaterial(Data) is not { } material)
        {
            return;
        }

        foreach (var slot in _materialIndexes.Length == 0 ? [0] : _materialIndexes)
        {
            renderer.SetMaterial(slot, material);
        }
    }
}
