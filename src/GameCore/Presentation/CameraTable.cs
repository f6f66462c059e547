using System.Globalization;

namespace Quorlane.GameCore;

/// <summary>The ways to look at the party, by the checksums of their names.</summary>
sealed class CameraTable
{
    readonly Dictionary<uint, float[]> views = [];

    public CameraTable()
    {
        using var reader = new StreamReader(typeof(CameraTable).Assembly.GetManifestResourceStream("tables/cameras")!);
        foreach (string line in reader.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Skip(1))
            if (line.Split('\t') is [var name, .. var cells] && name[0] != '#')
                views[Crc32.Of(name)] = [.. cells.SelectMany(cell => cell.Split(' ')).Select(number => float.Parse(number, CultureInfo.InvariantCulture))];
    }

    /// <summary>All numbers of a view, in the order of the table's columns.</summary>
    public void Write(uint name, byte[] buffer)
    {
        if (!views.TryGetValue(name, out var numbers)) return;
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(buffer);
        foreach (float number in numbers) stream.WriteFixedF32(number);
    }
}
