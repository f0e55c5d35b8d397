namespace Bramblemane.Game;

/// <summary>Lets all who wear the same merged colours share one material, and frees it when nobody wears them any more.</summary>
public sealed class TextureMerger2Manager : Component
{
    private readonly Dictionary<int, MaterialCounter> _lookup = [];
    private bool _runWaitAndClear;
    private bool _isClearing;

    /// <summary>Null when nothing can be made of it. Every call needs a <see cref="ReleaseMaterial"/>.</summary>
    public Material? GetMaterial(TextureMerger2Data data)
    {
        if (!_lookup.TryGetValue(data.Key, out var counter))
        {
            _lookup.Add(data.Key, counter = new MaterialCounter(TextureMerger2Generator.Generate(data)));
        }

        counter.Holders++;
        return counter.Merged?.Material;
    }

    public void ReleaseMaterial(int key)
    {
        if (!_lookup.TryGetValue(key, out var counter))
        {
            Log.OE(this, "Key does not exist in lookup:", key);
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

    /// <summary>
    /// Frees unused materials only at the end of the step, so that a renderer that replaces another in the same step gets
    /// the same material again.
    /// </summary>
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
            foreach (var (key, counter) in _lookup.Where(entry => entry.Value.Holders <= 0).ToArray())
            {
                counter.Merged?.Dispose();
                _lookup.Remove(key);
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
