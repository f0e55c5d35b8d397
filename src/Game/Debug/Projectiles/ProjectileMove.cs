namespace Bramblemane.Game;

/// <summary>Flies straight ahead, with one effect where it starts and another where it hits.</summary>
public sealed class ProjectileMove : Component, ICollisionListener
{
    public float Speed;

    /// <summary>In shots a second.</summary>
    public float FireRate = 4;

    public Template? MuzzleTemplate;

    public Template? HitTemplate;

    [Sibling]
    private LooseBody _body = null!;

    public void OnCollisionEnter(Collision collision)
    {
        if (SceneObject.IsDoomed)
        {
            return;
        }

        Show(HitTemplate, collision.Point, Turn.Look(collision.Normal) * Turn.FromDegrees(new(90, 0, 0)));
        SceneObject.Destroy();
    }

    protected override void OnStart()
    {
        Show(MuzzleTemplate, Transform.Position, Transform.Rotation);
        if (Speed == 0)
        {
            EngineLog.Information("No Speed", this);
        }
    }

    /// <summary>Only a body that the physics moves is told of collisions.</summary>
    protected override void OnFixedStep() => _body.Velocity = Transform.Forward * Speed;

    private static void Show(Template? template, Vector3 position, Quaternion rotation)
    {
        if (template?.Instantiate(position, rotation) is { } effect)
        {
            effect.RequireInChildren<ParticleSystem>().Ended += _ => effect.Destroy();
        }
    }
}
