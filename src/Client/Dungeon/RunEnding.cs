using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.Dungeon;

/// <summary>How a run has ended. The game core sends all of this in one number.</summary>
/// <param name="IsPunished">Whether the party may have to go to hospital.</param>
/// <param name="Detail">What was wrong, if the run could not be read.</param>
public readonly record struct RunEnding(DungeonResultCode Result, bool IsPunished, int Detail)
{
    const int ResultBits = 0x7FFF, PenaltyBit = 1 << 15, DetailShift = 16;

    public bool IsError => Result is DungeonResultCode.None or DungeonResultCode.FileError;

    public bool IsDefeat => Result is DungeonResultCode.Dead or DungeonResultCode.Fail or DungeonResultCode.Giveup;

    public static RunEnding Read()
    {
        int word = GameData.ReadDungeonResultCode();
        var result = (DungeonResultCode)(word & ResultBits);
        bool isPunished = (word & PenaltyBit) != 0;
        int detail = (word >> DetailShift) & ResultBits;
        return new(result, isPunished, detail);
    }
}
