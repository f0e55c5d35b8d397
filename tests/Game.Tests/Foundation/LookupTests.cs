/*
 * Checks the lookups that lead from a name, number, tag, enum value or identity to a piece of
 * content, and what each gives when nothing fits. Tests of single rules write a few lines of YAML
 * through SmallContent, which replaces the content in use, while the others read the game's own
 * entries through GameRun.OfGame. In both cases the run is opened first and disposed at the end of
 * the test.
 */
namespace Bramblemane.Game.Tests;

/// <summary>The small tables by which content finds other content.</summary>
public class LookupTests
{
    /// <summary>
    /// Bytes 0 to 15 come out as 03020100-0504-0706 because the first three groups are read with
    /// their lowest byte first, and the last eight bytes stay in order. One byte too few or too
    /// many gives the empty identity and no exception.
    /// </summary>
    [Theory]
    [InlineData(16, "03020100-0504-0706-0809-0a0b0c0d0e0f")]
    [InlineData(15, "00000000-0000-0000-0000-000000000000")]
    [InlineData(17, "00000000-0000-0000-0000-000000000000")]
    public void An_identity_is_sixteen_bytes_or_empty(int length, string text) =>
        Assert.Equal(text, ObjectGUID.FromBytes([.. Enumerable.Range(0, length).Select(number => (byte)number)]).AsString);

    [Fact]
    public void A_weak_reference_holds_nothing_but_a_name()
    {
        using var run = GameRun.OfEmptyScene();
        var reference = new WeakTemplate { Path = "hat" };

        SmallContent.Use("{hat: {is: Template}, other: {is: Tag}}");
        Assert.Same(Assets.Get<Template>("hat"), reference.Template);
        Assert.Null(new WeakTemplate().Template);

        // The same reference is asked again after the content has changed. It looks its path up at
        // each access, so a name now held by another kind throws, and a name that is gone gives
        // null.
        SmallContent.Use("hat: {is: Tag}");
        Assert.Throws<InvalidCastException>(() => reference.Template);

        SmallContent.Use("other: {is: Tag}");
        Assert.Null(reference.Template);
    }

    [Fact]
    public void Maps_answer_both_ways_and_give_nothing_for_what_they_do_not_know()
    {
        using var run = GameRun.OfEmptyScene();
        SmallContent.Use("""
            dot: {is: Panel}
            twin: {is: Panel}
            map: {is: RaritySpriteAssetMap, entries: {Rare: dot, Common: dot}}
            """);
        var (map, dot) = (Assets.Get<RaritySpriteAssetMap>("map"), Assets.Get<Sprite>("dot"));
        var moods = new MoodMap { Entries = { [Mood.Undefined] = "never", [Mood.Calm] = "ears up" } };

        // Two rarities share one sprite, so the way back is ambiguous: the entry written first,
        // Rare, wins. A sprite outside the map gives Undefined.
        Assert.Equal((dot, null), (map.GetByType(ItemRarityType.Common), map.GetByType(ItemRarityType.Uncommon)));
        Assert.Equal((ItemRarityType.Rare, ItemRarityType.Undefined), (map.GetByObject(dot), map.GetByObject(Assets.Get<Sprite>("twin"))));
        // Enum.GetValues sorts by unsigned value and would put -1 last, so Order brings Undefined
        // to the front. Its entry "never" is not handed out: Undefined gives null even when the
        // map has a row for it.
        Assert.Equal([null, "ears up", null], Enum.GetValues<Mood>().Order().Select(moods.GetByType));
        // The index is the place among the entries and not the enum's number: Calm is 0 but stands
        // second, hence 1. A key without an entry gives -1.
        Assert.Equal((1, -1), (moods.GetKeyIndex((int)Mood.Calm), moods.GetKeyIndex((int)Mood.Cross)));
    }

    [Fact]
    public void Offer_cards_are_found_by_their_number_which_no_two_may_share()
    {
        using var run = GameRun.OfGame();
        var cards = Assets.Get<IAPLayoutsAsset>("Kinds of offer card");
        Assert.Equal(("NarrowOfferCard", null), (cards.GetLayoutById(2)?.Name, cards.GetLayoutById(3)));

        // Number 1 is already taken by WideOfferCard, so adding OfferCard makes a clash. The
        // marker is added to break the other rule, that each layout carries an IAPOfferButton.
        Assets.Get<Template>("OfferCard").Pattern.Get<IAPOfferButton>()!.LayoutId = 1;
        cards.Layouts = [.. cards.Layouts, Assets.Get<Template>("OfferCard"), Assets.Get<Template>("Walk marker")];
        var problems = Assets.Index.CheckRules().Select(problem => problem.Message).ToArray();
        Assert.Contains(problems, problem => problem.Contains("has the number of WideOfferCard", StringComparison.Ordinal));
        Assert.Contains(problems, problem => problem.Contains("Walk marker has no IAPOfferButton", StringComparison.Ordinal));
    }

    [Fact]
    public void Tables_find_their_rows_by_number_or_id_and_drop_spare_lines_of_loot()
    {
        using var run = GameRun.OfEmptyScene();
        SmallContent.Use("""
            nobody: {is: StaticTreatThiefAsset, guid: 00000000-0000-0000-0000-000000000001}
            magpie: {is: StaticTreatThiefAsset, guid: 00000000-0000-0000-0000-000000000002}
            thieves: {is: TreatThiefDB, nothingObject: nobody, treatThieves: [magpie]}
            chances: {is: TweaktableAsset, groundLootSpawnsSpringFields: [{name: b}, {}, {name: a}], trapSpawnsSpringFields: [{}]}
            """);
        var thieves = Assets.Get<TreatThiefDB>("thieves");
        var chances = Assets.Get<TweaktableAsset>("chances");

        // Each character of "123" completes an identity. The first is found through nothingObject
        // and the second through the list, so the placeholder thief can be looked up like the
        // others; the third belongs to nobody.
        Assert.Equal(["nobody", "magpie", null], "123".Select(last => thieves.Get($"00000000-0000-0000-0000-00000000000{last}")?.Name));
        // The empty row between b and a is dropped and the written order kept, whereas the single
        // empty row of the traps stays.
        Assert.Equal(["b", "a"], chances.GroundLootSpawnsSpringFields.Select(row => row.Name));
        Assert.Single(chances.TrapSpawnsSpringFields);
    }

    [Fact]
    public void Kinds_of_item_serve_the_tags_below_them_while_tabs_and_colours_mean_the_very_tag()
    {
        using var run = GameRun.OfGame();
        var kinds = Assets.Get<IAPCategoryInfoAssetMap>("Kinds of item");
        var (tabs, colours) = (Assets.Get<ItemCategoryAsset>("Tabs of clothes"), Assets.Get<TagLocalizationKeyAssetMap>("Hair colours"));
        var (colour, red) = (Assets.Get<Tag>("HairColor"), Assets.Get<Tag>("HairColorRed"));

        // HairColorRed has no icon of its own here and gets "dye" from HairColor above it. The
        // tabs do not climb: they answer for HairColor and give null for the red below it.
        Assert.Equal(("dye", "comb"), (kinds.GetIcon(red)?.Name, kinds.GetIcon(Assets.Get<Tag>("HairStyle"))?.Name));
        Assert.Equal(("dye", null), (tabs.GetByTag(colour)?.Name, tabs.GetByTag(red)));
        Assert.Null(colours.GetKeyByTag(colour));
        Assert.All(Assets.AllOf<Tag>().Where(tag => tag.Parent == colour), tag => Assert.NotNull(colours.GetKeyByTag(tag)));
    }

    /// <summary>
    /// Undefined lies below zero, so the tests cover a key that is negative as well as one that is
    /// 0.
    /// </summary>
    private enum Mood
    {
        Undefined = -1,
        Calm,
        Cross,
    }

    private sealed class MoodMap : AssetMap<Mood, string>;
}
