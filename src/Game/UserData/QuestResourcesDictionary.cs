namespace Bramblemane.Game;

/// <summary>How many of which items somebody asks for, by item id.</summary>
public sealed class QuestResourcesDictionary : SerializableDictionary<string, int>;
