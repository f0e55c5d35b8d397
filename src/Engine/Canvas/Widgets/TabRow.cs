namespace Bramblemane.Engine;

/// <summary>A row of toggles, each of which shows one page and hides the others.</summary>
[ShortForm(nameof(OnChange))]
public class TabRow : Component, IChecksContent
{
    /// <summary>In the order of the toggles below this object; tabs without a page only report that they were chosen.</summary>
    public List<SceneObject> Pages = [];

    public Operation? OnChange;

    [Authored]
    private int _chosen;

    private Toggle[] _tabs = [];

    public Listeners<int> Changed { get; } = new();

    public int Chosen
    {
        get => _chosen;
        set
        {
            if (value == _chosen || value < 0 || value >= _tabs.Length)
            {
                return;
            }

            _chosen = value;
            Show();
            OnChange?.Call(this, value);
            Changed.Invoke(value, this);
        }
    }

    public void CheckContent(Action<string, string> report)
    {
        if (OnChange?.FindMistake() is { } mistake)
        {
            report(nameof(OnChange), mistake);
        }
    }

    protected internal override void OnEnable() => FindTabs();

    /// <summary>Call after tabs were added or taken away.</summary>
    public void FindTabs()
    {
        foreach (var tab in _tabs)
        {
            tab.Changed.Remove(OnTabChanged);
        }

        _tabs = [.. SceneObject.GetAllInChildren<Toggle>(inactiveToo: true)];
        foreach (var tab in _tabs)
        {
            tab.Changed.Add(OnTabChanged);
        }

        Show();
    }

    private void OnTabChanged(bool isOn)
    {
        // The chosen tab stays chosen when it is clicked again.
        var pressed = Array.FindIndex(_tabs, tab => tab.IsOn && tab != _tabs.ElementAtOrDefault(_chosen));
        if (pressed >= 0)
        {
            Chosen = pressed;
        }
        else
        {
            Show();
        }
    }

    private void Show()
    {
        for (var tab = 0; tab < _tabs.Length; tab++)
        {
            _tabs[tab].SetQuietly(tab == _chosen);
        }

        for (var page = 0; page < Pages.Count; page++)
        {
            Pages[page].ActiveSelf = page == _chosen;
        }
    }
}
