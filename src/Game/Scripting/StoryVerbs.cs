namespace Bramblemane.Game;

/// <summary>The <see cref="Verbs"/> of following quests.</summary>
public static class StoryVerbs
{
    /// <summary>A window that has only just come takes no answer yet.</summary>
    private const int StepsToLook = 40;

    private static UIManager Screens => GameLevel.Instance!.Require<UIManager>();

    private static User User => Core.Require<UserManager>().LocalUser;

    private static SceneAsset? Area => GameLevel.Instance?.SceneInformation;

    private static Vector3 Here => GameLevel.Instance!.Player!.Transform.Position;

    /// <summary>Taps through lines until none has come for a moment, and leaves whatever follows them.</summary>
    public static IEnumerable<string> ReadLines()
    {
        for (var quiet = 0; quiet < StepsToLook; quiet++)
        {
            var next = Widget.FindPlace("next");
            quiet = next is null ? quiet : 0;
            foreach (var _ in next is null ? Verbs.Wait(1) : Verbs.Tap(next.Value).Concat(Verbs.Wait(12)))
            {
                yield return "the last line";
            }
        }
    }

    /// <summary>Reads all lines, starts the quest that is offered, and waves away every other window.</summary>
    public static IEnumerable<string> ReadThrough()
    {
        do
        {
            foreach (var _ in ReadLines().Then(WaveAway).Concat(Verbs.Wait(StepsToLook)))
            {
                yield return $"a free view; open is {string.Join(", ", SceneLoader.FindAll<Window>().Select(window => window.SceneObject.Name))}";
            }
        }
        while (!Screens.IsScreenFree);
    }

    /// <summary>Walks towards what is called so until a lesson comes up on the way.</summary>
    public static IEnumerable<string> GoUntilTaught(string goal) =>
        Verbs.GoTo(goal, near: 0).TakeWhile(_ => !SceneLoader.FindAll<TutorialWindow>().Any(lesson => lesson is TutorialInteract or TutorialTapToInteract))
            .Then(Verbs.LetGo).Concat(Verbs.Wait(60));

    /// <summary>Picks up the nearest that lie about until the bag holds so many.</summary>
    public static IEnumerable<string> Gather(AssetDBEntryAsset item, int count)
    {
        while (User.Items.NumberOfItem(item) < count)
        {
            var find = SceneLoader.FindAll<NPCAgentPickupItem>().Where(pickup => pickup.IsActiveAndEnabled && pickup.CanActivate)
                .MinBy(pickup => Vector3.Distance(pickup.Transform.Position, Here))!.SceneObject;
            var owned = User.Items.NumberOfItem(item);
            var fetch = Verbs.GoTo(find, near: 0.4f).Then(() => Verbs.TalkTo(find)).TakeWhile(_ => find.IsAlive() && User.Items.NumberOfItem(item) == owned);
            foreach (var waiting in fetch.Then(Verbs.LetGo).Concat(Verbs.Wait(90)).Then(ReadThrough))
            {
                yield return waiting;
            }
        }
    }

    /// <summary>Takes a befriended animal home, under the name that the drums show.</summary>
    public static IEnumerable<string> Adopt(IBefriendable animal) => Verbs.TalkTo(animal.SceneObject)
        .Concat(Verbs.Wait(StepsToLook))
        .Then(() => animal is Horse ? Verbs.Tap(LocalizationEnum.WILD_TAKE_HOME).Concat(Verbs.Wait(StepsToLook)) : [])
        .Then(BefriendingVerbs.Name);

    /// <summary>Goes from signpost to signpost, as the arrow leads.</summary>
    public static IEnumerable<string> Travel(SceneAsset goal)
    {
        while (Area != goal)
        {
            var from = Area;
            var exit = Ways.FindExits(goal).MinBy(exit => Vector3.Distance(exit.Transform.Position, Here))
                ?? throw new InvalidOperationException($"No way leads from {from} to {goal}.");
            var asks = exit.Graph!.FindNode<AskQuestionNode>() is not null;
            var leg = RideUpTo(exit.SceneObject)
                .Then(() => Verbs.TalkTo(exit.SceneObject))
                .Then(() => asks ? Verbs.Wait(StepsToLook).Concat(Verbs.Tap(LocalizationEnum.SIGN_GO)) : [])
                .Concat(Verbs.Until(() => Area != from, "the next area"))
                .Concat(Verbs.WaitForArea())
                .Concat(Verbs.Wait(StepsToLook))
                .Then(ReadThrough);
            foreach (var waiting in leg)
            {
                yield return waiting;
            }
        }
    }

    /// <summary>On a long way a window may come up by itself, as at dawn.</summary>
    public static IEnumerable<string> RideUpTo(SceneObject goal)
    {
        const float Near = 4;
        while ((goal.Transform.Position - Here).Flattened().Length() > Near * 2)
        {
            var ride = Verbs.GoTo(goal, Near).TakeWhile(_ => Screens.IsScreenFree);
            foreach (var waiting in ride.Then(() => Screens.IsScreenFree ? [] : LetGo().Then(ReadThrough)))
            {
                yield return waiting;
            }
        }
    }

    private static IEnumerable<string> LetGo()
    {
        Engine.Input.Post(new InputEvent.MouseChanged(MouseButton.Left, false));
        return Verbs.Wait(1);
    }

    private static IEnumerable<string> WaveAway() =>
        Screens.IsScreenFree ? []
        : SceneLoader.FindAll<SpecialItemWindow>().Any() ? Verbs.Tap(new Vector2(Display.Width, Display.Height) / 2)
        : Widget.FindPlace(new LocalizationKey(LocalizationEnum.QUEST_START).Text) is { } start ? Verbs.Tap(start)
        : Verbs.Escape();
}
