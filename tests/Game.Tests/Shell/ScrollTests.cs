namespace Bramblemane.Game.Tests;

public class ScrollTests
{
    [Theory]
    [InlineData(0, 1)]
    [InlineData(5, 0.5)]
    [InlineData(9, 0)]
    public void An_entry_comes_into_the_middle_as_far_as_the_list_goes(int entry, float expected)
    {
        using var run = GameRun.OfEmptyScene();
        var canvas = RectTransform.Create("canvas");
        canvas.SceneObject.Add<Canvas>();
        var view = RectTransform.Create("view", canvas);
        view.Size = new Vector2(100, 200);
        var content = RectTransform.Create("content", view);
        content.Size = new Vector2(100, 1100);
        var entries = Enumerable.Range(0, 11).Select(index =>
        {
            var made = RectTransform.Create($"entry {index}", content);
            made.Place(new Vector2(0, 1), Vector2.One, new Vector2(0, -100 * (index + 1)), new Vector2(0, -100 * index));
            return made;
        }).ToArray();
        var scroll = new ScrollView { Content = content };
        view.SceneObject.Add(scroll);
        run.Step();

        scroll.ScrollToObject(RectTransform.Create("picture", entries[entry]));

        Assert.Equal(expected, scroll.NormalizedPosition.Y, 0.06f);
    }
}
