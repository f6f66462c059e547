using System.Text;
using Quorlane.Client.Native;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>A hint as the game core has it.</summary>
/// <param name="eMessageId">What it says.</param>
/// <param name="nCount">How often somebody gets it.</param>
/// <param name="nScenarioProgressS">Where in the story it begins to matter.</param>
/// <param name="bFilter">The screen behind it grows dark.</param>
/// <param name="scriptSymbol">A scene that explains it in place of a notice; empty for none.</param>
public sealed record HintParameter(uint hashSymbol, uint triggerSymbol, int no, int menuDisplayNo, int eDungeonIndex, int nFloor, int eItemIndex, int eStatusIndex,
    int eMenuTitleId, int eMessageId, int nCount, int nScenarioProgressS, int nScenarioProgressE, bool bFilter, string scriptSymbol)
{
    const int RecordSize = 1024;

    public static HintParameter ReadFromNative(uint readHashSymbol)
    {
        var row = new DataExchangeByteMemoryStream();
        row.Open(RecordSize);
        Bind.HintDatabase_GetParameter(row.Buffer, row.BufferSize, readHashSymbol);
        return new(row.ReadU32(), row.ReadU32(), row.ReadS32(), row.ReadS32(), row.ReadS32(), row.ReadS32(), row.ReadS32(), row.ReadS32(), row.ReadS32(),
            row.ReadS32(), row.ReadS32(), row.ReadS32(), row.ReadS32(), row.ReadBool(), row.ReadString(Encoding.ASCII));
    }
}
