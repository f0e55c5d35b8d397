namespace Bramblemane.Game.Tests;

public class HorseTests
{
    private static HorseManager Herd => Core.Get<HorseManager>()!;

    private static HorseFactoryManager Factory => GameLevel.Instance!.SceneObject.Get<HorseFactoryManager>()!;

    /// <summary>Genes stand in the order Ember (dominant), Ash, Clear Eye, Long Mane (dominant), Full Tail.</summary>
    private static readonly (string Strand1, string Strand2, string Look)[] Looks =
    [
        ("00000", "00000", "Bay body, Brown horse eyes, Short horse mane, Slim horse tail"),
        ("10000", "00000", "Chestnut body, Brown horse eyes, Short horse mane, Slim horse tail"),
        ("01100", "00100", "Bay body, Blue horse eyes, Short horse mane, Slim horse tail"),
        ("01011", "01001", "Dun body, Brown horse eyes, Long horse mane, Full horse tail"),
        ("11", "01", "Bay with socks body, Brown horse eyes, Short horse mane, Slim horse tail"),
    ];

    [Fact]
    public void A_horse_looks_as_its_genes_say()
    {
        using var run = Begin();
        var horses = Looks.Select(look => Factory.CreateTameHorse(NewHorse(look.Strand1, look.Strand2), Vector3.Zero, Quaternion.Identity)).ToList();
        run.Step();
        Assert.Equal(Looks.Select(look => look.Look), horses.Select(DescribeLook));
    }

    [Fact]
    public void A_foal_has_a_whole_strand_from_each_parent()
    {
        using var run = Begin();
        var horses = Core.Get<UserManager>()!.LocalUser.Horses;
        var parents = new[] { ("00000", "11111"), ("01010", "10101") }
            .Select(strands => Herd.GenerateHorseDataInstance(horses.Add(NewHorse(strands.Item1, strands.Item2).Model, "Parent", isNew: false, AnimalSourceType.Befriended)))
            .ToArray();
        var seen = new HashSet<string>();
        for (var foal = 0; foal < 60; foal++)
        {
            var dna = Factory.BreedTameHorses(parents[0], parents[1]).HorseModel.HorseDNAPair;
            seen.Add($"{dna.DNA1} {dna.DNA2}");
        }

        Assert.Equal(["00000 01010", "00000 10101", "11111 01010", "11111 10101"], seen.Order());
    }

    [Fact]
    public void A_tame_horse_grazes_wanders_and_comes_when_whistled_for()
    {
        using var run = Begin();
        var player = GameLevel.Instance!.Player!;
        var horse = Factory.CreateTameHorse(NewHorse("00000", "00000"), player.Transform.Position + new Vector3(14, 0, 0), Quaternion.Identity);
        horse.FSM.SetState(HorseFSM.AIStates.TameGracing);
        Assert.Equal(HorseFSM.AIStates.None, horse.FSM.CurrentState);
        run.Step(2);
        Assert.Equal(HorseFSM.AIStates.TameGracing, horse.FSM.CurrentState);
        Assert.Equal(1, horse.Anims.LoopingAction);
        run.StepUntil(() => horse.FSM.CurrentState == HorseFSM.AIStates.TameWalking, mostSeconds: 13);

        horse.WhistleFor(player);
        Assert.Equal(HorseFSM.AIStates.TameWhistle, horse.FSM.CurrentState);
        run.StepUntil(() => horse.FSM.CurrentState == HorseFSM.AIStates.Tame, mostSeconds: 10, "the horse at the player's side");
        Assert.InRange(Vector3.Distance(player.Transform.Position, horse.Transform.Position), 1, 3);
    }

    [Fact]
    public void The_player_rides_a_horse_and_gets_off_on_the_side_of_getting_on()
    {
        using var run = Begin();
        var player = GameLevel.Instance!.Player!;
        var horse = GameLevel.Instance.ActiveHorse!;
        var isOnRight = horse.Transform.ToLocal(player.Transform.Position).X > 0;
        horse.DisableMounting();
        Assert.False(horse.NPCAgent.CanActivate);
        horse.EnableMounting();
        horse.NPCAgent.Activate();
        Assert.Same(horse, player.Horse.MountedHorse);

        var (start, ahead) = (horse.Transform.Position, horse.Transform.Forward);
        for (var step = 0; step < 120; step++)
        {
            player.Controller.WalkDirection(ahead);
            run.Step();
        }

        Assert.True(Vector3.Distance(start, horse.Transform.Position) > 3);
        Assert.Equal(horse.Transform.Position, player.Transform.Position);
        player.Horse.Dismount();
        run.Step(30);
        Assert.False(player.Horse.IsMounted);
        Assert.Equal(isOnRight, horse.Transform.ToLocal(player.Transform.Position).X > 0);
    }

    private static string DescribeLook(Horse horse) => string.Join(
        ", ",
        new[] { "body", "eyes", "mane", "tail" }.Select(part => Assert.Single(horse.HorseData.Parts!.Transform.Find(part)!.Children).SceneObject.Name));

    private static HorseDataInstance NewHorse(string strand1, string strand2)
    {
        var breed = Assets.Get<HorseBreed>("Lull Cob");
        return Herd.GenerateHorseDataInstance(Herd.GenerateHorseModel(breed, new HorseDNAPair(strand1, strand2)));
    }

    private static GameRun Begin() => GameRun.OfStart(new RunOptions { SceneName = "Wetfoot Meadow" })
        .StepUntil(() => GameLevel.Instance?.Player is not null, mostSeconds: 60)
        .Step(5);
}
