/*
 * Asks the horse manager for the foal in every step and rewrites the label: the time left while
 * there is a fetus, the ready text once there is an unclaimed foal, and nothing otherwise.
 */
namespace Bramblemane.Game;

/// <summary>Counts down to the birth of the foal that is awaited, and then says that it can be claimed.</summary>
[OnRectangle]
public sealed class BreedingCountdown : Component
{
    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    [Sibling]
    private Label _text = null!;

    [Authored]
    [Required]
    private LocalizationKey _waitingKey = null!;

    [Authored]
    [Required]
    private LocalizationKey _readyKey = null!;

    protected override void OnEnable()
    {
        _text.Text = Describe();
    }

    protected override void OnStep() => _text.Text = Describe();

    private string Describe()
    {
        if (_horseManager.GetBreedingFoalModel(HorseManager.DevelopmentState.Fetus) is { Bred: { } bred })
        {
            var left = new DateTime(bred.CreationTimeTicks).AddMinutes(_horseManager.FetusToFoalTime) - _timeManager.UtcNow();
            // The cast drops the fraction of a second, which the format would print as well:
            // 3725.8 seconds are shown as 1:02:05.
            return _waitingKey.Format($"{TimeSpan.FromSeconds((long)left.TotalSeconds):g}");
        }

        return _horseManager.GetBreedingFoalModel(HorseManager.DevelopmentState.FoalUnclaimed) is null ? "" : _readyKey.Text;
    }
}
