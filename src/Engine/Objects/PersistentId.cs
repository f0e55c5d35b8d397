namespace Bramblemane.Engine;

/// <summary>Gives an object an identity that stays the same whenever its scene is loaded; saves and other scenes know it by this.</summary>
[CreationOrder(-500)]
public sealed class PersistentId : Component
{
    private static readonly Dictionary<Guid, PersistentId> Awake = [];

    static PersistentId() => RunStatics.Register(Awake.Clear);

    /// <summary>Give it before the object wakes, or it is found by a slow search only.</summary>
    [Authored]
    public Guid Id { get; set; }

    /// <summary>The object with that identity if its scene is loaded, one that was never switched on included.</summary>
    internal static SceneObject? Find(Guid id) =>
        Awake.TryGetValue(id, out var known)
            ? known.SceneObject
            : SceneLoader.FindAll<PersistentId>(inactiveToo: true).FirstOrDefault(other => other.Id == id)?.SceneObject;

    protected internal override void OnWake() => Awake[Id] = this;

    protected internal override void OnDestroy()
    {
        if (Awake.GetValueOrDefault(Id) == this)
        {
            Awake.Remove(Id);
        }
    }
}

/// <summary>
/// Names an object of any scene by its <see cref="PersistentId"/>. The object is looked up on every use, because its
/// scene may be loaded and unloaded meanwhile.
/// </summary>
public readonly record struct ObjectReference(Guid Id) : IParsable<ObjectReference>
{
    public bool IsAssigned => Id != Guid.Empty;

    /// <summary>The object while its scene is loaded, else null.</summary>
    public SceneObject? Object => IsAssigned ? PersistentId.Find(Id) : null;

    public static ObjectReference Parse(string s, IFormatProvider? provider) => new(Guid.Parse(s, provider));

    public static bool TryParse(string? s, IFormatProvider? provider, out ObjectReference result)
    {
        var isRead = Guid.TryParse(s, provider, out var id);
        result = new ObjectReference(id);
        return isRead;
    }

    /// <summary>Also true while the object's scene is not loaded.</summary>
    public bool IsTo(SceneObject? sceneObject) => IsAssigned && sceneObject?.Get<PersistentId>()?.Id == Id;
}
