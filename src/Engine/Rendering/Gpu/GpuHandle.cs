namespace Bramblemane.Engine;

/// <summary>
/// The video driver's number of something. It is valid only in the window that it was made for: what outlives a window
/// loads its things anew into the next.
/// </summary>
internal readonly record struct GpuHandle
{
    private readonly int _window;

    public GpuHandle(uint id)
    {
        Id = id;
        _window = Display.WindowNumber;
    }

    public uint Id { get; }

    public bool IsAlive => Id != 0 && Display.HasWindow && _window == Display.WindowNumber;
}
