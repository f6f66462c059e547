using System.Text;

namespace Quorlane.GameCore.Stories;

/// <summary>Writes tables as the client's byte stream reads them.</summary>
static class Rows
{
    /// <summary>All rows, behind their number.</summary>
    public static byte[] Write<T>(IReadOnlyCollection<T> rows, Action<BinaryWriter, T> write)
    {
        var bytes = new MemoryStream();
        using var file = new BinaryWriter(bytes);
        file.Write(rows.Count);
        foreach (var row in rows) write(file, row);
        return bytes.ToArray();
    }

    /// <summary>A text stands behind the room that it takes and the length that it has.</summary>
    public static void WriteText(this BinaryWriter file, string text)
    {
        byte[] letters = Encoding.UTF8.GetBytes(text);
        file.Write(letters.Length);
        file.Write(letters.Length);
        file.Write(letters);
    }
}
