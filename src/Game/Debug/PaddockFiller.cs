namespace Bramblemane.Game;

/// <summary>Fills a place with tame horses of chance genes, to see how they look and live together.</summary>
public sealed class PaddockFiller : Component
{
    public HorseBreed[] Breeds = [];
    public int Count = 20;
    public float Radius = 10;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    protected override void OnStart()
    {
        this.Inject();
        for (var made = 0; made < Count; made++)
        {
            // Even spread over a disc: each next one a golden angle further.
            const float GoldenAngle = 137.5f;
            var distance = Radius * MathF.Sqrt((made + 0.5f) / Count);
            var place = Transform.Position + Vector3.Transform(Vector3.UnitZ * distance, Turn.Yaw(GoldenAngle * made));
            if (!Navigation.TryFindNearest(place, Radius, out var ground))
            {
                continue;
            }

            var model = _horseManager.GenerateHorseModel(Breeds[made % Breeds.Length]);
            var horse = _horseFactoryManager.CreateTameHorse(_horseManager.GenerateHorseDataInstance(model), ground, Turn.Yaw(GoldenAngle * made * 2));
            horse.FSM.SetState(HorseFSM.AIStates.TameGracing);
        }
    }
}
