/*
 * Checks how content entries are read: inheritance, references, the list of mistakes, templates
 * and their copies, and what happens with damaged model files or a full disk. Most tests parse a
 * small piece of YAML into an AssetIndex and look at the objects or problems that come out. The
 * nested types serve as targets for that text, so their field names and attributes are part of the
 * test data.
 */
namespace Bramblemane.Engine.Tests;

public class ContentReadingTests
{
    /// <summary>
    /// Runs once before the first test, so that "is: Plant" and the component names are known when
    /// text is parsed.
    /// </summary>
    static ContentReadingTests() => ContentTypes.AddFrom(typeof(ContentReadingTests).Assembly);

    [Fact]
    public void Entries_extend_each_other_and_refer_to_each_other_in_circles()
    {
        var index = AssetIndex.Parse(("plants.yaml", """
            every: {is: Plant, height: 2}
            _tree: {guid: never-taken-over, colours: {leaf: "#00FF00", bark: "#804000"}}
            oak: {extends: _tree, guid: oak-1, neighbour: elm, colours: {leaf: "#40FF00"}}
            elm: {extends: oak, height: 3.5, neighbour: oak, seenWith: [oak, elm]}
            """));

        Assert.Empty(index.Problems);
        var oak = Assert.IsType<Plant>(index.Find("oak", typeof(Plant)).Single());
        // An entry is found by its bare name or with its file in front, and also when a base type
        // is asked for.
        var elm = Assert.IsType<Plant>(index.Find("plants/elm", typeof(DataAsset)).Single());
        Assert.Same(elm, oak.Neighbour);
        // oak and elm name each other, so one of them is referred to before it is fully read; both
        // sides must still get the same object.
        Assert.Same(oak, elm.Neighbour);
        Assert.Equal((2f, 3.5f), (oak.Height, elm.Height));
        // elm extends oak but does not take over its guid, because an identity belongs to one
        // entry alone.
        Assert.Equal(("oak-1", ""), (oak.Guid, elm.Guid));
        // The text names entries, the field receives their ids: oak becomes "oak-1", and elm,
        // which has none, an empty text.
        Assert.Equal(["oak-1", ""], elm.SeenWith);
        // Dictionaries are merged key by key. elm gets the leaf colour of oak, 0x40 or 64 of 255,
        // and the bark of _tree, which makes two.
        Assert.Equal(0x40 / 255f, elm.Colours["leaf"].R);
        Assert.Equal(2, elm.Colours.Count);
    }

    [Fact]
    public void The_check_finds_all_mistakes_in_one_run_and_names_their_places()
    {
        var index = AssetIndex.Parse(("plants.yaml", """
            oak: {is: Plant, guid: a, height: tall}
            elm: {is: Plant, guid: a, neighbour: ash}
            fir: {is: Plant, colour: green, seenWith: [ash]}
            box: {is: Plont}
            ivy: {is: Plant, parents: [oak, yew], height: 1}
            yew: {is: Plant, parents: [ivy]}
            bee: {is: Template, PersistentId: {id: 6f9619ff-8b86-d011-b42d-00c04fc964ff}}
            fig: {is: Plant, friends: [6f9619ff-8b86-d011-b42d-00c04fc964ff, 0f8fad5b-d9cb-469f-a165-70867728950e]}
            """));

        Assert.Equal(
            [
                "plants.yaml:4: box.is: there is no kind of entry called \"Plont\"",
                "plants.yaml:1: oak.height: \"tall\" is no Single",
                "plants.yaml:2: elm.neighbour: there is no Plant named \"ash\"",
                "plants.yaml:3: fir.colour: Plant has no such field",
                "plants.yaml:3: fir.seenWith: there is no Plant named \"ash\"",
                "plants.yaml:8: fig.friends[1]: no object of any scene has the id 0f8fad5b-d9cb-469f-a165-70867728950e",
                "plants.yaml:2: elm.Guid: Plant oak already has the id a",
                "plants.yaml:5: ivy.Parents: leads back to the entry itself",
                "plants.yaml:6: yew.Parents: leads back to the entry itself",
            ],
            index.Problems.Concat(index.CheckRules()).Select(problem => problem.ToString()));
    }

    [Fact]
    public void Templates_make_objects_whose_inner_references_are_their_own()
    {
        using var run = GameRun.OfEmptyScene();
        Assets.Use(AssetIndex.Parse(("lamp.yaml", """
            lamp:
              is: Template
              tag: Wood
              StreetLamp: {bulb: arm/bulb, spares: [arm/bulb, none], watts: [40, 60]}
              children:
                arm:
                  at: [0, 2, 0]
                  children:
                    bulb: {turn: 90, Bulb: }
            """)));

        var lamp = Assets.Get<Template>("lamp").Instantiate(new Vector3(1, 0, 0), Turn.Yaw(90)).Get<StreetLamp>()!;
        // Changed before copying, to show that a copy takes the present values of the object and
        // not those of its template.
        lamp.Watts[0] = 25;
        lamp.Listeners += () => { };
        var copy = Template.Copy(lamp.SceneObject, keepWorld: true).Get<StreetLamp>()!;

        Assert.Equal("lamp/arm/bulb", lamp.Bulb!.SceneObject.Path);
        // The reference led to a bulb inside the copied object, so in the copy it must lead to the
        // bulb of the copy. An empty place in the array stays empty.
        Assert.NotSame(lamp.Bulb, copy.Bulb);
        Assert.Equal([copy.Bulb, null], copy.Spares);
        Assert.True(copy.Bulb!.Transform.IsWithin(copy.Transform));
        Assert.Equal([25, 60], copy.Watts);
        Assert.NotSame(lamp.Watts, copy.Watts);
        Assert.Null(copy.Listeners);
        Assert.True(Vector3.Distance(new Vector3(1, 2, 0), copy.Bulb.Transform.Position) < 1e-5f);
        // The turns of 90 degrees of lamp and bulb add up to 180, so the bulb looks along -Z. The
        // arm lies on the axis of the turn, which is why the position is just (1, 2, 0).
        Assert.True(Vector3.Distance(-Vector3.UnitZ, copy.Bulb.Transform.Forward) < 1e-5f);
    }

    [Fact]
    public void A_damaged_model_is_found_and_hides_no_other_mistake()
    {
        using var run = GameRun.OfEmptyScene().ExpectErrors(2);
        var models = Directory.CreateDirectory(Path.Combine(Profile.Folder, "models")).FullName;
        var whole = Path.Combine(models, "whole.model");
        new ModelFile([], null, []).Save(whole);
        // Leaving out only the last byte gives a file that begins correctly and is still damaged.
        File.WriteAllBytes(Path.Combine(models, "cut short.model"), File.ReadAllBytes(whole)[..^1]);
        File.WriteAllText(Path.Combine(models, "nonsense.model"), "nonsense");
        Assets.Load(Profile.Folder);

        // The model of the statue cannot be read, so nothing can be said about its parts. No
        // problem is reported here; the damage itself is found by FindDamaged.
        Assert.Null(new PartsOfAttribute(nameof(Statue.Model)).FindProblem(new Statue(), new[] { "head" }));
        Assert.Equal(["cut short", "nonsense"], Models.FindDamaged().Select(Path.GetFileNameWithoutExtension).Order());
    }

    [Fact]
    public void Entries_that_find_no_room_on_the_disk_leave_the_last_whole_ones()
    {
        using var run = GameRun.OfEmptyScene();
        File.WriteAllText(Path.Combine(Profile.Folder, "lamp.yaml"), "lamp: {is: Template}");
        var (pack, files) = (Path.Combine(Profile.Folder, ContentPack.FileName), ContentEntries.ReadFiles(Profile.Folder, []).ToArray());
        ContentPack.Write(pack, files);
        // Write goes through a file with .new at its end. The link leads it to the Linux device
        // that answers each write with "no space left", so the failure comes before the pack is
        // touched.
        File.CreateSymbolicLink(pack + ".new", "/dev/full");
        Assert.True(SafeFile.IsFailure(Record.Exception(() => ContentPack.Write(pack, [.. files, .. files]))!));
        // The failed attempt had each entry twice, so a single entry proves that the pack of the
        // first Write is still there.
        Assert.Single(ContentPack.Read(pack));
    }

    public sealed class Plant : DataAsset
    {
        /// <summary>
        /// Marks the value that entries do not inherit and that no two plants may share.
        /// </summary>
        [Identity]
        public string Guid = "";

        public float Height;
        public Plant? Neighbour;
        public ObjectReference[] Friends = [];

        [Acyclic]
        public Plant[] Parents = [];

        public Dictionary<string, Rgba> Colours = [];

        /// <summary>
        /// Content lists plants by name here; reading replaces each name with the Guid of that
        /// plant.
        /// </summary>
        [IdOf(typeof(Plant))]
        public string[] SeenWith = [];
    }

    public sealed class StreetLamp : Component
    {
        public Bulb? Bulb;
        public Bulb?[] Spares = [];
        public int[] Watts = [];

        [Authored]
        private string _maker = "Sundry";

        /// <summary>
        /// Set at run time only; a copy starts without the listeners of the object it was made
        /// from.
        /// </summary>
        public Action? Listeners { get; set; }

        public string Maker => _maker;
    }

    public sealed class Bulb : Component;

    private sealed class Statue
    {
        public string Model = "cut short";
    }
}
