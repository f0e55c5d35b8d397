namespace Bramblemane.Game;

/// <summary>Lets all who wear the same merged colours share one material, and frees it when nobody wears them any more.</summary>
public sealed class TextureMerger2Manager : Component
{
    private readonly Dictionary<TextureMerger2Data, MaterialCounter> _lookup = [];
    private bool _runWaitAndClear;
    private bool _isClearing;

    /// <summary>Null when nothing can be made of it. Every call needs a <see cref="ReleaseMaterial"/>.</summary>
    public Material? GetMaterial(TextureMerger2Data data)
    {
        if (!_lookup.TryGetValue(data, out var counter))
        {
            _lookup.Add(data, counter = new MaterialCounter(TextureMerger2Generator.Generate(data)));
        }

        counter.Holders++;
        return counter.Merged?.Material;
    }

    public void ReleaseMaterial(TextureMerger2Data data)
    {
        if (!_lookup.TryGetValue(data, out var counter))
        {
            Log.OE(this, "Key does not exist in lookup:", data);
            return;
        }

        if (--counter.Holders <= 0)
        {
            RunWaitAndClear();
        }
    }

    protected override void OnDestroy()
    {
        foreach (var counter in _lookup.Values)
        {
            counter.Merged?.Dispose();
        }

        _lookup.Clear();
    }

    /// <summary>Whoever takes the place of another in the same step gets the same material again.</summary>
    private void RunWaitAndClear()
    {
        _runWaitAndClear = true;
        if (!_isClearing && IsActiveAndEnabled)
        {
            _isClearing = true;
            StartRoutine(CoWaitAndClear());
        }
    }

    private IEnumerator<Wait?> CoWaitAndClear()
    {
        while (_runWaitAndClear)
        {
            _runWaitAndClear = false;
            yield return Wait.EndOfStep;
            foreach (var (data, counter) in _lookup.Where(entry => entry.Value.Holders <= 0).ToArray())
            {
                counter.Merged?.Dispose();
                _lookup.Remove(data);
            }
        }

        _isClearing = false;
    }

    private sealed class MaterialCounter(MergedMaterial? merged)
    {
        public MergedMaterial? Merged => merged;

        public int Holders { get; set; }
    }
}
