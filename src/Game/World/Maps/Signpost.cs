namespace Bramblemane.Game;

/// <summary>Writes on a signpost's boards, and on the map, where its way leads.</summary>
public sealed class Signpost : LevelMapElement
{
    /// <summary>Left out, it is where the signpost's own graph takes the player.</summary>
    [Authored]
    private SceneAsset? _destination;

    [Authored]
    [Required]
    private Label[] _destinationLabels = [];

    /// <summary>On the board that points back.</summary>
    [Authored]
    [Required]
    private Label[] _hereLabels = [];

    public override LevelMapElementType Type => LevelMapElementType.PlaceOfInterest;

    public override string Caption => (_destination ?? Get<NPCAgentFlowGraph>()?.Graph?.FindNode<AreaNode>()?.Scene.Read())?.HumanName ?? "";

    protected override void OnStart()
    {
        Write();
        this.Listen<Localization.ChangedEvent>(_ => Write());
    }

    /// <summary>A long name gets smaller letters.</summary>
    private static void Letter(Label board, string name)
    {
        (board.Text, board.Size) = (name, 0);
        board.Size *= MathF.Min(1, board.Rectangle.Size.X / board.PreferredSize.X);
    }

    private void Write()
    {
        Array.ForEach(_destinationLabels, label => Letter(label, Caption));
        Array.ForEach(_hereLabels, label => Letter(label, GameLevel.Instance?.SceneInformation?.HumanName ?? ""));
    }
}
