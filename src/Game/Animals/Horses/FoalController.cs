namespace Bramblemane.Game;

/// <summary>
/// Removes a foal from the world when it has grown up. Whatever shows the player's horses then makes it anew as a grown
/// one.
/// </summary>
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
            HorseFactoryManager.RemoveFromWorld(_horse);
        }
    }
}
