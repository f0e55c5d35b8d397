namespace Bramblemane.Game;

/// <summary>The encoded fields of one save, kept from save to save so that only what changed is encoded again.</summary>
public sealed class FileBuffer
{
    private readonly List<string> _fields = [];

    public FileBuffer(string firstKey) => Add(firstKey);

    public string Output => SaveText.Join(_fields);

    public void Add(string key)
    {
        _fields.Add(SaveText.Encode(key));
        _fields.Add("");
    }

    public void Update(int index, string value) => _fields[(index * 2) + 1] = SaveText.Encode(value);
}
