using Devices = Bramblemane.Engine.Input;

namespace Bramblemane.Game;

/// <summary>The <see cref="Verbs"/> of winning a wild animal.</summary>
public static class BefriendingVerbs
{
    /// <summary>The harmony points fly to their place after the cut-scene, and input waits for them.</summary>
    private const int StepsOfReward = 240;

    private static readonly Vector2 Sky = new(667, 600);

    private static bool HasTreatButton => Widget.FindPlace(new LocalizationKey(LocalizationEnum.WILD_BEFRIEND).Text) is not null;

    private static BefriendingManager Befriending => GameLevel.Instance!.Require<BefriendingManager>();

    /// <summary>From the first step towards it to the end of the cut-scene, as somebody does who stops at the ears.</summary>
    public static IEnumerable<string> Befriend(IBefriendable animal, AssetDBEntryAsset treat) =>
        Approach(animal).Then(() => Throw(treat)).Then(() => Creep(animal, treat, () => animal.Wild.IsInterested)).Then(Touch);

    /// <summary>Goes towards it until it is the animal in range.</summary>
    public static IEnumerable<string> Approach(IBefriendable animal) => WalkWhile(animal, () => Befriending.ActiveBefriendingAnimal != animal);

    public static IEnumerable<string> Throw(AssetDBEntryAsset treat) => LookForTreats().Concat(Verbs.Wait(20)).Then(() => Verbs.Tap(treat.HumanName));

    /// <summary>Presses the treat button, which slides in first.</summary>
    public static IEnumerable<string> LookForTreats() =>
        Verbs.Until(() => HasTreatButton, "the treat button")
            .Concat(Verbs.Wait(15))
            .Concat(Verbs.Tap(LocalizationEnum.WILD_BEFRIEND));

    /// <summary>Stop and go until the animal is reached or gone, with another treat whenever one is eaten up.</summary>
    public static IEnumerable<string> Creep(IBefriendable animal, AssetDBEntryAsset treat, Func<bool> dares)
    {
        var wild = animal.Wild;
        while (wild.IsPlayerBefriending)
        {
            var verb = !wild.BaitController.HaveSelectedBait && !wild.IsPanicking
                ? Verbs.Wait(30)
                    .Concat(Verbs.Until(() => HasTreatButton || !wild.IsPlayerBefriending, "the treat button or the animal to leave"))
                    .Then(() => wild.IsPlayerBefriending ? Throw(treat) : [])
                : dares() ? WalkWhile(animal, () => wild.IsPlayerBefriending && wild.BaitController.HaveSelectedBait && dares())
                : Verbs.Wait(1);
            foreach (var waiting in verb)
            {
                yield return waiting;
            }
        }
    }

    /// <summary>Watches the cut-scene, and touches the animal when it asks for that.</summary>
    public static IEnumerable<string> Touch() =>
        Verbs.Until(() => SceneLoader.FindAll<BefriendScene>().Any(scene => scene.IsWaitingForTouch), "the cut-scene to ask for a touch")
            .Then(() => Verbs.Tap(Sky))
            .Then(() => Verbs.Until(() => !GameLevel.Instance!.Require<CutsceneManager>().IsInCutscene, "the end of the cut-scene"))
            .Concat(Verbs.Wait(StepsOfReward));

    /// <summary>Accepts the name that the drums show.</summary>
    public static IEnumerable<string> Name() =>
        Verbs.Tap(LocalizationEnum.NAMING_CHOOSE).Concat(Verbs.Wait(20)).Then(() => Verbs.Tap(LocalizationEnum.APP_YES));

    private static IEnumerable<string> WalkWhile(IBefriendable animal, Func<bool> holds)
    {
        foreach (var waiting in Verbs.GoTo(animal.SceneObject, near: 0).TakeWhile(_ => holds()))
        {
            yield return waiting;
        }

        Devices.Post(new InputEvent.MouseChanged(MouseButton.Left, false));
        yield return "the pad";
    }
}
