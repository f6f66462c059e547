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
        int word = GameData.Send(MsgV8.ReadDungeonResultCode, 110);
        return new((DungeonResultCode)(word & ResultBits), word >> DetailShift & ResultBits);
    }
}
