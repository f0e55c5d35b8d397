using Devices = Bramblemane.Engine.Input;

namespace Bramblemane.Game;

/// <summary>
/// What a player does, by the mouse alone, for tests and for <c>--play</c>. Things are meant by name and texts by key, so
/// that no edit of a writer breaks a script. A verb yields once for every step, and says what it is waiting for.
/// </summary>
public static class Verbs
{
    /// <summary>Where the pad is pressed: on the ground, beside the rider.</summary>
    private static readonly Vector2 Thumb = new(900, 200);

    /// <summary>The pad appears where the mouse is once it has moved a little.</summary>
    private static readonly Vector2 Nudge = new(0, 14);

    private static Player Player => GameLevel.Instance?.Player ?? throw new InvalidOperationException("No player is in the scene.");

    /// <summary>The person of that name, or else the nearest object that is called so.</summary>
    public static SceneObject? Find(string name) =>
        SceneLoader.FindAll<ActorBehaviour>().FirstOrDefault(actor => actor.Actor?.Name == name)?.SceneObject
        ?? SceneLoader.Active.Roots.SelectMany(root => root.Descend())
            .Where(thing => thing.Name == name && thing.IsActive)
            .MinBy(thing => Vector3.DistanceSquared(thing.Transform.Position, Player.Transform.Position));

    /// <param name="area">The name of its scene asset; without one, any will do.</param>
    public static IEnumerable<string> WaitForArea(string? area = null) => Until(
        () => DependencyManager.Instance.Has<SceneManager>()
            && Core.Get<SceneManager>() is { IsSwitching: false, CurrentSceneInfo: { } current }
            && (area is null || current.Name == area),
        area ?? "an area");

    public static IEnumerable<string> Wait(int steps) => Enumerable.Repeat("time to pass", steps);

    public static IEnumerable<string> Tap(Vector2 place)
    {
        Press(place, isDown: true);
        Press(place, isDown: false);
        return Wait(3);
    }

    /// <summary>Presses the widget that says so or is called so, as soon as it can be pressed.</summary>
    public static IEnumerable<string> Tap(string text) =>
        Until(() => Widget.FindPlace(text) is not null, $"a button that says \"{text}\"").Then(() => Tap(Widget.FindPlace(text)!.Value));

    public static IEnumerable<string> Tap(LocalizationEnum key) => Tap(new LocalizationKey(key).Text);

    public static IEnumerable<string> TapOn(SceneObject thing, float height = 1)
    {
        var seen = Camera.Main!.WorldToScreen(thing.Transform.Position + new Vector3(0, height, 0));
        return Tap(new Vector2(seen.X, seen.Y));
    }

    /// <summary>Reads on through a talk, by its widget "next", until that answer is offered, and gives it.</summary>
    public static IEnumerable<string> Answer(LocalizationEnum key)
    {
        while (Widget.FindPlace(new LocalizationKey(key).Text) is null)
        {
            foreach (var _ in Widget.FindPlace("next") is { } next ? Tap(next).Concat(Wait(12)) : Wait(1))
            {
                yield return $"the answer {key}";
            }
        }

        foreach (var waiting in Tap(key))
        {
            yield return waiting;
        }
    }

    /// <summary>Taps through lines and celebrations until nothing has covered the world for a moment.</summary>
    public static IEnumerable<string> ReadOn()
    {
        const int QuietSteps = 10;
        for (var quiet = 0; quiet < QuietSteps; quiet = GameLevel.Instance!.Require<UIManager>().IsScreenFree ? quiet + 1 : 0)
        {
            foreach (var _ in Widget.FindPlace("next") is { } next ? Tap(next).Concat(Wait(12)) : Wait(1))
            {
                yield return "the end of a talk";
            }
        }
    }

    /// <summary>Ends a verb that was broken off with the pad in hand.</summary>
    public static IEnumerable<string> LetGo()
    {
        Devices.Post(new InputEvent.MouseChanged(MouseButton.Left, false));
        return Wait(2);
    }

    public static IEnumerable<string> Escape()
    {
        Devices.Post(new InputEvent.KeyChanged(Key.Escape, true));
        Devices.Post(new InputEvent.KeyChanged(Key.Escape, false));
        return Wait(3);
    }

    /// <summary>On a keypad whose keys are called "key 1" and so on.</summary>
    public static IEnumerable<string> Type(string digits) => digits.SelectMany(digit => Tap($"key {digit}"));

    /// <summary>What the label of that name says; empty while there is none.</summary>
    public static string ReadLabel(string name) => SceneLoader.FindAll<Label>().FirstOrDefault(label => label.SceneObject.Name == name)?.Text ?? "";

    public static IEnumerable<string> Mount() => Player.Horse.IsMounted
        ? []
        : TalkTo(GameLevel.Instance!.ActiveHorse!.SceneObject).Concat(Until(() => Player.Horse.IsMounted, "the saddle")).Concat(Wait(100));

    public static IEnumerable<string> Drag(Vector2 from, Vector2 to, int steps = 10)
    {
        Press(from, isDown: true);
        for (var done = 0; done < steps; done++)
        {
            Devices.Post(new InputEvent.MouseMoved(Vector2.Lerp(from, to, done / (float)steps)));
            yield return "the end of a drag";
        }

        Press(to, isDown: false);
        yield return "the end of a drag";
    }

    /// <summary>Walks or rides there by the pad, around whatever is in the way, and lets go.</summary>
    public static IEnumerable<string> GoTo(Func<Vector3> goal, float near = 2.5f)
    {
        // The game may use a press for something else, such as ending a dance: when the player gets nowhere for so long,
        // the pad is pressed anew.
        const int Patience = 60;
        var corners = new List<Vector3>();
        var detour = new Detour();
        bool IsThere() => (goal() - Player.Transform.Position).Flattened().Length() <= near;
        do
        {
            Press(Thumb - Nudge, isDown: true);
            yield return "the pad";
            Devices.Post(new InputEvent.MouseMoved(Thumb));
            yield return "the pad";
            for (var idle = 0; !IsThere() && idle < Patience; idle = Player.Controller.IsStandingStill ? idle + 1 : 0)
            {
                Devices.Post(new InputEvent.MouseMoved(Thumb + (detour.Bend(PadDirectionTo(NextCorner(goal(), corners))) * 80)));
                yield return $"the way from {Player.Transform.Position:F0} to {goal():F0}";
            }

            Devices.Post(new InputEvent.MouseChanged(MouseButton.Left, false));
            yield return "the pad";
        }
        while (!IsThere());
    }

    public static IEnumerable<string> GoTo(string name, float near = 2.5f) =>
        Until(() => Find(name) is not null, $"something called \"{name}\"").Then(() => GoTo(Find(name)!, near));

    public static IEnumerable<string> GoTo(SceneObject thing, float near = 2.5f) => GoTo(() => thing.Transform.Position, near);

    public static IEnumerable<string> TalkTo(string name) =>
        Until(() => Find(name) is not null, $"something called \"{name}\"").Then(() => TalkTo(Find(name)!));

    /// <summary>Goes to a person or a thing and clicks on it, until the player has turned to it.</summary>
    public static IEnumerable<string> TalkTo(SceneObject thing)
    {
        var hasTalked = false;
        void OnTalked(Player.TalkedToNPCEvent talked) => hasTalked |= talked.NPC == thing;
        EventManager<Player.TalkedToNPCEvent>.Subscribe(OnTalked);
        try
        {
            for (var tries = 0; !hasTalked; tries++)
            {
                var attempt = GoTo(thing).Concat(Wait(30)).Then(() => TapOnAgent(thing) ?? LookAnew(thing, tries)).Concat(Wait(90));
                foreach (var waiting in attempt.TakeWhile(_ => !hasTalked))
                {
                    yield return $"{waiting}, to turn to {thing.Name}";
                }
            }
        }
        finally
        {
            EventManager<Player.TalkedToNPCEvent>.Unsubscribe(OnTalked);
        }
    }

    public static IEnumerable<string> Until(Func<bool> holds, string what)
    {
        while (!holds())
        {
            yield return what;
        }
    }

    /// <summary>The next verb is chosen when the one before has ended.</summary>
    public static IEnumerable<string> Then(this IEnumerable<string> verb, Func<IEnumerable<string>> next) => verb.Concat(new[] { next }.SelectMany(make => make()));

    /// <summary>Clicks where the thing can be seen, whatever its size and whoever stands before it. Null when it is all hidden.</summary>
    private static IEnumerable<string>? TapOnAgent(SceneObject thing)
    {
        var agents = new List<NPCAgent>();
        for (var height = 0.1f; height < 3; height += 0.15f)
        {
            var seen = Camera.Main!.WorldToScreen(thing.Transform.Position + new Vector3(0, height, 0));
            if (!UIRaycastUtils.IsBlockedByUI(seen) && Player.NPCS.FindNPCAgentOnScreenPosition(agents, seen) && agents[0].SceneObject == thing)
            {
                return TapOn(thing, height);
            }
        }

        return null;
    }

    /// <summary>
    /// Goes nearer at first, and then round to another side each time: whatever hides the thing may block the way there
    /// too.
    /// </summary>
    private static IEnumerable<string> LookAnew(SceneObject thing, int tries)
    {
        const int MostSteps = 300;
        var side = tries == 0 ? Vector3.Zero : Vector3.Transform(Vector3.UnitZ * 4, Turn.Yaw(tries * 100));
        return GoTo(() => thing.Transform.Position + side, near: 1.2f).Take(MostSteps).Then(LetGo);
    }

    private static Vector3 NextCorner(Vector3 goal, List<Vector3> corners)
    {
        const float Passed = 0.8f;
        var from = Player.Transform.Position;
        var radius = (Player.Horse.MountedHorse?.SceneObject ?? Player.SceneObject).Get<NavigationAgent>()?.Radius ?? 0;
        Navigation.FindPath(from, goal, corners, radius: radius);
        return corners.Where(corner => (corner - from).Flattened().Length() > Passed).DefaultIfEmpty(goal).First();
    }

    private static Vector2 PadDirectionTo(Vector3 place)
    {
        var way = (place - Player.Transform.Position).Flattened();
        var (across, up) = MathF.SinCos((Turn.YawOf(way) - Turn.YawOf(Camera.Main!.Transform.Forward)) * Turn.ToRadians);
        return new Vector2(across, up);
    }

    private static void Press(Vector2 place, bool isDown)
    {
        Devices.Post(new InputEvent.MouseMoved(place));
        Devices.Post(new InputEvent.MouseChanged(MouseButton.Left, isDown));
    }

    /// <summary>
    /// A horse that has put its nose against a corner gets no further by pushing: a player backs off to one side then, and tries
    /// another side and a longer way each time.
    /// </summary>
    private sealed class Detour
    {
        private const int StepsToNotice = 240;
        private const float Progress = 2;

        private static readonly (float Degrees, int Steps)[] Tries = [(-110, 70), (110, 70), (180, 120), (-70, 150), (70, 150), (-140, 200), (140, 200)];

        private Vector3 _from = Player.Transform.Position;
        private float _degrees;
        private int _tries;
        private int _steps;

        public Vector2 Bend(Vector2 direction)
        {
            if (++_steps == StepsToNotice)
            {
                var isStuck = Vector3.Distance(_from, Player.Transform.Position) < Progress;
                var (degrees, steps) = isStuck ? Tries[_tries++ % Tries.Length] : default;
                (_from, _steps, _degrees) = (Player.Transform.Position, -steps, degrees);
            }

            _from = _steps == -1 ? Player.Transform.Position : _from;
            return _steps < 0 ? Vector2.Transform(direction, Matrix3x2.CreateRotation(_degrees * Turn.ToRadians)) : direction;
        }
    }
}
