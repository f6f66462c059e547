namespace Quorlane.Client.Features.Missions;

/// <summary>A bingo card: nine missions in a square, with rewards for its complete lines.</summary>
public sealed class BingoCardState
{
    // The states of a line; 0 if it is not complete.
    /// <summary>The line is complete, but the player has not received a reward for it.</summary>
    const byte Complete = 1;
    /// <summary>The player has received the reward for this line, and no other line of this card has been rewarded since.</summary>
    const byte RewardedLast = 3;
    /// <summary>The player has received the reward for this line, but other lines of this card have been rewarded since.</summary>
    const byte RewardedEarlier = 7;

    readonly KorvoMissionBingoState card;

    BingoCardState(KorvoMissionBingoState card, Dictionary<uint, KorvoMissionStateParameter> missions)
    {
        this.card = card;
        Squares = [.. card.boardXid.Where(missions.ContainsKey).Select(id => missions[id])];
        LineRewards = [.. card.lineXid.Where(missions.ContainsKey).Select(id => missions[id])];
    }

    /// <summary>Returns the player's current bingo cards.</summary>
    public static List<BingoCardState> ReadAll()
    {
        var cards = GameData.Instance.ReadMissionBingoStates();
        var missions = GameData.Instance.ReadBingoMissionStates();
        return cards.ConvertAll(card => new BingoCardState(card, missions));
    }

    public uint Group => card.groupIndex;
    public IReadOnlyList<KorvoMissionStateParameter> Squares { get; }
    public IReadOnlyList<KorvoMissionStateParameter> LineRewards { get; }

    public int LinesRewarded => card.hitLineState.Count(state => state > Complete);
    public bool IsRewarded(int line) => card.hitLineState[line] > Complete;

    /// <summary>Whether the player has received all rewards of this card.</summary>
    public bool IsFinished => Squares.Concat(LineRewards).All(MissionList.IsReceived);

    public IEnumerable<KorvoMissionStateParameter> DueSquares => Squares.Where(MissionList.IsDue);
    public IEnumerable<KorvoMissionStateParameter> DueLineRewards => LineRewards.Where(MissionList.IsDue);
    public IEnumerable<KorvoMissionStateParameter> DueRewards => DueSquares.Concat(DueLineRewards);

    /// <summary>Marks complete lines as rewarded, and saves that in the game core.</summary>
    /// <param name="count">The number of lines to mark.</param>
    /// <returns>The indexes of the lines that were marked.</returns>
    public List<int> MarkRewarded(int count)
    {
        var completeLines = Enumerable.Range(0, card.hitLineState.Length).Where(line => card.hitLineState[line] == Complete);
        List<int> newLines = [.. completeLines.Take(count)];
        if (newLines.Count == 0) return newLines;
        for (int line = 0; line < card.hitLineState.Length; line++)
            if (IsRewarded(line)) card.hitLineState[line] = RewardedEarlier;
        foreach (int line in newLines) card.hitLineState[line] = RewardedLast;
        GameData.Instance.WriteMarkMissionBingoState(card);
        return newLines;
    }
}
