namespace Bramblemane.Game;

/// <summary>Fills a place with a few strangers, who go to and fro between the points below its first child.</summary>
public sealed class GhostsSpawner : Component, IChecksContent
{
    [Authored]
    [Required]
    private Template _templateGhost = null!;

    /// <summary>What is drawn from it is rounded down.</summary>
    [Authored]
    private BetweenValues _spawnNr;

    /// <summary>The first child and all below it.</summary>
    private Transform[] Points => Transform.Children.Count == 0
        ? []
        : [.. Transform.Children[0].SceneObject.Descend(inactiveToo: false).Select(point => point.Transform)];

    void IChecksContent.CheckContent(Action<string, string> report)
    {
        if (Transform.Children is not [{ Children.Count: > 0 }, ..])
        {
            report("spawnNr", "there are no points below the first child to appear at");
        }
    }

    protected override void OnStart()
    {
        var points = Points;
        for (var left = points.Length > 1 ? (int)_spawnNr.Random : 0; left > 0; left--)
        {
            var point = points[Chance.Source.Next(1, points.Length)];
            var ghost = _templateGhost.Instantiate(point.Position, Turn.Yaw(Chance.Source.NextSingle() * 360), Transform);
            ghost.Get<AIGhost>()?.POIs = points;
        }
    }
}
