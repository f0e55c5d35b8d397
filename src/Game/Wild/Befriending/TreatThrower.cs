namespace Bramblemane.Game;

/// <summary>A treat in the grass: it rolls to the animal in one second, and is eaten up while the animal is interested in it.</summary>
public sealed class TreatThrower : Component
{
    /// <summary>The eating time of what is only meant to draw thieves off: it is gone when it lands.</summary>
    public const float ForThieves = -1;

    private const float GroundSearch = 1;
    private const float AboveGround = 0.01f;

    private float _distance;
    private float _speed;

    /// <summary>Holds the treat's model, and hops and tumbles with it.</summary>
    [Authored]
    [Required]
    private Transform _treatParent = null!;

    /// <summary>So far before the landing point it comes to rest.</summary>
    [Authored]
    private float _stopsShort = 0.5f;

    [Authored]
    private float _hopHeight = 0.9f;

    [Authored]
    private SoundEvent? _throwSound;

    [Authored]
    private SoundEvent? _landingSound;

    public bool Rolling { get; private set; }

    /// <summary>1 while it is whole, 0 when it is eaten.</summary>
    public float BaitEatingProgress { get; private set; }

    public Vector3 From { get; private set; }

    public Vector3 To { get; private set; }

    public IBefriendable Animal { get; private set; } = null!;

    public AssetDBEntryAsset Treat { get; private set; } = null!;

    public float TreatEatTime { get; private set; }

    public void Setup(Vector3 from, Vector3 to, IBefriendable animal, AssetDBEntryAsset treat, float treatEatTime)
    {
        (From, To, Animal, Treat, TreatEatTime) = (from, to, animal, treat, treatEatTime);
        treat.TemplateWorld?.Instantiate(_treatParent);
        Transform.SetPose(from, Turn.Look(VectorUtils.FlatDirection(from, to)));
        Rolling = true;
        BaitEatingProgress = 1;
        _distance = _speed = Math.Max(0, Vector3.Distance(from, to) - _stopsShort);
        Play(_throwSound);
    }

    /// <summary>Eaten or stolen.</summary>
    public void BaitFinished()
    {
        Animal.Wild.BaitController.ClearBait();
        EventManager<Horse.FinishedEatingBait>.Invoke(new(Animal.Species));
    }

    protected override void OnStep()
    {
        if (SceneObject.IsDoomed)
        {
            return;
        }

        if (Rolling)
        {
            Roll();
        }
        else if (Animal.Wild.IsInterested)
        {
            Dwindle();
        }
    }

    private void Roll()
    {
        var step = Math.Min(_speed * Clock.Delta, _distance);
        var place = Transform.Position + ((To - From).NormalizedOrZero() * step);
        Transform.Position = Navigation.TryFindNearest(place, GroundSearch, out var ground) ? place with { Y = ground.Y + AboveGround } : place;
        _distance -= step;
        Tumble(_speed > 0 ? _distance / _speed : 0);
        if (_distance <= 0)
        {
            Land();
        }
    }

    /// <summary>Three hops, each lower than the last, so that the eye can follow it through deep grass.</summary>
    private void Tumble(float wayLeft)
    {
        const int Hops = 3;
        const int Turns = 2;
        var height = _hopHeight * wayLeft * MathF.Abs(MathF.Sin(Hops * MathF.PI * MathF.Sqrt(wayLeft)));
        _treatParent.LocalPosition = new Vector3(0, height, 0);
        _treatParent.LocalRotation = Turn.FromDegrees(new Vector3(-360 * Turns * wayLeft, 0, 0));
    }

    private void Land()
    {
        Rolling = false;
        Play(_landingSound);
        if (TreatEatTime == ForThieves)
        {
            BaitFinished();
        }
        else
        {
            Animal.Wild.BaitController.StartEatingBait();
        }
    }

    private void Dwindle()
    {
        var seconds = TreatEatTime * Animal.Wild.BaitEatingTimeMultiplier;
        BaitEatingProgress = seconds > 0 ? BaitEatingProgress - (Clock.Delta / seconds) : 0;
        if (BaitEatingProgress <= 0)
        {
            BaitFinished();
        }
    }

    private void Play(SoundEvent? sound)
    {
        if (sound is not null)
        {
            Sounds.PlayOnce(sound.Path, Transform.Position);
        }
    }
}
