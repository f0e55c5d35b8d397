using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>The meadow with no wild animal but those that a test puts before the player.</summary>
internal static class Wilderness
{
    public static BefriendingManager Befriending => GameLevel.Instance!.Get<BefriendingManager>()!;

    public static AssetDBEntryAsset Apple => Item("Windfall apple");

    public static AssetDBEntryAsset Item(string name) => Assets.Get<AssetDBEntryAsset>(name);

    public static GameRun Enter()
    {
        var run = Begin();
        Clear();
        ReturnToTheClearing();
        return run.Step(5);
    }

    /// <summary>Takes away every wild animal and whatever would bring others.</summary>
    public static void Clear()
    {
        foreach (var spawner in SceneLoader.FindAll<SpawnerBase>().ToArray())
        {
            spawner.SceneObject.Destroy();
        }

        var others = SceneLoader.FindAll<Component>().Where(thing => thing is WildAnimal { Enabled: true } or TreatThiefBase or TrapCollider);
        foreach (var other in others.ToArray())
        {
            other.SceneObject.Destroy();
        }
    }

    /// <summary>Open grass between the stile and the ford.</summary>
    public static void ReturnToTheClearing()
    {
        Rider.Controller.TeleportTo(new Vector3(-8, Terrain.Current!.HeightAt(-8, -44), -44));
        Rider.Transform.Rotation = Quaternion.Identity;
        GameLevel.Instance!.Get<CameraManager>()!.ActiveVirtualCamera!.ForgetPrevious();
    }

    public static AssetDBEntryAsset Carry(string treat, int amount = 9)
    {
        Owner.Items.AddItem(Item(treat), amount);
        return Item(treat);
    }

    public static IBefriendable Meet(string breed, float ahead = 8, HorseFSM.AIStates state = HorseFSM.AIStates.Gracing) =>
        Meet(breed, Beside(0, ahead), state);

    public static IBefriendable Meet(string breed, Vector3 place, HorseFSM.AIStates state = HorseFSM.AIStates.Gracing)
    {
        if (Assets.Find<HorseBreed>(breed) is { } mount)
        {
            return Factory.CreateWildHorse(Herd.GenerateHorseDataInstance(Herd.GenerateHorseModel(mount)), place, Turn.Yaw(110), state);
        }

        var (companions, small) = (Core.Get<CompanionManager>()!, Assets.Get<CompanionBreed>(breed));
        var data = companions.GenerateDataInstance(companions.GetCompanionModel(small, small.SpeciesTierData.Skill!));
        return GameLevel.Instance!.Get<CompanionFactoryManager>()!.CreateWildCritter(data, place, Turn.Yaw(110)).Get<Critter>()!;
    }

    /// <summary>Leaves out the stop and go.</summary>
    public static GameRun Win(this GameRun run, IBefriendable animal)
    {
        run.Do(BefriendingVerbs.Approach(animal)).Do(BefriendingVerbs.LookForTreats());
        animal.SceneObject.Get<IEditorNPCAgentHorse>()!.EditorBefriendNow();
        return run;
    }

    /// <summary>Holds the light of a whisper and follows it with the mouse.</summary>
    public static GameRun Whisper(this GameRun run, Func<bool> until)
    {
        var light = SceneLoader.FindAll<LightWhisperingObject>().Single().Transform;
        return run.Hold(OnScreen(light.Position)).Do(Verbs.Until(until, "the light").Select(waiting =>
        {
            Engine.Input.Post(new InputEvent.MouseMoved(OnScreen(light.Position)));
            return waiting;
        }));
    }

    /// <summary>A friendship may bring a harmony level, and that its windows.</summary>
    public static GameRun SeeRewards(this GameRun run)
    {
        for (run.Step(30); Screens.NumWindowsOpen > 0; run.Step(30))
        {
            Screens.CloseAllWindows();
        }

        return run;
    }

    /// <summary>The pad moves the player at a run, and the menu can be opened.</summary>
    public static void AssertPlayable(this GameRun run)
    {
        run.StepUntil(() => Widget.FindPlace(new LocalizationKey(LocalizationEnum.HUD_MENU).Text) is not null, what: "the menu button");
        var from = Rider.Transform.Position;
        run.Step(120).Drag(Thumb, Thumb - new Vector2(0, 120), seconds: 1).Step(30);
        Assert.True(Vector3.Distance(from, Rider.Transform.Position) > 2);
    }
}
