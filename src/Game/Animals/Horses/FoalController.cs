namespace Bramblemane.Game;

/// <summary>Takes a foal out of the world when it has grown; whoever shows horses makes it anew.</summary>
public sealed class FoalController : Component
{
    private Horse? _horse;

    protected override void OnWake() => _horse = SceneObject.GetInParents<Horse>();

    protected override void OnEnable() => this.ListenWhileEnabled<Horse.FoalDevelopmentEvent>(OnFoalDevelopmentEvent);

    private void OnFoalDevelopmentEvent(Horse.FoalDevelopmentEvent development)
    {
        if (development.FoalState is HorseManager.DevelopmentState.FoalClaimed or HorseManager.DevelopmentState.Adult
            && _horse?.HorseData.Data?.Entry?.Id == development.HorseEntry.Id)
        {
            _horse.SceneObject.Destroy();
        }
    }
}
