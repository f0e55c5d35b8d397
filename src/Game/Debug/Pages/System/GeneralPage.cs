/*
 * Gathers unrelated shortcuts: currency, respawning, instant befriending and the customization
 * window. What the currency buttons can do depends on the backend connection, which both the
 * methods and the choice of amounts check. The two actions that lead back into the game close the
 * menu after they have run.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Money, a new deal of the wild, a horse without the befriending, and new looks.</summary>
public sealed class GeneralPage : Page
{
    private readonly Injected<BefriendingManager> _befriendingManager = new();

    [Authored]
    [Required]
    private WindowHandle _playerCustomization = null!;

    public override string Title => "General";

    private static bool IsConnected => Core.Require<BackendManager>().IsConnected;

    /// <summary>
    /// Gives a horse only while the befriending state is something other than OutsideOfTrigger and
    /// the active animal is a Horse. A missing manager also gives null.
    /// </summary>
    private Horse? HorseInRange =>
        _befriendingManager.Get is { State: not BefriendingManager.BefriendingState.OutsideOfTrigger, ActiveBefriendingAnimal: Horse horse } ? horse : null;

    /// <summary>
    /// Works on the first spawn area found and does nothing in a scene without one.
    /// </summary>
    public static void ForceSpawnersReset() => SceneLoader.FindAll<SpawnAreaController>().FirstOrDefault()
        ?.DistributeAllSpawns(outsideCamOnly: true, forceRespawn: true, forceRespawnDistribution: true);

    /// <summary>The server can be told of gains only.</summary>
    public static void GiveSoftCurrency(int amount)
    {
        // Offline the total is set directly and stops at zero: 30 coins and -100 give 0, not -70.
        if (!IsConnected)
        {
            User.Currency.UpdateSoft(Math.Max(0, User.Currency.Soft + amount));
        }
        else if (amount > 0)
        {
            // With a connection, zero and negative amounts are ignored, which is why Setup offers
            // no -100 then.
            User.Currency.AddSoft(amount);
        }
    }

    /// <summary>The server alone gives gems to an account.</summary>
    public static void GiveHardCurrency(int amount)
    {
        if (!IsConnected)
        {
            // With a connection nothing happens here, so Setup passes an empty list of amounts.
            User.Currency.UpdateHard(Math.Max(0, User.Currency.Hard + amount));
        }
    }

    public void BefriendHorseNow()
    {
        // Looked up again at the click, as the horse may have left since the row was drawn. In
        // that case the menu stays open.
        if (HorseInRange is { } horse)
        {
            horse.NPCAgent.EditorBefriendNow();
            DebugManager.CloseAndResetDebugMenu();
        }
    }

    public void OpenPlayerCustomization()
    {
        Core.Require<UIManager>().OpenWindow(_playerCustomization);
        DebugManager.CloseAndResetDebugMenu();
    }

    protected override void Setup()
    {
        // The amounts follow the connection as it is when the rows are built; the methods check it
        // again when called.
        Rows.Add($"Coins: {User.Currency.Soft}").Amounts(GiveSoftCurrency, IsConnected ? [100, 500, 5000] : [100, 500, 5000, -100]);
        Rows.Add($"Gems: {User.Currency.Hard}{(IsConnected ? " (given by the server only)" : "")}").Amounts(GiveHardCurrency, IsConnected ? [] : [10, 100, -10]);
        Rows.Add("Finds and wild animals").Button("Deal anew", ForceSpawnersReset);
        Rows.Add("The wild horse in range").Button("Befriend now", BefriendHorseNow, HorseInRange is not null);
        Rows.Add("The rider").Button("Change looks", OpenPlayerCustomization);
    }
}
