namespace Bramblemane.Game;

/// <summary>The change mark of one stored model, and all that the code of a domain has to know about saving.</summary>
public sealed class DataMonitor(string key)
{
    [Flags]
    public enum ChangeMode
    {
        Unchanged = 0,

        /// <summary>To be written to this device.</summary>
        Save = 1,

        /// <summary>To be sent to the server afterwards, where its group is sent at all.</summary>
        Upload = 2,
    }

    private ChangeMode _isChanged;

    public bool IsChanged => _isChanged != ChangeMode.Unchanged;

    public bool DoSave => IsSet(ChangeMode.Save);

    public bool DoUpload => IsSet(ChangeMode.Upload);

    public bool IsSet(ChangeMode mode) => (_isChanged & mode) != 0;

    public void SetChanged(bool upload = true) => Set(upload ? ChangeMode.Save | ChangeMode.Upload : ChangeMode.Save);

    public void Set(ChangeMode mode) => _isChanged |= mode;

    public void ClearChanged() => _isChanged = ChangeMode.Unchanged;

    public override string ToString() => $"{key} ({_isChanged})";
}
