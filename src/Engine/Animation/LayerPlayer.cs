namespace Bramblemane.Engine;

/// <summary>Plays one layer of one animator: changes its states and fades between them.</summary>
internal sealed class LayerPlayer(Animator animator, LayerPlan plan)
{
    /// <summary>The most changes of state in one update; more means that the transitions run in a circle.</summary>
    private const int MostChanges = 8;

    private Playback _current = new(animator);
    private Playback _previous = new(animator);
    private IPoseBuffer? _pose;
    private IPoseBuffer? _from;
    private float[]? _mask;
    private float _fade = 1;
    private float _fadeSeconds;
    private float _fromWeight;
    private bool _isFromFrozen;

    public StateNode? Node => _current.Node;

    public double? Steps => _current.Steps;

    /// <summary>How much of the layers below this one covers.</summary>
    public float Weight { get; private set; }

    public IPoseBuffer? Pose => _pose;

    public float[]? Mask => _mask;

    /// <summary>Nothing of this layer moves until its state changes.</summary>
    public bool IsStill => _fade >= 1 && _current.IsOver;

    public void Bind(IPoseSource source)
    {
        _pose = source.NewBuffer();
        _from = source.NewBuffer();
        _mask = source.MaskOf(plan.Layer.Bones);
        _current.Rebind();
        _previous.Rebind();
    }

    /// <summary>Forgets the state; the next update begins with the first one.</summary>
    public void Reset()
    {
        _current.Begin(null);
        _previous.Begin(null);
        _fade = 1;
        Weight = 0;
    }

    public void Advance(float seconds)
    {
        _current.Advance(seconds);
        _current.RaiseCalls();
        if (_fade < 1)
        {
            _previous.Advance(seconds);
            _fade = _fadeSeconds <= 0 ? 1 : Math.Min(1, _fade + (seconds / _fadeSeconds));
        }
    }

    public void ChangeStates()
    {
        if (plan.Layer.Choose.Length > 0)
        {
            Choose();
            return;
        }

        if (Node is null)
        {
            Switch(plan.Root.FirstLeaf, 0);
        }

        for (var changes = 0; changes < MostChanges && FindWay() is { } way; changes++)
        {
            Switch(way.To.FirstLeaf, way.Over);
        }
    }

    public void Switch(StateNode? next, float over)
    {
        var previous = Node;
        if (over <= 0 || previous is null && plan.Layer.Choose.Length == 0)
        {
            _fade = 1;
        }
        else
        {
            BeginFade(over);
        }

        var shared = previous?.Parent;
        while (shared is not null && next?.IsWithin(shared) != true)
        {
            shared = shared.Parent;
        }

        animator.Leave(previous, shared);
        _current.Begin(next);
        animator.Enter(next, shared);
        _current.RaiseCalls();
    }

    /// <summary>Works out this layer's posture and how much it covers.</summary>
    public void Sample(IPoseBuffer scratch)
    {
        var covers = _current.HasPosture ? 1f : 0;
        if (covers > 0)
        {
            _current.Sample(_pose!, scratch);
        }

        if (_fade >= 1)
        {
            Weight = covers;
            return;
        }

        var share = _fade * _fade * (3 - (2 * _fade));
        Weight = float.Lerp(_fromWeight, covers, share);
        if (!_isFromFrozen && _previous.HasPosture)
        {
            _previous.Sample(_from!, scratch);
        }

        if (covers == 0)
        {
            _pose!.CopyFrom(_from!);
        }
        else if (_fromWeight > 0)
        {
            _pose!.Mix(_from!, 1 - share);
        }
    }

    private void BeginFade(float over)
    {
        // A fade that is cut short goes on from the posture it had reached.
        _isFromFrozen = _fade < 1 && _pose is not null;
        if (_isFromFrozen)
        {
            _from!.CopyFrom(_pose!);
        }

        _fromWeight = Weight;
        (_current, _previous) = (_previous, _current);
        _fade = 0;
        _fadeSeconds = over;
    }

    private StateNode.Way? FindWay()
    {
        for (var place = Node; place is not null; place = place.Parent)
        {
            foreach (var way in place.Ways)
            {
                // A transition from a whole machine to one of its states does not apply while that state plays.
                var leadsNowhere = place != Node && Node!.IsWithin(way.To);
                if (!leadsNowhere && way.When.Take(animator.Values, _current.PlayedShare))
                {
                    return way;
                }
            }
        }

        return null;
    }

    private void Choose()
    {
        var number = (int)animator.Values.Read(plan.Choose);
        if (number != 0 && plan.Layer.Once && Node is { } playing && playing == plan.Chosen.GetValueOrDefault(number) && _current.PlayedShare >= 1)
        {
            number = 0;
        }

        var chosen = plan.Chosen.GetValueOrDefault(number);
        if (chosen is null || (chosen != Node && !animator.CanPlay(chosen.FirstLeaf)))
        {
            chosen = null;
            animator.Values.Write(plan.Choose, 0);
        }

        animator.Values.Write(plan.Holds, chosen is null ? 0 : 1);
        if (chosen != Node)
        {
            Switch(chosen, (chosen ?? Node)!.State.Over);
        }
    }
}
