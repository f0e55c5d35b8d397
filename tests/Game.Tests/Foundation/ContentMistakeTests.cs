/*
 * Adds one wrong entry to a small body of sound content and compares the lines that the check then
 * reports. Mistakes does the work for both tests: it puts the joined YAML to use in an empty scene
 * and returns the parse problems, followed by the rule problems, as text. Because the number of
 * lines is part of each expectation, a problem in the shared content would break the rows that
 * have nothing to do with it.
 */
namespace Bramblemane.Game.Tests;

/// <summary>What the content check tells designers about items, shops, people and quests.</summary>
public class ContentMistakeTests
{
    /// <summary>
    /// Differs from the guids in Sound, so the entry under test shares its id with no other.
    /// </summary>
    private const string Id = "guid: 00000000-0000-0000-0000-0000000000ff";

    /// <summary>
    /// The rows lean on what stands here and on what is missing. Apple has a price component and
    /// pebble has none; hats has a tab for Hat only, so apple, a Fruit, belongs to none; walker
    /// hides a NavigationAgent in a child; level holds a MenuLevel. The empty last line matters: it
    /// ends the text with a line break, so that appended content starts on a line of its own.
    /// </summary>
    private const string Sound = """
        texts: {is: LocalizationAsset, languageCode: en, texts: {APP_OK: OK}}
        Clothes: {is: Tag}
        Hat: {is: Tag, parent: Clothes}
        Fruit: {is: Tag}
        dot: {is: Panel}
        _item: {is: AssetDBEntryAsset, localizedName: APP_OK, localizedDescription: APP_OK, tags: [Fruit], category: Fruit}
        _quest: {is: Quest2Asset, type: SideQuest, title: APP_OK}
        apple: {extends: _item, guid: 00000000-0000-0000-0000-000000000001, components: [{is: AssetDBShoppingComponent}]}
        pebble: {extends: _item, guid: 00000000-0000-0000-0000-000000000002}
        count: {is: StorageParameterInt, storage: Session, guid: 00000000-0000-0000-0000-000000000003}
        nobody: {is: StaticTreatThiefAsset, guid: 00000000-0000-0000-0000-000000000004}
        hats: {is: ItemCategoryAsset, categories: [{tag: Hat, sprite: dot}]}
        walker: {is: Template, children: {legs: {NavigationAgent: }}}
        level: {is: SceneLayout, objects: {scope: {MenuLevel: }}}
        link: {is: SceneLinkAsset, sceneName: level}

        """;

    /// <summary>
    /// Each row gives the fields of an entry called "wrong" and the end of the single line it must
    /// cause; the start of that line is not compared. Some rows turn on order or on a gap. Hat has
    /// Clothes as its parent, so a Clothes entry that stands first would catch hats before the Hat
    /// entry is reached. The rarity map names Common, Uncommon and SuperRare, which leaves Rare
    /// without a sprite.
    /// </summary>
    [Theory]
    [InlineData($"extends: _item, {Id}, tags: [~]", "Invalid tag in Tags list")]
    [InlineData($"extends: _item, {Id}, category: ~", "Category is missing")]
    [InlineData($"extends: _item, {Id}, templateWorld: dot", "wrong.templateWorld: there is no Template named \"dot\"")]
    [InlineData($"extends: _item, {Id}, templateWorld: {{tag: Loot}}", "must be the name of a Template")]
    [InlineData($"extends: _quest, {Id}, type: Undefined", "Quest has invalid type.")]
    [InlineData($"extends: _quest, {Id}, type: 'MainQuest, SideQuest'", "Quest has invalid type.")]
    [InlineData($"extends: _quest, {Id}, tasks: [~]", "Null task in Quest.")]
    [InlineData($"is: Quest2CounterTaskAsset, {Id}, description: APP_OK, value: count", "Target Storage Parameter isn't set.")]
    [InlineData($"is: ActorProfile, {Id}, presentationTemplate: walker", "can not contain a NavMeshAgent > wrong")]
    [InlineData($"is: TaskContextualHorseProfile, {Id}", "must be a HorseScreenshotterAsset")]
    [InlineData($"is: StoreAsset, {Id}, categories: hats, localItems: [pebble]", "pebble has no price")]
    [InlineData($"is: StoreAsset, {Id}, categories: hats, localItems: [apple]", "apple belongs to no tab of hats")]
    [InlineData($"is: StoreAsset, {Id}, categories: hats, backendStoreId: gone", "the server has no store \"gone\"")]
    [InlineData($"is: SceneAsset, {Id}, analyticsName: twice, scenes: [link, link]", "cannot be added to another scene")]
    [InlineData("is: FlowGraph, start: {is: StarterNode, Run: add.Load}, add: {is: AdditiveSceneNode, Scene: link}", "cannot be added to another scene")]
    [InlineData("is: NPCFriendLevelAsset, levels: [{maxHarmonyLevel: 2, requiredResources: [{rarity: Rare}]}]", "no Rare item comes before level 2")]
    [InlineData("is: Template, AssetDBManager: {container: {}, nothingObject: pebble, missObject: pebble, softCurrencyObject: apple}", "would ever be a miss")]
    [InlineData("is: IAPCategoryInfoAssetMap, iconAssets: [{tag: Clothes}, {tag: Hat}]", "Hat must stand before Clothes, or it is never found")]
    [InlineData("is: RaritySpriteAssetMap, entries: {Common: dot, Uncommon: dot, SuperRare: dot}", "has nothing for Rare")]
    [InlineData("is: TextureMerger2Data, textureSize: {}, material: {}, layers: [{texture: gone, gradient: 000000 FFFFFF}]", "there is no image \"gone\"")]
    [InlineData("is: TreatThiefDB, nothingObject: nobody, treatThieves: [nobody]", "nobody needs a template with a StaticTreatThief")]
    [InlineData("is: TweaktableAsset, staticTreatThivesSpawnsSpringFields: [{asset: apple, weight: 50}]", "apple is no listed thief")]
    [InlineData("is: TweaktableAsset, treatThivesPreferences: [{asset: apple, weight: 1}]", "apple must weigh 50 or more")]
    public void One_mistake_gives_one_line(string fields, string told) =>
        Assert.EndsWith(told, Assert.Single(Mistakes($"wrong: {{{fields}}}")), StringComparison.Ordinal);

    /// <summary>
    /// The errand hands out plum as a reward, which is a mistake only while plum's release lies
    /// ahead: none for 2020, one for 2040. With three dollar signs, only triple braces are filled
    /// in, so the single braces of the YAML can stand as they are.
    /// </summary>
    [Theory]
    [InlineData("2020-01-01", 0)]
    [InlineData("2040-01-01", 1)]
    public void Nothing_hands_out_an_item_before_its_release(string release, int mistakes) => Assert.Equal(mistakes, Mistakes($$$"""
        plum: {extends: _item, guid: 00000000-0000-0000-0000-000000000005, releaseDate: {{{release}}}}
        errand: {extends: _quest, {{{Id}}}, rewards: {items: [{item: plum}]}}
        """).Length);

    private static string[] Mistakes(string content)
    {
        using var run = GameRun.OfEmptyScene();
        var index = SmallContent.Use(Sound + content);
        // SmallContent.Use has already parsed the content and put it to use, so the expected
        // errors are announced after it, from the problems it found.
        run.ExpectErrors(index.Problems.Count);
        // Spreading into an array runs the rule check while the run is still alive; a lazy
        // sequence would be read only after the run's disposal.
        return [.. index.Problems.Concat(index.CheckRules()).Select(problem => problem.ToString())];
    }
}
