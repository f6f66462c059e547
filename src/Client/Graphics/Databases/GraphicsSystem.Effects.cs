using System.Text;
using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

public sealed partial class GraphicsSystem
{
    /// <summary>An effect by its file. What else the game core tells of effects is still to be used.</summary>
    [Pending] public sealed record EffectDatabaseParameter(string stFileName);

    public EffectDatabaseParameter GetEffectDataFromNativeDatabase(uint symbol)
    {
        var record = new byte[RecordSize];
        Bind.EffectDatabase_GetParameter(record, record.Length, symbol);
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(record);
        return new(stream.ReadString(Encoding.ASCII));
    }
}
