/*
 * Raises an event with its authored emote type when clicked, and shows only while its conditions
 * hold. The handlers decide nothing themselves: they record nearness to an animal where needed and
 * then call VerifyConditions, which reads ConditionsFulfilled again.
 */
namespace Bramblemane.Game;

/// <summary>Opens the player's emotes or emojis, once the story has brought them and no shy animal is near.</summary>
public sealed class HUDPlayerEmoteButton : HUDConditionalComponent, IChecksContent
{
    private bool _isInHorseSphere;

    [Inject]
    private GameLevel _gameLevel = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Authored]
    private HUD.HUDEmoteButtonEvent.EmoteType _emoteType;

    /// <summary>What allows the button; without one it never shows.</summary>
    [Authored]
    private StorageParameterBool? _inEntryParam;

    /// <summary>
    /// Riding rules out only the Emote type; a button of another type stays available on horseback.
    /// A missing player counts as not mounted.
    /// </summary>
    public override bool ConditionsFulfilled =>
        _inEntryParam is not null
        && _storageParametersManager.GetValueOrDefault(_inEntryParam)
        && !_isInHorseSphere
        && !(_emoteType == HUD.HUDEmoteButtonEvent.EmoteType.Emote && _gameLevel.Player?.Horse.IsMounted == true);

    public void OnClick()
    {
        if (_emoteType == HUD.HUDEmoteButtonEvent.EmoteType.None)
        {
            Log.OE(this, "Undefined type:", _emoteType);
            return;
        }

        EventManager<HUD.HUDEmoteButtonEvent>.Invoke(new(_emoteType));
    }

    protected override void SubscribeToEvents()
    {
        this.ListenWhileEnabled<Player.ChangedMountEvent>(_ => VerifyConditions());
        this.ListenWhileEnabled<StorageParameters.ChangedEvent>(OnStorageParameterChanged);
        this.ListenWhileEnabled<Player.PlayerInAnimalSphereEvent>(changed => SetNearAnimal(changed.HasEntered));
        // Befriending sets the same flag as the sphere, so whichever event comes last decides.
        this.ListenWhileEnabled<Animal.ToggleBefriending>(toggled => SetNearAnimal(toggled.Befriending));
    }

    private void OnStorageParameterChanged(StorageParameters.ChangedEvent changed)
    {
        // Other parameters change too, and they have no bearing on this button.
        if (changed.StorageParameter == _inEntryParam)
        {
            VerifyConditions();
        }
    }

    private void SetNearAnimal(bool isNear)
    {
        _isInHorseSphere = isNear;
        VerifyConditions();
    }
}
