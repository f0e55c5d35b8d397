namespace Bramblemane.Engine;

/// <summary>Where a component stands in the lists of the three repeating hooks; -1 is nowhere.</summary>
internal struct HookSlots
{
    public int Step = -1;
    public int LateStep = -1;
    public int FixedStep = -1;

    public HookSlots()
    {
    }
}

internal enum RepeatingHook
{
    Step,
    LateStep,
    FixedStep,
}

/// <summary>
/// All components that take part in one repeating hook, by class order and then by the order they were enabled in.
/// A plain array keeps ten thousand small components about as fast as a plain loop over them.
/// </summary>
internal sealed class HookList(RepeatingHook hook)
{
    private readonly SortedList<int, Bucket> _buckets = [];

    public void Add(Component component, int order)
    {
        if (!_buckets.TryGetValue(order, out var bucket))
        {
            _buckets.Add(order, bucket = new Bucket(hook));
        }

        bucket.Add(component);
    }

    public void Remove(Component component, int order) => _buckets.GetValueOrDefault(order)?.Remove(component);

    public void Run()
    {
        for (var index = 0; index < _buckets.Count; index++)
        {
            _buckets.Values[index].Run();
        }
    }

    private sealed class Bucket(RepeatingHook hook)
    {
        private Component?[] _components = new Component?[16];
        private int _count;
        private int _gaps;
        private int _next;

        public void Add(Component component)
        {
            if (SlotOf(component) >= 0)
            {
                return;
            }

            if (_count == _components.Length)
            {
                Array.Resize(ref _components, _count * 2);
            }

            SlotOf(component) = _count;
            _components[_count++] = component;
        }

        public void Remove(Component component)
        {
            ref var slot = ref SlotOf(component);
            if (slot < 0)
            {
                return;
            }

            _components[slot] = null;
            slot = -1;
            _gaps++;
        }

        public void Run()
        {
            if (_gaps > 0)
            {
                CloseGaps();
            }

            // Components enabled during this run stand behind the end and wait for the next one.
            var end = _count;
            _next = 0;
            while (_next < end)
            {
                try
                {
                    RunRest(end);
                }
                catch (Exception exception)
                {
                    EngineLog.Exception(exception, _components[_next - 1]);
                }
            }
        }

        /// <summary>The loops stand apart from the catch block, which would keep their counters out of the registers.</summary>
        private void RunRest(int end)
        {
            switch (hook)
            {
                case RepeatingHook.Step:
                    for (var index = _next; index < end; index++)
                    {
                        _next = index + 1;
                        _components[index]?.OnStep();
                    }

                    break;
                case RepeatingHook.LateStep:
                    for (var index = _next; index < end; index++)
                    {
                        _next = index + 1;
                        _components[index]?.OnLateStep();
                    }

                    break;
                default:
                    for (var index = _next; index < end; index++)
                    {
                        _next = index + 1;
                        _components[index]?.OnFixedStep();
                    }

                    break;
            }
        }

        private void CloseGaps()
        {
            var kept = 0;
            for (var index = 0; index < _count; index++)
            {
                if (_components[index] is not { } component)
                {
                    continue;
                }

                SlotOf(component) = kept;
                _components[kept++] = component;
            }

            Array.Clear(_components, kept, _count - kept);
            _count = kept;
            _gaps = 0;
        }

        private ref int SlotOf(Component component)
        {
            switch (hook)
            {
                case RepeatingHook.Step:
                    return ref component.Slots.Step;
                case RepeatingHook.LateStep:
                    return ref component.Slots.LateStep;
                default:
                    return ref component.Slots.FixedStep;
            }
        }
    }
}
