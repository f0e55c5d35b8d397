using System.Text;

namespace Bramblemane.Game;

/// <summary>The encoded fields of one save, kept from save to save so that only what changed is encoded again.</summary>
public sealed class FileBuffer
{
    private readonly List<byte[]> _fields = [];

    public FileBuffer(string firstKey) => Add(firstKey);

    public byte[] Output => SaveText.Join(_fields);

    public void Add(string key)
    {
        _fields.Add(SaveText.Encode(Encoding.UTF8.GetBytes(key)));
        _fields.Add([]);
    }

    public void Update(int index, ReadOnlySpan<byte> value) => _fields[(index * 2) + 1] = SaveText.Encode(value);
}
