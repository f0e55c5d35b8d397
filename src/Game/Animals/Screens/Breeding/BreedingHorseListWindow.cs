/*
 * Hands the parents window to the herd menu, then waits for the event that names the selected
 * horse, keeps that horse and closes.
 */
namespace Bramblemane.Game;

/// <summary>The herd, to choose a parent from. Its opener reads <see cref="HorseParent"/> when it closes.</summary>
public sealed class BreedingHorseListWindow : Window
{
    [Authored]
    [Required]
    private Label _title = null!;

    [Authored]
    [Required]
    private BreedingHorseCollectionMenu _horseCollectionMenu = null!;

    public HorseEntry? HorseParent { get; private set; }

    public void Setup(string title, BreedingParentsWindow window)
    {
        _title.Text = title;
        // Comes before Select, since the menu checks its horses against the parents chosen in this
        // window.
        _horseCollectionMenu.BreedingParentsWindow = window;
        _horseCollectionMenu.Select();
    }

    public override void Initialize() => CanCloseWithBackButton = true;

    protected override void OnEnable() => this.ListenWhileEnabled<UI.Breeding.ParentSelectedEvent>(selected =>
    {
        HorseParent = selected.HorseEntry;
        Close();
    });
}
