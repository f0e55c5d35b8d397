namespace Bramblemane.Engine;

/// <summary>
/// What an animator can be doing: a clip, a blend of gaits, or a machine of further states. Its short form in content is
/// the clip's name.
/// </summary>
public class AnimatorState : IReadsContent
{
    public string Clip = "";

    public GaitBlend? Gaits;

    public float Speed = 1;

    /// <summary>A parameter that multiplies the speed.</summary>
    public string SpeedBy = "";

    /// <summary>A parameter from 0 to 1 that says where in the clip to begin, so that a row of birds does not nod as one.</summary>
    public string OffsetBy = "";

    /// <summary>Seconds that this takes over from what played before; a way here can say otherwise.</summary>
    public float Over = 0.2f;

    /// <summary>Calls to the animated object's components, by the second in the clip: <c>{0.4: PlayAudio neigh}</c>.</summary>
    public Dictionary<float, string> Calls = [];

    /// <summary>What this is made of, if it is a machine; the first one is where it begins.</summary>
    public Dictionary<string, AnimatorState> States = [];

    /// <summary>Where it goes from here, or from any state within, and when.</summary>
    public Dictionary<string, AnimatorWay> Go = [];

    public List<StateBehaviour> Behaviours = [];

    void IReadsContent.ReadContent(ContentNode node, ContentReader reader)
    {
        if (node.Kind == ContentKind.Text)
        {
            Clip = node.IsNothing ? "" : node.Text;
            return;
        }

        reader.FillFields(this, node);
    }
}

/// <summary>When an animator changes to another state. Its short form is the condition alone.</summary>
public sealed class AnimatorWay : IReadsContent
{
    public string When = "";

    public float? Over;

    void IReadsContent.ReadContent(ContentNode node, ContentReader reader)
    {
        if (node.Kind == ContentKind.Text)
        {
            When = node.Text;
            return;
        }

        reader.FillFields(this, node);
    }
}

/// <summary>Gaits from standing to running, mixed by one parameter and kept in step so that no hoof slides.</summary>
public sealed class GaitBlend
{
    [Required]
    public string By = "";

    /// <summary>Seconds that a sudden change of the parameter is spread over.</summary>
    public float Smooth = 0.2f;

    /// <summary>
    /// Takes over the steps of the animated object that carries this one, so that a rider rises and falls with the horse.
    /// </summary>
    public bool IsCarried;

    /// <summary>By the value of the parameter at which each one plays alone.</summary>
    public SortedDictionary<float, Gait> Steps = [];
}

/// <summary>One gait. Its short form is the clip's name.</summary>
public sealed class Gait : IReadsContent
{
    public string Clip = "";

    /// <summary>
    /// Metres a second that the feet cover, for clips that do not say so themselves, as those of horses. If neither does,
    /// the clip counts as standing still and plays at its own speed.
    /// </summary>
    public float Pace;

    void IReadsContent.ReadContent(ContentNode node, ContentReader reader)
    {
        if (node.Kind == ContentKind.Text)
        {
            Clip = node.Text;
            return;
        }

        reader.FillFields(this, node);
    }
}
