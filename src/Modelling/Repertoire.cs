namespace Bramblemane.Modelling;

/// <summary>All movements that belong to one rig.</summary>
public sealed class Repertoire : DataAsset
{
    private const int FramesPerSecond = 30;

    /// <summary>Feet that leave the ground quickly need finer steps to stand still between them.</summary>
    private const int GaitFramesPerSecond = 60;

    /// <summary>The bone that carries the whole body, and the point it turns about.</summary>
    [Required]
    public string Root = "";

    public Vector3 Centre;

    /// <summary>Legs, and arms that may reach for something, by the name of their end: "Front" is "FrontR" and "FrontL".</summary>
    public Dictionary<string, Limb> Limbs = [];

    /// <summary>Limbs that move with the body unless a movement says where they go.</summary>
    public string[] Free = [];

    /// <summary>How the body is held in every movement; each adds to this.</summary>
    public Dictionary<string, Sway> Posture = [];

    public Dictionary<string, Move> Moves = [];

    public ClipData[] Perform(Rig rig) =>
        [.. Moves.AsParallel().AsOrdered().Select(pair => Perform(rig, pair.Key, pair.Value))];

    private ClipData Perform(Rig rig, string name, Move move)
    {
        var rate = move.Gait is null ? FramesPerSecond : GaitFramesPerSecond;
        var steps = Math.Max(1, (int)MathF.Round(move.Seconds * rate));
        var frames = new List<BonePose>();
        for (var frame = 0; frame < (move.Loop ? steps : steps + 1); frame++)
        {
            frames.AddRange(Pose(rig, move, frame / (float)steps));
        }

        var calls = move.Calls.Select(call =>
        {
            var words = call.Value.Split(' ', 2);
            return new ClipEvent(call.Key, words[0], words.Length > 1 ? words[1] : "");
        });
        return new ClipData(name, steps / move.Seconds, move.Loop, rig.BoneCount, [.. frames], [.. calls])
        {
            Pace = move.Gait?.PaceOver(move.Seconds) ?? 0,
        };
    }

    private BonePose[] Pose(Rig rig, Move move, float share)
    {
        var figure = new Figure(rig);
        var body = move.Body.At(share, move.Loop);
        var root = rig.IndexOf(Root);
        figure.Turn(root, body.Rotation);
        figure.Shift(root, Centre + body.Shift + Vector3.Transform(rig.PlaceOf(root) - Centre, body.Rotation) - rig.PlaceOf(root));
        var turns = new Dictionary<int, Sample>();
        foreach (var (bone, sway) in Posture.Concat(move.Bones))
        {
            var index = rig.IndexOf(bone);
            turns[index] = turns.GetValueOrDefault(index).And(sway.At(share, move.Loop));
        }

        // Parents stand before their children, and a shift is measured from a parent in place.
        foreach (var (bone, sample) in turns.OrderBy(turn => turn.Key))
        {
            figure.Turn(bone, sample.Rotation);
            if (sample.Shift != Vector3.Zero)
            {
                figure.Shift(bone, sample.Shift);
            }
        }

        foreach (var (limb, shape) in Limbs)
        {
            foreach (var isLeft in (ReadOnlySpan<bool>)[false, true])
            {
                var foot = limb + (isLeft ? "L" : "R");
                var isPlanned = move.Gait?.Reach.ContainsKey(limb) == true;
                if (!isPlanned && !move.Feet.ContainsKey(foot) && Free.Contains(limb))
                {
                    continue;
                }

                var sample = isPlanned ? move.Gait!.At(limb, foot, share) : default;
                if (move.Feet.TryGetValue(foot, out var sway))
                {
                    sample = sample.And(sway.At(share, move.Loop));
                }

                shape.Bind(rig, isLeft).Place(figure, sample);
            }
        }

        return figure.Pose;
    }
}
