namespace Bramblemane.Engine;

/// <summary>One mistake in content, told so that its author finds the place at once.</summary>
public sealed record ContentProblem(string File, int Line, string Entry, string Field, string Message)
{
    public override string ToString()
    {
        var place = Field.Length == 0 ? Entry : Entry.Length == 0 ? Field : $"{Entry}.{Field}";
        return $"{File}:{Line}: {(place.Length == 0 ? "" : place + ": ")}{Message}";
    }
}
