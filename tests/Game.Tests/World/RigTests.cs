/*
 * Builds a figure from text and checks that its attachments entry hands the children of one bone
 * to another.
 */
namespace Bramblemane.Game.Tests;

public class RigTests
{
    [Fact]
    public void Attachments_move_onto_their_bone_and_stay_where_they_stand()
    {
        using var run = GameRun.OfGame();
        Assets.Use(AssetIndex.Parse(("rig.yaml", """
            figure:
              is: Template
              RigAttachments: {attachments: [{from: shelf, to: hand}]}
              children: {hand: {at: [0, 1, 0]}, shelf: {children: {cup: {at: [2, 0, 0]}, spoon: {}}}}
            """)));

        var hand = Assets.Get<Template>("figure").Instantiate().Transform.Find("hand")!;

        // Position is the place in the world. The hand is 1 up, so a kept local place would give
        // the cup (2, 1, 0).
        Assert.Equal([("cup", new Vector3(2, 0, 0)), ("spoon", Vector3.Zero)], hand.Children.Select(held => (held.SceneObject.Name, held.Position)));
    }
}
