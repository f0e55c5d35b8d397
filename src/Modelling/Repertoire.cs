namespace Bramblemane.Modelling;

/// <summary>All movements that belong to one rig.</summary>
public sealed class Repertoire : DataAsset
{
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

    /// <summary>How high above the ground the feet of a reshaped rig would hang if its legs kept still.</summary>
    public float Hover(Rig plainRig, Rig rig) => Limbs.Values
        .Where(limb => limb.Tip.Y == 0)
        .Select(limb => limb.Bind(rig, plainRig, isLeft: false).Tip.Y)
        .DefaultIfEmpty()
        .Average();

    /// <param name="plainRig">The rig that the movements were written for.</param>
    /// <param name="rig">The rig that performs them, perhaps in other proportions.</param>
    /// <param name="body">Who performs them, with its own stride, tempo and posture.</param>
    public ClipData[] Perform(Rig plainRig, Rig rig, Sculpture body)
    {
        var performance = new Performance(this, plainRig, rig, body);
        return [.. Moves.AsParallel().AsOrdered().Select(pair => performance.Of(pair.Key, pair.Value))];
    }
}

/// <summary>A rig performing movements.</summary>
internal sealed class Performance(Repertoire repertoire, Rig plainRig, Rig rig, Sculpture body)
{
    private const int FramesPerSecond = 30;

    /// <summary>Feet that leave the ground quickly need finer steps to stand still between them.</summary>
    private const int GaitFramesPerSecond = 60;

    public ClipData Of(string name, Move move)
    {
        if (move.Mirrors.Length > 0)
        {
            var other = Of(move.Mirrors, repertoire.Moves[move.Mirrors]);
            var mirrored = Enumerable.Range(0, other.Frames.Count).SelectMany(frame => Mirror(other.Frames[frame]));
            return other with { Name = name, Frames = new ClipFrames(rig.BoneCount, [.. mirrored]) };
        }

        var rate = move.Gait is null ? FramesPerSecond : GaitFramesPerSecond;
        var seconds = move.Seconds * body.Tempo;
        var steps = Math.Max(1, (int)MathF.Round(seconds * rate));
        var frames = new List<BonePose>();
        for (var frame = 0; frame < (move.Loop ? steps : steps + 1); frame++)
        {
            frames.AddRange(Pose(move, frame / (float)steps));
        }

        var calls = move.Calls.Select(call =>
        {
            var words = call.Value.Split(' ', 2);
            return new ClipEvent(call.Key * body.Tempo, words[0], words.Length > 1 ? words[1] : "");
        }).Concat(move.Gait?.TouchDowns(seconds) ?? []).OrderBy(call => call.Seconds);
        return new ClipData(name, steps / seconds, move.Loop, new ClipFrames(rig.BoneCount, frames), [.. calls])
        {
            Pace = body.Stride * move.Gait?.PaceOver(seconds) ?? 0,
        };
    }

    private IEnumerable<BonePose> Mirror(BonePose[] pose)
    {
        foreach (var name in rig.Skeleton.Names)
        {
            var twin = name[^1] switch { 'R' => name[..^1] + "L", 'L' => name[..^1] + "R", _ => name };
            var other = pose[rig.IndexOf(rig.Has(twin) ? twin : name)];
            var turn = other.Rotation;
            yield return new BonePose(
                other.Position with { X = -other.Position.X }, new Quaternion(turn.X, -turn.Y, -turn.Z, turn.W), other.Scale);
        }
    }

    private BonePose[] Pose(Move move, float share)
    {
        var figure = new Figure(rig);
        MoveTrunk(figure, move, share);
        MoveBones(figure, move, share);
        PlaceFeet(figure, move, share);
        foreach (var (name, bone) in rig.Bones.Where(entry => entry.Value.Hangs > 0))
        {
            figure.Hang(rig.IndexOf(name), bone.Hangs);
        }

        return figure.ToPose();
    }

    private void MoveTrunk(Figure figure, Move move, float share)
    {
        var root = rig.IndexOf(repertoire.Root);
        var (place, plainPlace) = (rig.PlaceOf(root), plainRig.PlaceOf(root));
        var trunk = Fitted(move, move.Body.At(share, move.Loop), plainPlace - place);
        var centre = rig == plainRig ? repertoire.Centre : repertoire.Centre * place.Y / plainPlace.Y;
        figure.Turn(root, trunk.Rotation);
        figure.Shift(root, centre + trunk.Shift + Vector3.Transform(place - centre, trunk.Rotation) - place);
    }

    private void MoveBones(Figure figure, Move move, float share)
    {
        var samples = new Dictionary<int, Sample>();
        foreach (var (bone, sway) in repertoire.Posture.Concat(body.Posture).Concat(move.Bones))
        {
            var sample = sway.At(share, move.Loop);
            if (rig.Has(bone))
            {
                Add(rig.IndexOf(bone), sample);
                continue;
            }

            // Named without a side it is both.
            Add(rig.IndexOf(bone + "R"), sample);
            Add(rig.IndexOf(bone + "L"), sample.Mirrored);
        }

        // Parents stand before their children, and a shift is measured from a parent in place.
        foreach (var (bone, sample) in samples.OrderBy(entry => entry.Key))
        {
            figure.Turn(bone, sample.Rotation);
            if (sample.Shift != Vector3.Zero)
            {
                figure.Shift(bone, sample.Shift * body.Stride);
            }
        }

        void Add(int bone, Sample sample) => samples[bone] = samples.GetValueOrDefault(bone).And(sample);
    }

    private void PlaceFeet(Figure figure, Move move, float share)
    {
        foreach (var limb in repertoire.Limbs.Keys)
        {
            PlaceFoot(figure, move, share, limb, isLeft: false);
            PlaceFoot(figure, move, share, limb, isLeft: true);
        }
    }

    /// <summary>A foot goes where its gait has it, moved by what is written for both sides and then by what is written for its own.</summary>
    private void PlaceFoot(Figure figure, Move move, float share, string limb, bool isLeft)
    {
        var foot = limb + (isLeft ? "L" : "R");
        var gait = move.Gait?.Reach.ContainsKey(limb) == true ? move.Gait : null;
        var (both, own) = (move.Feet.GetValueOrDefault(limb), move.Feet.GetValueOrDefault(foot));
        if (gait is null && both is null && own is null && repertoire.Free.Contains(limb))
        {
            return;
        }

        var shape = repertoire.Limbs[limb];
        var sample = gait?.At(limb, foot, isLeft ? shape.Tip with { X = -shape.Tip.X } : shape.Tip, share) ?? default;
        if (both?.At(share, move.Loop) is { } twin)
        {
            sample = sample.And(isLeft ? twin.Mirrored : twin);
        }

        sample = sample.And(own?.At(share, move.Loop) ?? default);
        var bound = shape.Bind(rig, plainRig, isLeft);
        var toPlain = shape.Bind(plainRig, plainRig, isLeft).Home - bound.Home;
        bound.Place(figure, Fitted(move, sample, toPlain), (own ?? both)?.Hold.At(share, move.Loop) ?? 1);
    }

    /// <param name="toPlain">From where this body has what is moved to where the plain one has it.</param>
    private Sample Fitted(Move move, Sample sample, Vector3 toPlain) =>
        sample with { Shift = move.Astride ? sample.Shift + toPlain : sample.Shift * body.Stride };
}
