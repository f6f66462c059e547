using System.Text;

namespace Quorlane.GameCore.Stories;

/// <summary>Writes tables in the binary format of the client.</summary>
static class Rows
{
    /// <summary>Returns a table as bytes: the number of rows, followed by all rows.</summary>
    public static byte[] Write<T>(IReadOnlyCollection<T> rows, Action<BinaryWriter, T> write)
    {
        var bytes = new MemoryStream();
        using var file = new BinaryWriter(bytes);
        file.Write(rows.Count);
        foreach (var row in rows) write(file, row);
        return bytes.ToArray();
    }

    /// <summary>Writes a text after its length in bytes. The client expects the length twice.</summary>
    public static void WriteText(this BinaryWriter file, string text)
    {
        byte[] letters = Encoding.UTF8.GetBytes(text);
        file.Write(letters.Length);
        file.Write(letters.Length);
        file.Write(letters);
    }
}
