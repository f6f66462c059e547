using System.Text;
using Quorlane.Client.Native;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>A hint, as the game core describes it.</summary>
/// <param name="eMessageId">The text of the hint.</param>
/// <param name="nCount">How often the player gets the hint.</param>
/// <param name="nScenarioProgressS">The point in the story from which the hint can appear.</param>
/// <param name="bFilter">Whether the screen behind the hint is darkened.</param>
/// <param name="scriptSymbol">The lesson that is played instead of showing the text; empty if there is none.</param>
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
