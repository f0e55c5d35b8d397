namespace Bramblemane.Game;

/// <summary>Animates the player, on foot or in the saddle, and shows what befriending an animal is like.</summary>
public sealed class PlayerAnims : CharacterAnimsBase
{
    private const float DegreesPerSecond = 1440;

    private Player? _player;
    private PlayerController? _controller;
    private Routine? _turning;

    [Inject]
    private InputManager _inputManager = null!;

    [Inject]
    private BefriendingManager? _befriendingManager = null;

    /// <summary>Shown when the player rolls a treat towards an animal.</summary>
    [Authored]
    private AnimatorAnimationAsset? _rollTreat;

    /// <summary>Shown when the animal runs away.</summary>
    [Authored]
    private AnimatorAnimationAsset? _disappointed;

    /// <summary>A figure in a menu, which nothing of the game concerns.</summary>
    [Authored]
    private bool _isDisplayOnly;

    protected override float PlayerSpeedBy01 => _controller?.SpeedBy01 ?? 0;

    protected override void OnWake()
    {
        _player = Get<Player>();
        _controller = Get<PlayerController>();
    }

    protected override void OnEnable()
    {
        if (!_isDisplayOnly)
        {
            this.ListenWhileEnabled<Horse.ChangeStateEvent>(OnChangeState);
            this.ListenWhileEnabled<Horse.HorseChangedTreatEvent>(OnChangedTreat);
            this.ListenWhileEnabled<Player.TalkedToNPCEvent>(OnTalked);
            this.ListenWhileEnabled<Animal.ToggleBefriending>(OnToggleBefriending);
            this.ListenWhileEnabled<Player.WalkingDirectionEvent>(_ => _turning?.Stop());
            this.ListenWhileEnabled<Player.WalkingToPositionEvent>(_ => _turning?.Stop());

            // The cut-scene pauses the game's time: a throw that was still under way would never end, and would keep
            // input blocked.
            this.ListenWhileEnabled<BefriendingScene.OnBefriendingScene>(_ => StopRoutines());
        }
    }

    /// <summary>The player turns to whom they talk to, and in the saddle the horse does.</summary>
    private void OnTalked(Player.TalkedToNPCEvent talked)
    {
        if (talked.NPC.Get<CharacterAnims>() is not null)
        {
            var place = talked.NPC.Transform.Position;
            _turning = StartRoutine(_player?.Horse.MountedHorse is { } horse ? CoTurn(horse, place) : CoLookAt(place));
        }
    }

    /// <summary>Whoever got off for it stands as the horse did. Whoever walks off instead looks where they go.</summary>
    private void OnToggleBefriending(Animal.ToggleBefriending toggled)
    {
        if (toggled.Befriending && _controller?.IsPathComplete() == true)
        {
            _turning = StartRoutine(CoLookAt(toggled.Animal.Transform.Position));
        }
    }

    private void OnChangedTreat(Horse.HorseChangedTreatEvent changed)
    {
        if (changed.Type == Horse.HorseChangedTreatEvent.EventType.RollBait && _rollTreat is not null)
        {
            StartRoutine(CoAct(_rollTreat, facesAnimal: true));
        }
    }

    private void OnChangeState(Horse.ChangeStateEvent changed)
    {
        if (changed.State == HorseFSM.AIStates.Panic
            && _disappointed is not null
            && _befriendingManager is { State: BefriendingManager.BefriendingState.InsideTriggerBefriending } befriending
            && (befriending.ActiveBefriendingAnimal is not Horse horse || horse == changed.Horse)
            && changed.Horse.Wild.IsPlayerBefriending
            && _player?.Horse.IsMounted != true)
        {
            StartRoutine(CoAct(_disappointed, facesAnimal: false));
        }
    }

    /// <summary>Input is off until the action is over.</summary>
    private IEnumerator<Wait?> CoAct(AnimatorAnimationAsset animation, bool facesAnimal)
    {
        _inputManager.DisableInputModule();
        try
        {
            yield return Wait.While(() => IsInActionAnimation);
            if (facesAnimal && _befriendingManager?.ActiveBefriendingAnimal is { } animal && animal.SceneObject.IsAlive())
            {
                yield return StartRoutine(CoLookAt(animal.Transform.Position));
            }

            // Another one may have begun while the player turned.
            while (IsInActionAnimation)
            {
                yield return null;
            }

            PlayOneShot(animation.Value);
            yield return Wait.While(() => IsInOneShot);
        }
        finally
        {
            _inputManager.EnableInputModule();
        }
    }

    private IEnumerator<Wait?> CoTurn(Horse horse, Vector3 target)
    {
        while (_player?.Horse.MountedHorse == horse && horse.Mover.TurnTowards(target))
        {
            yield return null;
        }
    }

    private IEnumerator<Wait?> CoLookAt(Vector3 target)
    {
        while (Transform.LookAt(target, DegreesPerSecond))
        {
            yield return null;
        }
    }
}
