namespace Bramblemane.Game;

/// <summary>
/// Names a piece of art without holding it, so that what refers to it stays light. The art is asked for at every use,
/// and is built or read from its file only then.
/// </summary>
public abstract class WeakAssetReference : IReadsContent
{
    /// <summary>The entry's name; empty for no reference.</summary>
    public string Path = "";

    /// <summary>The kind of entry that content may name here.</summary>
    protected abstract Type Kind { get; }

    /// <summary>Null when nothing has that name; throws when only something of another kind has.</summary>
    public T? Get<T>()
        where T : DataAsset => Path.Length == 0 ? null : Assets.Find<T>(Path) ?? (T?)Assets.Find<DataAsset>(Path);

    public void ReadContent(ContentNode node, ContentReader reader)
    {
        if (node.Kind != ContentKind.Text)
        {
            reader.Problem(node, reader.Field, $"must be the name of a {Kind.Name}");
        }
        else if (Require(node, reader))
        {
            Path = node.Text;
        }
    }

    /// <summary>False, and a problem of the content, when there is no such thing.</summary>
    protected virtual bool Require(ContentNode node, ContentReader reader) => reader.TryRead(Kind, node, reader.Field, out _);
}

public sealed class WeakTemplate : WeakAssetReference
{
    public Template? Template => Get<Template>();

    protected override Type Kind => typeof(Template);
}

public sealed class WeakSprite : WeakAssetReference
{
    public Sprite? Sprite => Get<Sprite>();

    protected override Type Kind => typeof(Sprite);
}

/// <summary>Images are no entries: the name is a path below the content folder, without extension.</summary>
public sealed class WeakTexture2D : WeakAssetReference
{
    /// <summary>Read anew each time; the caller owns it and has to dispose of it.</summary>
    public Texture? Texture =>
        Path.Length > 0 && Assets.FindFile(Path) is { } file ? Texture.FromFile(file, hasMipmaps: true, repeats: true) : null;

    protected override Type Kind => typeof(Texture);

    protected override bool Require(ContentNode node, ContentReader reader)
    {
        var exists = Assets.FindFile(node.Text) is not null;
        if (!exists)
        {
            reader.Problem(node, reader.Field, $"there is no image \"{node.Text}\"");
        }

        return exists;
    }
}

public sealed class WeakFontAsset : WeakAssetReference
{
    public Font? FontAsset => Get<Font>();

    protected override Type Kind => typeof(Font);
}

public sealed class WeakAudioClip : WeakAssetReference
{
    public SoundRecording? AudioClip => Get<SoundRecording>();

    protected override Type Kind => typeof(SoundRecording);
}
