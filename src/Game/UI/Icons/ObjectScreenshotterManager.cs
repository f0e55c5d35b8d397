using System.Diagnostics;

namespace Bramblemane.Game;

/// <summary>
/// Draws icons of things from their models, each only once in a scene. Screens ask for them and are answered when there
/// is time: a step that draws any never takes much longer than its share.
/// </summary>
public sealed class ObjectScreenshotterManager : Component
{
    public const int DefaultTextureWidth = 256;
    public const int DefaultTextureHeight = 256;

    /// <summary>Room around a thing that fills its picture.</summary>
    private const float Margin = 1.06f;

    /// <summary>Together with removing the subject afterwards, 6 ms of a step.</summary>
    private static readonly TimeSpan MaxAsyncTime = TimeSpan.FromMilliseconds(3);

    private readonly Dictionary<LookupKey, Sprite> _lookup = [];
    private readonly Dictionary<object, BaseScreenshotterAsset> _cache = [];
    private readonly List<QueueEntry> _queue = [];
    private readonly List<Texture> _photographs = [];
    private TimeSpan _timeLeft;
    private long _lastStep = -1;

    [Required]
    public Template TemplateCamera = null!;

    /// <summary>How many requests wait.</summary>
    public int QueueLength => _queue.Count;

    public int PicturesTaken => _lookup.Count;

    public Sprite? GetSprite(AssetDBEntryAsset item) => GetSpriteWithSize(item, DefaultTextureWidth, DefaultTextureHeight);

    /// <summary>The item's drawn picture serves where nothing describes how to take one.</summary>
    public Sprite? GetSpriteWithSize(AssetDBEntryAsset item, int width, int height) =>
        item.PictureDescription is { } descriptor ? GetSpriteWithSize(descriptor, width, height) : item.SpriteUI;

    public Sprite? GetSprite(BaseScreenshotterAsset descriptor) => GetSpriteWithSize(descriptor, DefaultTextureWidth, DefaultTextureHeight);

    /// <summary>Takes the picture now, however long it takes.</summary>
    public Sprite? GetSpriteWithSize(BaseScreenshotterAsset descriptor, int width, int height)
    {
        var key = new LookupKey(descriptor.Subject, width, height);
        if (_lookup.TryGetValue(key, out var known))
        {
            return known;
        }

        if (CreateTemplate(descriptor) is not { } subject)
        {
            Log.OE(descriptor, "Invalid Template");
            return null;
        }

        var sprite = TakePicture(descriptor, subject, width, height);

        // Destroyed objects live until the step ends, and this one would stand in the middle of the world.
        subject.ActiveSelf = false;
        subject.Destroy();
        _lookup.Add(key, sprite);
        return sprite;
    }

    public void GetAsyncSprite(AssetDBEntryAsset item, Action<Sprite?> onComplete) =>
        GetAsyncSpriteWithSize(item, DefaultTextureWidth, DefaultTextureHeight, onComplete);

    /// <summary>Answers within this call when the picture is there, or when there is still time in this step.</summary>
    public void GetAsyncSpriteWithSize(AssetDBEntryAsset item, int width, int height, Action<Sprite?> onComplete)
    {
        if (item.PictureDescription is { } descriptor)
        {
            GetAsyncSpriteWithSize(descriptor, width, height, onComplete);
        }
        else
        {
            onComplete(item.SpriteUI);
        }
    }

    public void GetAsyncSprite(BaseScreenshotterAsset descriptor, Action<Sprite?> onComplete) =>
        GetAsyncSpriteWithSize(descriptor, DefaultTextureWidth, DefaultTextureHeight, onComplete);

    public void GetAsyncSpriteWithSize(BaseScreenshotterAsset descriptor, int width, int height, Action<Sprite?> onComplete)
    {
        var key = new LookupKey(descriptor.Subject, width, height);
        if (_lookup.TryGetValue(key, out var known))
        {
            onComplete(known);
            return;
        }

        var waiting = _queue.Find(entry => entry.Key == key);
        if (waiting is null)
        {
            _queue.Add(waiting = new QueueEntry(key, descriptor));
        }

        waiting.OnComplete += onComplete;
        RunQueue();
    }

    /// <summary>Takes a request back, so that what is seen need not wait for what no longer is.</summary>
    public void Withdraw(Action<Sprite?> onComplete)
    {
        _queue.ForEach(entry => entry.OnComplete -= onComplete);
        _queue.RemoveAll(entry => entry.OnComplete is null);
    }

    /// <summary>The description that stands for this horse for the whole scene.</summary>
    public HorseScreenshotterAsset GetCreateCachedBy(HorseScreenshotterAsset descriptor, HorseEntry horseEntry) =>
        GetCreateCachedBy(horseEntry, () => HorseScreenshotterAsset.NewEntry(descriptor, horseEntry));

    public HorseScreenshotterAsset GetCreateCachedBy(HorseScreenshotterAsset descriptor, HorseBreed horseBreed) =>
        GetCreateCachedBy(horseBreed, () => HorseScreenshotterAsset.NewEntry(descriptor, horseBreed));

    public HorseScreenshotterAsset GetCreateCachedBy(HorseScreenshotterAsset descriptor, HorseDataInstance example) =>
        GetCreateCachedBy(example, () => HorseScreenshotterAsset.NewEntry(descriptor, example));

    public CompanionScreenshotterAsset GetCreateCachedBy(CompanionScreenshotterAsset descriptor, CompanionBreed companionBreed) =>
        GetCreateCachedBy(companionBreed, () => CompanionScreenshotterAsset.NewEntry(descriptor, companionBreed));

    protected override void OnStep() => RunQueue();

    protected override void OnDestroy() => _photographs.ForEach(photograph => photograph.Dispose());

    /// <summary>At least one picture is taken in every step, and others while there is time.</summary>
    private void RunQueue()
    {
        if (_lastStep != Clock.Step)
        {
            _lastStep = Clock.Step;
            _timeLeft = MaxAsyncTime;
        }

        while (_queue.Count > 0 && _timeLeft > TimeSpan.Zero)
        {
            var start = Stopwatch.GetTimestamp();
            var entry = _queue[0];
            _queue.RemoveAt(0);
            var sprite = GetSpriteWithSize(entry.Descriptor, entry.Key.Width, entry.Key.Height);
            _timeLeft -= Stopwatch.GetElapsedTime(start);
            entry.OnComplete?.Invoke(sprite);
        }
    }

    private static SceneObject? CreateTemplate(BaseScreenshotterAsset descriptor)
    {
        var subject = descriptor.GetTemplate();
        subject?.Transform.SetPose(descriptor.Position, Turn.FromDegrees(descriptor.Rotation));
        return subject;
    }

    private T GetCreateCachedBy<T>(object key, Func<T> make)
        where T : BaseScreenshotterAsset
    {
        if (!_cache.TryGetValue(key, out var cached))
        {
            _cache.Add(key, cached = make());
        }

        return (T)cached;
    }

    private Sprite TakePicture(BaseScreenshotterAsset descriptor, SceneObject subject, int width, int height)
    {
        var holder = TemplateCamera.Instantiate();
        var camera = holder.RequireInChildren<Camera>(inactiveToo: true);
        camera.Subject = subject.Transform;
        camera.Frame(subject, (float)width / height, Margin / descriptor.Zoom);
        if (descriptor.Size > 0)
        {
            camera.OrthographicSize = descriptor.Size;
        }

        if (descriptor.Position != Vector3.Zero)
        {
            camera.Transform.Position = camera.Transform.Forward * Vector3.Dot(camera.Transform.Position, camera.Transform.Forward);
        }

        _photographs.Add(camera.Photograph(width, height));
        Sprite picture = new TextureSprite(_photographs[^1]);
        holder.Destroy();
        return descriptor is { BackgroundSprite: null, ForegroundSprite: null }
            ? picture
            : new LayeredSprite([.. new[] { descriptor.BackgroundSprite, picture, descriptor.ForegroundSprite }.OfType<Sprite>()]);
    }

    private readonly record struct LookupKey(object Subject, int Width, int Height);

    private sealed class QueueEntry(LookupKey key, BaseScreenshotterAsset descriptor)
    {
        public LookupKey Key { get; } = key;

        public BaseScreenshotterAsset Descriptor { get; } = descriptor;

        public Action<Sprite?>? OnComplete { get; set; }
    }
}
