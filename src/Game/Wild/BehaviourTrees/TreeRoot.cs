namespace Bramblemane.Game;

/// <summary>Runs a behaviour tree: its owner updates it once in every step.</summary>
public sealed class TreeRoot(BaseLeaf leaf)
{
    private bool _running;
    private bool _inUpdate;

    public void Update()
    {
        _inUpdate = true;
        try
        {
            if (!_running)
            {
                leaf.OnEnter();
            }

            _running = leaf.Process() == ReturnState.Running;
            if (!_running)
            {
                leaf.OnExit();
            }
        }
        finally
        {
            _inUpdate = false;
        }
    }

    /// <summary>Breaks off whatever the tree is doing; the next update begins anew.</summary>
    public void Reset()
    {
        if (_inUpdate)
        {
            Log.E("Reset should not be called within the Tree update.");
        }

        if (_running)
        {
            _running = false;
            leaf.OnExit();
        }
    }
}
