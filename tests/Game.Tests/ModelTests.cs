/*
 * Checks the model files themselves, mostly without a game: closed skins, bone weights, feet,
 * mouths, saddles and the events of clips. All files are loaded once into Models and shared by the
 * tests, which must leave them unchanged. Meshes walks through the surfaces, and Track follows one
 * point on a bone through the frames of a clip, so that a test can compare it with the ground at
 * height 0. The last two tests start a gallery scene, because ground and bounds exist only there.
 */
namespace Bramblemane.Game.Tests;

/// <summary>What no eye would notice on a picture of a model, but every player on a moving one.</summary>
public class ModelTests
{
    /// <summary>Surfaces that are open on purpose, as leaves are: nobody sees their undersides.</summary>
    private static readonly string[] OpenParts = ["eyes", "face", "mane", "tail", "locks"];

    /// <summary>
    /// The key is the file name without its extension, the name by which the tables below call a
    /// model. Only the folder itself is searched, not folders inside it.
    /// </summary>
    private static readonly Dictionary<string, ModelFile> Models = Directory
        .GetFiles(Path.Combine(new RunOptions().ContentFolder, "models"), "*" + ModelFile.Extension)
        .ToDictionary(file => Path.GetFileNameWithoutExtension(file)!, ModelFile.Load);

    [Fact]
    public void Skins_are_closed_and_turned_outwards()
    {
        var faults = new List<string>();
        foreach (var (place, mesh) in Meshes(part => part.Material != "foliage" && !OpenParts.Contains(part.Name)))
        {
            // Counts each edge by its direction. In a closed skin with all faces wound alike, the
            // neighbour runs along a shared edge the other way, so (a, b) and (b, a) occur equally
            // often. A lone triangle has three open edges, and a face turned round leaves its
            // edges counted twice one way and not at all the other.
            var edges = new Dictionary<(Vector3, Vector3), int>();
            var volume = 0.0;
            for (var corner = 0; corner < mesh.Indices.Length; corner += 3)
            {
                var (first, second, third) = (mesh.Indices[corner], mesh.Indices[corner + 1], mesh.Indices[corner + 2]);
                foreach (var (from, to) in (ReadOnlySpan<(int, int)>)[(first, second), (second, third), (third, first)])
                {
                    // Where faces meet at an edge, each has points of its own in the same place.
                    var edge = (Place(mesh, from), Place(mesh, to));
                    edges[edge] = edges.GetValueOrDefault(edge) + 1;
                }

                // Each triangle adds six times the signed volume of the tetrahedron it forms with
                // the origin. For a closed skin the sum is positive if the faces look outwards,
                // wherever the origin lies, which the edge count alone cannot tell. The message
                // divides by 6 to give the true volume.
                volume += Vector3.Dot(
                    mesh.Vertices[first].Position,
                    Vector3.Cross(mesh.Vertices[second].Position, mesh.Vertices[third].Position));
            }

            // Where the two directions differ in number, each direction that occurs is counted.
            var open = edges.Count(edge => edges.GetValueOrDefault((edge.Key.Item2, edge.Key.Item1)) != edge.Value);
            if (open > 0 || volume <= 0)
            {
                faults.Add($"{place}: {open} open edges, volume {volume / 6:F4}");
            }
        }

        Assert.Empty(faults);
    }

    private static Vector3 Place(MeshData mesh, int point)
    {
        // Rounds to a grid of 1/50000, so that points which differ only by the precision of floats
        // become equal keys: 0.123401 and 0.123399 both give 6170.
        var place = mesh.Vertices[point].Position * 50000;
        return new Vector3(MathF.Round(place.X), MathF.Round(place.Y), MathF.Round(place.Z));
    }

    [Fact]
    public void Weights_add_up_to_one()
    {
        // Weights are whole numbers in which 255 stands for one, as in 128 + 127 + 0 + 0. Any
        // other sum would stretch or shrink the skin as the bones move.
        var faults = Meshes(_ => true).Where(entry => entry.Mesh.Vertices.Any(vertex =>
            vertex.Weights.X + vertex.Weights.Y + vertex.Weights.Z + vertex.Weights.W != 255));
        Assert.Empty(faults.Select(entry => entry.Place));
    }

    /// <summary>Feet by the bone that carries them and the point, from there, on which they stand.</summary>
    public static TheoryData<string, string, float, float> Feet => new()
    {
        { "Horse", "FrontFetlock", -0.205f, 0.095f },
        { "Horse", "HindFetlock", -0.205f, 0.095f },
        { "Alpaca", "FrontFetlock", -0.12f, 0.06f },
        { "Foal", "HindFetlock", -0.205f, 0.095f },
        { "Cob", "FrontFetlock", -0.205f, 0.095f },
        { "Pony", "HindFetlock", -0.205f, 0.095f },
        { "Fox", "HindFetlock", -0.04f, 0.028f },
        { "Lorcan", "Foot", -0.072f, 0.076f },
        { "Person", "Foot", -0.072f, 0.076f },
    };

    /// <summary>
    /// Clips walk on the spot, so a foot that stands must travel backwards as fast as the animal is
    /// meant to go forwards. At a pace of 1.5 and 30 frames per second that is 0.05 per frame, and
    /// the foot may stray from it by 0.0025 + 0.05 * 0.05 = 0.005.
    /// </summary>
    [Theory]
    [MemberData(nameof(Feet))]
    public void Feet_neither_slide_nor_sink(string model, string foot, float down, float forward)
    {
        // Lengths are in metres: the fixed slip is 2.5 mm, a foot counts as touching below 1.5 mm,
        // and it may sink by 12 mm at most.
        const float MostSlip = 0.0025f;
        const float MostShareOfSlip = 0.05f;
        const float Touching = 0.0015f;
        const float DeepestStep = -0.012f;
        var file = Models[model];
        foreach (var clip in file.Clips)
        {
            var stood = 0;
            foreach (var bone in (ReadOnlySpan<int>)[file.Skeleton!.IndexOf(foot + "R"), file.Skeleton.IndexOf(foot + "L")])
            {
                var track = Track(file.Skeleton, clip, bone, new Vector3(0, down, forward));

                // Riders are posed around the saddle, with the ground far below.
                var isRiding = track[0].Y < -0.3f;
                Assert.True(isRiding || track.Min(place => place.Y) > DeepestStep, $"{clip.Name}: {foot} sinks to {track.Min(place => place.Y):F3}");
                // How far the ground moves under the model in one frame, backwards along Z.
                var ground = new Vector3(0, 0, -clip.Pace / clip.FramesPerSecond);
                foreach (var (from, to) in track.Zip(track.Skip(1)))
                {
                    // Only pairs of frames with the foot down in both are compared, since a foot
                    // that lands or lifts may move as it likes.
                    if (clip.Pace > 0 && from.Y < Touching && to.Y < Touching)
                    {
                        stood++;
                        // What remains of the foot's step once the movement of the ground is taken
                        // away. Height is left out of the length below.
                        var slip = to - from - ground;
                        Assert.True(
                            new Vector2(slip.X, slip.Z).Length() < MostSlip + (MostShareOfSlip * ground.Length()),
                            $"{clip.Name}: {foot} slides by {slip * 1000} mm in one frame");
                    }
                }
            }

            // Without this a foot that hovers over the ground all the time would pass, because no
            // pair would ever be compared. Both feet together need at least five pairs in a clip
            // that has a pace.
            Assert.True(clip.Pace == 0 || stood > 4, $"{clip.Name}: {foot} never stands");
        }
    }

    /// <summary>Animals by their mouth, seen from the bone of the head.</summary>
    public static TheoryData<string, Vector3> Grazers => new()
    {
        { "Horse", new Vector3(0, -0.46f, 0.45f) },
        { "Foal", new Vector3(0, -0.46f, 0.45f) },
        { "Cob", new Vector3(0, -0.46f, 0.45f) },
        { "Pony", new Vector3(0, -0.46f, 0.45f) },
        { "Alpaca", new Vector3(0, 0, 0.2f) },
        { "AlpacaFoal", new Vector3(0, 0, 0.2f) },
    };

    [Theory]
    [MemberData(nameof(Grazers))]
    public void Grazing_mouths_are_in_the_grass_and_not_between_the_feet(string model, Vector3 mouth)
    {
        const float HeightOfGrass = 0.12f;
        var file = Models[model];
        foreach (var clip in file.Clips.Where(clip => clip.Name is "Graze" or "Eat"))
        {
            // The head bone is not the mouth, so the point from the table is carried along with
            // it.
            var track = Track(file.Skeleton!, clip, file.Skeleton!.IndexOf("Head"), mouth);
            var hoof = Track(file.Skeleton!, clip, file.Skeleton!.IndexOf("FrontFetlockR"), Vector3.Zero);
            Assert.All(track, place => Assert.InRange(place.Y, 0, HeightOfGrass));
            // Z points forwards, so in each frame the mouth must be ahead of the right front hoof.
            Assert.All(track.Zip(hoof), pair => Assert.True(pair.First.Z > pair.Second.Z, $"{clip.Name}: mouth at {pair.First}, hoof at {pair.Second}"));
        }
    }

    [Fact]
    public void Breeds_differ_in_build_and_riders_keep_their_size_on_each()
    {
        var saddles = new[] { "Pony", "Cob", "Horse" }.Select(build =>
        {
            var skeleton = Models[build].Skeleton!;
            var saddle = BonePose.Identity;
            // Climbs from the saddle to the root, whose parent is negative, and lets each bone's
            // rest pose carry the result so far. The end is the saddle as seen from the model.
            for (var bone = skeleton.IndexOf("Saddle"); bone >= 0; bone = skeleton.Parents[bone])
            {
                saddle = skeleton.Rest[bone].Carry(saddle);
            }

            return saddle;
        }).ToArray();
        // Riders hang on the saddle, so a scale other than 1 there would make them grow or shrink
        // with the breed. The breeds must differ by the height of the saddle instead, by at least
        // 5 cm and then 3 cm.
        Assert.All(saddles, saddle => Assert.Equal(1, saddle.Scale.X, 0.005f));
        Assert.True(
            saddles[0].Position.Y < saddles[1].Position.Y - 0.05f && saddles[1].Position.Y < saddles[2].Position.Y - 0.03f,
            string.Join(", ", saddles.Select(saddle => saddle.Position.Y)));
    }

    [Fact]
    public void Hooves_are_heard_when_they_come_down()
    {
        var horse = Models["Horse"];
        var trot = Array.Find(horse.Clips, clip => clip.Name == "Trot")!;
        Assert.Equal(["HoofDown 0", "HoofDown 1", "HoofDown 2", "HoofDown 3"], trot.Events.Select(call => $"{call.Operation} {call.Argument}").Order());
        Assert.All(trot.Events, call =>
        {
            // The argument of the event is the index into this list, so the order of the names is
            // part of the check.
            var foot = new[] { "FrontFetlockL", "FrontFetlockR", "HindFetlockL", "HindFetlockR" }[int.Parse(call.Argument)];
            var track = Track(horse.Skeleton!, trot, horse.Skeleton!.IndexOf(foot), new Vector3(0, -0.205f, 0.095f));
            // An event between two frames is rounded up, and the frame after that is examined: at
            // 0.34 seconds and 30 frames per second, 10.2 becomes 11 and frame 12 is read. The
            // remainder wraps round at the end, because the trot is a loop.
            var frame = (int)MathF.Ceiling(call.Seconds * trot.FramesPerSecond);
            Assert.Equal(0, track[(frame + 1) % track.Length].Y, 0.003f);
        });
    }

    [Fact]
    public void Everybody_stands_on_the_land()
    {
        using var run = GameRun.OfGame(new RunOptions { SceneName = "gallery people" }).Step(3);
        var people = SceneLoader.FindAll<StandsOnGround>().Select(person => person.Transform.Position).ToArray();
        Assert.NotEmpty(people);
        Assert.All(people, place => Assert.Equal(Terrain.Current!.HeightAt(place.X, place.Z), place.Y, 0.01f));
    }

    [Fact]
    public void Eyes_are_looked_for_where_the_head_is()
    {
        using var run = GameRun.OfGame(new RunOptions { SceneName = "gallery bramblemane" }).Step(3);
        var filly = SceneLoader.FindAll<SkeletonPose>().Single(pose => pose.SceneObject.Name == "filly");
        var head = filly.PointOf("Head")!.Position;
        var eyes = filly.Transform.Find("eyes")!.SceneObject.Get<SkinnedRenderer>()!.Bounds;
        // The bounds must lie at the head and be no larger than a head needs. Bounds left behind
        // at the rest pose, or as wide as the body, would fail.
        Assert.InRange(Vector3.Distance(eyes.Center, head), 0, 0.3f);
        Assert.InRange(eyes.HalfSize.Length(), 0, 0.4f);
    }

    /// <summary>
    /// Gives the place of a point on a bone in every frame, as seen from the model. The point is
    /// scaled, turned and shifted by its bone, then by each parent up to the root. Without turns, a
    /// point at -0.2 on a bone at -0.7 under a parent at 0.9 ends at height 0.
    /// </summary>
    private static Vector3[] Track(Skeleton skeleton, ClipData clip, int bone, Vector3 point)
    {
        var track = new Vector3[clip.Frames.Count];
        for (var frame = 0; frame < track.Length; frame++)
        {
            track[frame] = point;
            var pose = clip.Frames[frame];
            for (var link = bone; link >= 0; link = skeleton.Parents[link])
            {
                track[frame] = Vector3.Transform(track[frame] * pose[link].Scale, pose[link].Rotation) + pose[link].Position;
            }
        }

        return track;
    }

    /// <summary>
    /// Yields every wanted part at each of its levels of detail, since a fault may be in a coarse
    /// level only. Place names model, part and level for the messages.
    /// </summary>
    private static IEnumerable<(string Place, MeshData Mesh)> Meshes(Func<ModelPart, bool> isWanted) =>
        from model in Models
        from part in model.Value.Parts
        where isWanted(part)
        from level in part.Levels.Index()
        select ($"{model.Key} {part.Name} level {level.Index}", level.Item);
}
