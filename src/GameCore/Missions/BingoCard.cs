using Quorlane.GameCore.Data;
using static Quorlane.Records.MissionConst;
using Deed = Quorlane.Records.xd.MissionItem.Type;
using Group = Quorlane.Records.xd.MissionGroup.DataInfo;
using Mission = Quorlane.Records.xd.MissionItem.DataInfo;

namespace Quorlane.GameCore.Missions;

/// <summary>A bingo card: nine missions in a square. Each complete line earns the next of eight rewards, whichever line it is.</summary>
sealed class BingoCard(PlayerMissions saved, Group group)
{
    /// <summary>Bits of the state of a line. The client sets a third bit on a rewarded line when another line is rewarded after it.</summary>
    const byte Complete = 1, Rewarded = 2;

    /// <summary>The rows, columns and diagonals of the card. Each line lists the indexes of its three squares.</summary>
    static readonly int[][] lines = [[0, 1, 2], [3, 4, 5], [6, 7, 8], [0, 3, 6], [1, 4, 7], [2, 5, 8], [0, 4, 8], [2, 4, 6]];

    readonly Mission[] missions = [.. MasterTables.Shared.Rows<Mission>().Where(mission => mission.groupIndex == group.index)];

    public uint Index => group.index;

    static string CodeOf(Group group) => MasterTables.Shared.Of<Group>().CodeOf(group.index)!;

    /// <summary>Returns whether this card is open. Only the first unfinished card of a season is open.</summary>
    public static bool IsOpen(PlayerMissions kept, Group group)
    {
        var cardsOfSeason = MasterTables.Shared.Rows<Group>()
            .Where(other => other.getCategory() == GroupCategory.Bingo && other.GetSeasonIndex() == group.GetSeasonIndex());
        var firstUnfinished = cardsOfSeason.Where(card => !kept.BingoCardsDone.Contains(CodeOf(card))).MinBy(card => card.GetPageIndex());
        return firstUnfinished == group;
    }

    /// <summary>The nine missions that fill the squares of the card, row by row.</summary>
    Mission[] Squares => [.. missions.Where(mission => mission.GetBingoRow() > 0).OrderBy(mission => mission.GetBingoRow())];
    /// <summary>The missions that reward complete lines: the first one for one line, the second one for two lines, and so on.</summary>
    Mission[] LineRewards => [.. missions.Where(mission => (Deed)mission.type == Deed.Lines).OrderBy(mission => mission.parameterCount)];

    MissionState? StateOf(Mission mission) => saved.States.GetValueOrDefault(MissionBoard.CodeOf(mission));

    public int LinesComplete => CompleteLines().Count();

    IEnumerable<int> CompleteLines()
    {
        bool[] achieved = [.. Squares.Select(mission => StateOf(mission) is { AchievedAt: > 0 })];
        return Enumerable.Range(0, lines.Length).Where(line => Array.TrueForAll(lines[line], square => achieved.ElementAtOrDefault(square)));
    }

    /// <summary>Returns the card in the format of the client.</summary>
    public KorvoMissionBingoState Read()
    {
        var card = new KorvoMissionBingoState { groupIndex = group.index, pageIndex = (short)group.GetPageIndex() };
        foreach (var (i, square) in Squares.Take(card.boardXid.Length).Index())
        {
            card.boardXid[i] = square.index;
            card.hitBoardFlag[i] = (byte)(StateOf(square) is { AchievedAt: > 0 } ? 1 : 0);
        }
        foreach (var (i, reward) in LineRewards.Take(card.lineXid.Length).Index()) card.lineXid[i] = reward.index;
        FillLines(card);
        return card;
    }

    void FillLines(KorvoMissionBingoState card)
    {
        byte[] lastShownStates = saved.BingoLines.GetValueOrDefault(CodeOf(group)) ?? new byte[lines.Length];
        // Mark one complete line as rewarded for each reward that the player has taken.
        int linesToMark = LineRewards.Count(IsTaken);
        // Begin with the lines that the player has already seen marked as rewarded, so that these lines keep their marks.
        foreach (int line in CompleteLines().OrderByDescending(WasShownAsRewarded))
        {
            bool isRewarded = linesToMark > 0;
            // Keep all bits of the last shown state, because the client has added a bit of its own to some lines.
            byte rewardedState = (byte)(lastShownStates[line] | Rewarded | Complete);
            card.hitLineState[line] = isRewarded ? rewardedState : Complete;
            card.hitLineCount++;
            linesToMark--;
        }

        bool IsTaken(Mission reward) => StateOf(reward) is { IsClosed: true };
        bool WasShownAsRewarded(int line) => (lastShownStates[line] & Rewarded) != 0;
    }

    /// <summary>Saves the states of the lines as the player has seen them.</summary>
    public void SaveSeenLines(byte[] lineStates) => saved.BingoLines[CodeOf(group)] = lineStates;

    /// <summary>Opens the next card if the player has taken all rewards of this one.</summary>
    public void OpenNextIfDone()
    {
        if (!missions.All(mission => StateOf(mission) is { IsClosed: true })) return;
        saved.BingoCardsDone.Add(CodeOf(group));
        saved.BingoLines.Remove(CodeOf(group));
    }
}
