namespace Bramblemane.Game;

/// <summary>Gives parts of a model another surface by night, as windows that are lit from within.</summary>
public sealed class NightTimeMaterialSwapper : Component
{
    private MeshRenderer? _meshRenderer;

    [Inject]
    private GameTimeManager _gameTimeManager = null!;

    [Authored]
    private List<MaterialContainer> _swapMaterials = [];

    /// <summary>What it shows later may be of the night.</summary>
    protected override void OnWake()
    {
        _meshRenderer = Get<MeshRenderer>();
        foreach (var swap in _swapMaterials)
        {
            swap.DayTimeMaterial = _meshRenderer?.MaterialAt(swap.Index);
        }
    }

    protected override void OnEnable()
    {
        Apply();
        this.ListenWhileEnabled<GameTimeOfDay.ChangedEvent>(OnTimeOfDayChanged);
    }

    private void OnTimeOfDayChanged(GameTimeOfDay.ChangedEvent changed) => Apply();

    private void Apply()
    {
        foreach (var swap in _swapMaterials.Where(swap => swap.DayTimeMaterial is not null))
        {
            _meshRenderer?.SetMaterial(swap.Index, _gameTimeManager.IsDayTime ? swap.DayTimeMaterial : swap.NightTimeMaterial);
        }
    }

    public sealed class MaterialContainer
    {
        /// <summary>Which part of the model, counted from 0.</summary>
        public int Index;

        [Required]
        public Material? NightTimeMaterial;

        /// <summary>Null for a part that the model does not have.</summary>
        internal Material? DayTimeMaterial { get; set; }
    }
}
