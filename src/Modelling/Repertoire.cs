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
        var root = rig.IndexOf(repertoire.Root);
        var trunk = Fitted(move, move.Body.At(share, move.Loop), plainRig.PlaceOf(root) - rig.PlaceOf(root));
        figure.Turn(root, trunk.Rotation);
        var centre = rig == plainRig ? repertoire.Centre : repertoire.Centre * rig.PlaceOf(root).Y / plainRig.PlaceOf(root).Y;
        figure.Shift(root, centre + trunk.Shift + Vector3.Transform(rig.PlaceOf(root) - centre, trunk.Rotation) - rig.PlaceOf(root));
        var turns = new Dictionary<int, Sample>();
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

        void Add(int bone, Sample sample) => turns[bone] = turns.GetValueOrDefault(bone).And(sample);

        // Parents stand before their children, and a shift is measured from a parent in place.
        foreach (var (bone, sample) in turns.OrderBy(turn => turn.Key))
        {
            figure.Turn(bone, sample.Rotation);
            if (sample.Shift != Vector3.Zero)
            {
                figure.Shift(bone, sample.Shift * body.Stride);
            }
        }

        foreach (var (limb, shape) in repertoire.Limbs)
        {
            foreach (var isLeft in (ReadOnlySpan<bool>)[false, true])
            {
                var foot = limb + (isLeft ? "L" : "R");
                var isPlanned = move.Gait?.Reach.ContainsKey(limb) == true;
                if (!isPlanned && !move.Feet.ContainsKey(foot) && !move.Feet.ContainsKey(limb) && repertoire.Free.Contains(limb))
                {
                    continue;
                }

                var bound = shape.Bind(rig, plainRig, isLeft);
                var sample = isPlanned ? move.Gait!.At(limb, foot, shape.Tip with { X = isLeft ? -shape.Tip.X : shape.Tip.X }, share) : default;
                var hold = 1f;
                if (move.Feet.TryGetValue(limb, out var both))
                {
                    hold = both.Hold.At(share, move.Loop);
                    var twin = both.At(share, move.Loop);
                    sample = sample.And(isLeft ? twin.Mirrored : twin);
                }

                if (move.Feet.TryGetValue(foot, out var sway))
                {
                    hold = sway.Hold.At(share, move.Loop);
                    sample = sample.And(sway.At(share, move.Loop));
                }

                bound.Place(figure, Fitted(move, sample, shape.Bind(plainRig, plainRig, isLeft).Home - bound.Home), hold);
            }
        }

        foreach (var (name, bone) in rig.Bones)
        {
            if (bone.Hangs > 0)
            {
                figure.Hang(rig.IndexOf(name), bone.Hangs);
            }
        }

        return figure.ToPose();
    }

    /// <param name="toPlain">From where this body has what is moved to where the plain one has it.</param>
    private Sample Fitted(Move move, Sample sample, Vector3 toPlain) =>
        sample with { Shift = move.Astride ? sample.Shift + toPlain : sample.Shift * body.Stride };
}
