using Quorlane.Client.Native;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.Dungeon;

/// <summary>How a run ended, as the game core says it in one number.</summary>
/// <param name="Detail">What was wrong, when the run could not be read.</param>
public readonly record struct RunEnding(DungeonResultCode Result, int Detail)
{
    const int ResultBits = 0x7FFF, DetailShift = 16;

    public bool IsError => Result is DungeonResultCode.None or DungeonResultCode.FileError;

    public static RunEnding Read()
    {
        int word = Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadDungeonResultCode, new(110));
        return new((DungeonResultCode)(word & ResultBits), word >> DetailShift & ResultBits);
    }
}
