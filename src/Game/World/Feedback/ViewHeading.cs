namespace Bramblemane.Game;

/// <summary>
/// Decides where the camera beside it looks from. It turns along with a player who is on the way and rests with one who stands,
/// so that nothing slides away under the pointer. While the player talks it goes round to the side, since whoever is talked to would
/// else be right behind the rider or the horse, and it looks past the shoulder at a wild animal within reach, when that is ahead.
/// </summary>
public sealed class ViewHeading : Component
{
    [Sibling]
    private VirtualCamera _camera = null!;

    private Vector3 _usualOffset;
    private Vector3 _usualLook;
    private float _usualTurnDelay;

    /// <summary>Degrees from straight behind the player in a talk, or null.</summary>
    private float? _talkingAside;

    /// <summary>The player was turned by something other than the hand, and will ride on from there.</summary>
    private bool _comesRound;
    private long _steeredAt;
    private float _nearness;
    private float _pastShoulder;

    [Inject]
    private BefriendingManager? _befriendingManager;

    [Authored]
    private float _degrees = 55;

    /// <summary>Share of the usual distance.</summary>
    [Authored]
    private float _nearer = 0.8f;

    /// <summary>Metres to the right.</summary>
    [Authored]
    private float _shoulder = 1.6f;

    /// <summary>How much lower it looks in a talk, whose words fill the lower half of the picture.</summary>
    [Authored]
    private float _lower = 0.8f;

    /// <summary>How much higher it looks at a rider.</summary>
    [Authored]
    private float _ridingLift = 0.45f;

    [Authored]
    private float _seconds = 0.9f;

    private static Player? Rider => GameLevel.Instance?.Player.OrNone();

    private bool IsOnTheWay => Clock.Step - _steeredAt <= 1 || Rider?.Controller.IsPathComplete() == false;

    protected override void OnWake() => (_usualOffset, _usualLook, _usualTurnDelay) = (_camera.Offset, _camera.LookOffset, _camera.TurnDelay);

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<Player.TalkedToNPCEvent>(talked => _talkingAside = FindAside(talked.NPC));
        this.ListenWhileEnabled<Animal.BefriendEvent>(_ => _talkingAside = _degrees);
        this.ListenWhileEnabled<Horse.InteractionEvent>(OnHorseInteraction);
        this.ListenWhileEnabled<Player.ChangedMountEvent>(changed => _comesRound = changed.Type == Player.ChangedMountEvent.ChangedType.Mounted);
        this.ListenWhileEnabled<Player.TeleportedToEvent>(_ => _comesRound = true);
        this.ListenWhileEnabled<Player.WalkingDirectionEvent>(OnWalkingDirection);
        this.ListenWhileEnabled<Player.WalkingToPositionEvent>(_ => SetOut());
    }

    protected override void OnStep()
    {
        var isTalking = _talkingAside is not null;
        var nearness = Ease(ref _nearness, isTalking);
        var aside = new Vector3(_shoulder * Ease(ref _pastShoulder, !isTalking && HasAnimalAhead()), 0, 0);
        var lift = (Rider?.Horse.IsMounted == true ? _ridingLift : 0) - (_lower * nearness);
        _camera.Offset = (_usualOffset * float.Lerp(1, _nearer, nearness)) + aside;
        _camera.LookOffset = _usualLook + aside + new Vector3(0, lift, 0);
        (_camera.Aside, _camera.TurnDelay) = _talkingAside is { } degrees ? (degrees, _seconds) : (0, _usualTurnDelay);
        _camera.IsResting = !(isTalking || _comesRound || IsOnTheWay);
    }

    /// <summary>One that is elsewhere would only leave the player at the edge of an empty picture.</summary>
    private bool HasAnimalAhead()
    {
        const float Ahead = 45;
        return _befriendingManager?.ActiveBefriendingAnimal is { } animal
            && Rider is { } rider
            && MathF.Abs(Turn.Difference(_camera.Heading, Turn.YawOf(animal.Transform.Position - rider.Transform.Position))) < Ahead;
    }

    /// <summary>
    /// Null for a thing. On foot the player turns to a person; a horse may lack the room for it, and must not hide who is at its side,
    /// nor must a wall. Of the free sides the nearest one spares the view a way through the house.
    /// </summary>
    private float? FindAside(SceneObject met)
    {
        const float StraightAhead = 10;
        if (met.Get<CharacterAnims>() is null)
        {
            return null;
        }

        if (Rider?.Horse.MountedHorse is not { Transform: var horse, Mover: var mover })
        {
            return _degrees;
        }

        var around = new Surroundings(horse.Position, 2 * _usualOffset.Length(), Layers.All, seesThroughTrees: true);
        var heading = mover.FindHeadingTowards(met.Transform.Position);
        var bearing = Turn.Difference(heading, Turn.YawOf(met.Transform.Position - horse.Position));
        var usual = bearing > StraightAhead ? -_degrees : _degrees;
        return ((float[])[usual, -usual, 2 * _degrees])
            .Select(aside => bearing + aside)
            .OrderBy(aside => IsFree(aside) ? MathF.Abs(Turn.Difference(_camera.Heading, heading + aside)) : float.MaxValue)
            .First();

        bool IsFree(float aside)
        {
            var place = horse.Position + Vector3.Transform(_usualOffset * _nearer, Turn.Yaw(heading + aside));
            return new[] { met.Transform, horse }.All(seen => around.FreeShare(seen.Position + _usualLook, place) == 1);
        }
    }

    private float Ease(ref float share, bool isWanted)
    {
        share = Math.Clamp(share + ((isWanted ? Clock.Delta : -Clock.Delta) / _seconds), 0, 1);
        return Noise.Step(0, 1, share);
    }

    /// <summary>
    /// After an act of care it comes round to behind the player. Where things stand in its way, it stays on the side from which the care
    /// was seen.
    /// </summary>
    private void OnHorseInteraction(Horse.InteractionEvent raised)
    {
        _talkingAside = raised.Type == Horse.InteractionEvent.EventType.Talk ? _degrees : null;
        var wasCare = raised.Type is Horse.InteractionEvent.EventType.Brush or Horse.InteractionEvent.EventType.Treat
            or Horse.InteractionEvent.EventType.Pet or Horse.InteractionEvent.EventType.Hug;
        if (wasCare && Rider is { } rider && Turn.YawOf(Camera.Main!.Transform.Forward) is var side && !CanComeRound(rider.Transform, side))
        {
            (_camera.Heading, _comesRound) = (side, false);
        }
    }

    /// <summary>Looks a little further than to behind the player, since the picture is wide.</summary>
    private bool CanComeRound(Transform rider, float from)
    {
        const int Steps = 8;
        const int Further = 2;
        var chest = rider.Position + new Vector3(0, 1.2f, 0);
        var around = new Surroundings(chest, _usualOffset.Length(), Layers.All, seesThroughTrees: true);
        var way = Turn.Difference(from, Turn.YawOf(rider.Forward));
        return Enumerable.Range(1, Steps + Further)
            .All(step => around.FreeShare(chest, rider.Position + Vector3.Transform(_usualOffset, Turn.Yaw(from + (way * step / Steps)))) == 1);
    }

    private void OnWalkingDirection(Player.WalkingDirectionEvent walking)
    {
        _steeredAt = Clock.Step;
        SetOut();
    }

    private void SetOut() => (_talkingAside, _comesRound) = (null, false);
}
