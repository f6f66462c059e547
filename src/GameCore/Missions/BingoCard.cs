using Quorlane.GameCore.Data;
using static Quorlane.Records.MissionConst;
using Deed = Quorlane.Records.xd.MissionItem.Type;
using Group = Quorlane.Records.xd.MissionGroup.DataInfo;
using Mission = Quorlane.Records.xd.MissionItem.DataInfo;

namespace Quorlane.GameCore.Missions;

/// <summary>
/// A bingo card: nine missions in a square, and eight more that reward complete lines. The first complete line brings the first of these rewards, the second
/// line the second, and so on, in any order of the lines.
/// </summary>
sealed class BingoCard(PlayerMissions kept, Group group)
{
    const byte Complete = 1, Rewarded = 2;

    /// <summary>The rows, columns and diagonals of the card. Each line lists the indexes of its three squares.</summary>
    static readonly int[][] lines = [[0, 1, 2], [3, 4, 5], [6, 7, 8], [0, 3, 6], [1, 4, 7], [2, 5, 8], [0, 4, 8], [2, 4, 6]];

    readonly Mission[] missions = [.. MasterTables.Shared.Rows<Mission>().Where(mission => mission.groupIndex == group.index)];

    public uint Index => group.index;

    static string CodeOf(Group group) => MasterTables.Shared.Of<Group>().CodeOf(group.index)!;

    /// <summary>Returns whether this card is open. The cards of one season open one after the other, so only the first unfinished card is open.</summary>
    public static bool IsOpen(PlayerMissions kept, Group group)
    {
        var season = MasterTables.Shared.Rows<Group>()
            .Where(other => other.getCategory() == GroupCategory.Bingo && other.GetSeasonIndex() == group.GetSeasonIndex());
        return season.Where(other => !kept.BingoCardsDone.Contains(CodeOf(other))).MinBy(other => other.GetPageIndex()) == group;
    }

    Mission[] Squares => [.. missions.Where(mission => mission.GetBingoRow() > 0).OrderBy(mission => mission.GetBingoRow())];
    Mission[] Steps => [.. missions.Where(mission => (Deed)mission.type == Deed.Lines).OrderBy(mission => mission.parameterCount)];

    MissionState? StateOf(Mission mission) => kept.States.GetValueOrDefault(MissionBoard.CodeOf(mission));

    public int LinesComplete => CompleteLines().Count();

    IEnumerable<int> CompleteLines()
    {
        bool[] achieved = [.. Squares.Select(mission => StateOf(mission) is { AchievedAt: > 0 })];
        return Enumerable.Range(0, lines.Length).Where(line => Array.TrueForAll(lines[line], square => achieved.ElementAtOrDefault(square)));
    }

    public KorvoMissionBingoState Read()
    {
        var told = new KorvoMissionBingoState { groupIndex = group.index, pageIndex = (short)group.GetPageIndex() };
        foreach (var (at, square) in Squares.Take(told.boardXid.Length).Index())
        {
            told.boardXid[at] = square.index;
            told.hitBoardFlag[at] = (byte)(StateOf(square) is { AchievedAt: > 0 } ? 1 : 0);
        }
        foreach (var (at, step) in Steps.Take(told.lineXid.Length).Index()) told.lineXid[at] = step.index;

        // The client marks lines as rewarded. There must be as many of them as rewards that the player has taken. Begin with the lines that the player has
        // already seen as rewarded.
        byte[] seen = kept.BingoLines.GetValueOrDefault(CodeOf(group)) ?? new byte[lines.Length];
        int taken = Steps.Count(step => StateOf(step) is { IsClosed: true });
        foreach (int line in CompleteLines().OrderByDescending(line => seen[line] > Complete))
        {
            told.hitLineState[line] = taken-- > 0 ? (byte)(seen[line] | Rewarded | Complete) : Complete;
            told.hitLineCount++;
        }
        return told;
    }

    public void Mark(byte[] lineStates) => kept.BingoLines[CodeOf(group)] = lineStates;

    /// <summary>Opens the next card if the player has taken all rewards of this one.</summary>
    public void Step()
    {
        if (!missions.All(mission => StateOf(mission) is { IsClosed: true })) return;
        kept.BingoCardsDone.Add(CodeOf(group));
        kept.BingoLines.Remove(CodeOf(group));
    }
}
