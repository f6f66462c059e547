using System.Globalization;
using Quorlane.GameCore.Data;

namespace Quorlane.GameCore;

/// <summary>The ways to look at the party, by the checksums of their names.</summary>
sealed class CameraTable
{
    readonly Dictionary<uint, float[]> views = [];

    public CameraTable()
    {
        foreach (var line in new Sheet("cameras").Lines)
            views[Crc32.Of(line.Code)] =
                [.. line.Cells.Skip(1).SelectMany(cell => cell.Split(' ')).Select(number => float.Parse(number, CultureInfo.InvariantCulture))];
    }

    /// <summary>All numbers of a view, in the order of the table's columns.</summary>
    public float[] Find(string name) => views[Crc32.Of(name)];

    public void Write(uint name, byte[] buffer)
    {
        if (!views.TryGetValue(name, out var numbers)) return;
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(buffer);
        foreach (float number in numbers) stream.WriteFixedF32(number);
    }
}
