using System.Diagnostics.CodeAnalysis;

namespace Bramblemane.Game;

/// <summary>The identity of a piece of content. Saves and the backend know it by its text, so it must never change.</summary>
public sealed class ObjectGUID(Guid value) : IParsable<ObjectGUID>, IEquatable<ObjectGUID>
{
    public Guid AsGUID { get; } = value;

    /// <summary>36 characters, lower case; kept because ids are compared as texts all the time.</summary>
    public string AsString { get; } = value.ToString();

    public static implicit operator Guid(ObjectGUID id) => id.AsGUID;

    public static implicit operator string(ObjectGUID id) => id.AsString;

    /// <summary>Reads the stored 16 bytes; anything else is damaged and gives the empty identity.</summary>
    public static ObjectGUID FromBytes(ReadOnlySpan<byte> stored) => new(stored.Length == 16 ? new Guid(stored) : Guid.Empty);

    public static ObjectGUID Parse(string s, IFormatProvider? provider) => new(Guid.Parse(s, provider));

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, [MaybeNullWhen(false)] out ObjectGUID result)
    {
        result = Guid.TryParse(s, provider, out var value) ? new ObjectGUID(value) : null;
        return result is not null;
    }

    public bool Equals(ObjectGUID? other) => other?.AsGUID == AsGUID;

    public override bool Equals(object? obj) => Equals(obj as ObjectGUID);

    public override int GetHashCode() => AsGUID.GetHashCode();

    public override string ToString() => $"ObjectGUID[{AsString}]";
}

/// <summary>Whatever saves and the backend know by an <see cref="ObjectGUID"/>.</summary>
public interface IObjectGUID
{
    string Id { get; }
}

/// <summary>A data asset with an identity of its own.</summary>
public abstract class IdentifiedAsset : DataAsset, IObjectGUID
{
    [Required, Identity]
    public ObjectGUID? Guid;

    /// <summary>Empty for assets made at run time.</summary>
    public string Id => Guid?.AsString ?? "";
}
