/*
 * Checks that a handler can claim a press for the one who raised it, and that emote numbers turn
 * into kinds of horse interaction or are refused. EventManager passes the payload to TakeOver, and
 * the test then reads the result from its own variable.
 */
namespace Bramblemane.Game.Tests;

public class EventPayloadTests
{
    [Fact]
    public void A_handler_takes_a_press_over_through_its_own_copy()
    {
        using var run = GameRun.OfEmptyScene();
        var pressed = SceneObject.Create("pressed");
        var raised = new Player.LongPressEvent(pressed, Vector3.One);
        EventManager<Player.LongPressEvent>.Subscribe(TakeOver);

        EventManager<Player.LongPressEvent>.Invoke(raised);
        Assert.True(raised.Used);
        // The flag is kept per type of event: making a FingerDownEvent leaves the claimed long
        // press as it was.
        Assert.False(new Player.FingerDownEvent(pressed).Used);
        Assert.True(raised.Used);

        // Making another payload of the same type clears Used for the older one too, so it has to
        // be read before the next press is made.
        _ = new Player.LongPressEvent(pressed);
        Assert.False(raised.Used);
        EventManager<Player.LongPressEvent>.Unsubscribe(TakeOver);
    }

    [Theory]
    [InlineData(0, Horse.InteractionEvent.EventType.Brush)]
    [InlineData(2, Horse.InteractionEvent.EventType.Pet)]
    [InlineData(5, Horse.InteractionEvent.EventType.Talk)]
    public void Emotes_with_a_horse_are_interactions(int emote, Horse.InteractionEvent.EventType expected) =>
        Assert.Equal(expected, Horse.InteractionEvent.GetEventTypeByInt(emote));

    [Theory]
    [InlineData(6)]
    [InlineData(-1)]
    public void Other_emotes_are_refused(int emote)
    {
        var refusal = Assert.Throws<ArgumentException>(() => Horse.InteractionEvent.GetEventTypeByInt(emote));
        Assert.Equal($"EmoteIndex: {emote}is not connected to any enum", refusal.Message);
    }

    private static void TakeOver(Player.LongPressEvent press) => press.Use();
}
