/*
 * Checks that tags form a tree in which a tag counts as itself and as each of its ancestors, never
 * as a child or sibling. The enum names spell out the levels with three underscores, and the
 * database translates between enum value and tag.
 */
namespace Bramblemane.Game.Tests;

public class TagTests
{
    [Theory]
    [InlineData(TagType.CLOTHES___HAT, TagType.CLOTHES___HAT, true)]
    [InlineData(TagType.CLOTHES___HAT, TagType.CLOTHES, true)]
    [InlineData(TagType.CLOTHES, TagType.CLOTHES___HAT, false)]
    [InlineData(TagType.CLOTHES___HAT, TagType.CLOTHES___SHOES, false)]
    [InlineData(TagType.HAIR___HAIRCOLOR___HAIRCOLORRED, TagType.HAIR, true)]
    [InlineData(TagType.HAIR___HAIRCOLOR___HAIRCOLORRED, TagType.HAIR___HAIRSTYLE, false)]
    public void A_tag_is_itself_and_everything_above_it(TagType tag, TagType other, bool expected)
    {
        using var run = GameRun.OfGame().Step(2);
        var tags = Core.Get<DatabaseManager>()!.Tags;

        Assert.Equal(expected, tags.GetTag(tag).Is(tags.GetTag(other)));
        // The way back must give the same enum value, so no two of the tried values may share a
        // tag.
        Assert.Equal(tag, tags.GetEnum(tags.GetTag(tag)));
    }

    [Fact]
    public void Paths_name_a_tag_from_its_root_down()
    {
        using var run = GameRun.OfGame();

        Assert.Equal("Clothes/Hat", Assets.Get<Tag>("Hat").FullPath);
        Assert.Equal("Clothes", Assets.Get<Tag>("Clothes").FullPath);
    }
}
