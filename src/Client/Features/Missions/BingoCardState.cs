namespace Quorlane.Client.Features.Missions;

/// <summary>A bingo card with its missions: nine squares, and the rewards for the first line, the second and so on, whichever lines they are.</summary>
public sealed class BingoCardState
{
    /// <summary>What a line has been through. The last marks those that the player has seen before.</summary>
    const byte Complete = 1, Rewarded = 3, Seen = 7;

    readonly KorvoMissionBingoState card;

    BingoCardState(KorvoMissionBingoState card, Dictionary<uint, KorvoMissionStateParameter> missions)
    {
        this.card = card;
        Squares = [.. card.boardXid.Where(missions.ContainsKey).Select(id => missions[id])];
        Steps = [.. card.lineXid.Where(missions.ContainsKey).Select(id => missions[id])];
    }

    /// <summary>Those that the player has now.</summary>
    public static List<BingoCardState> ReadAll()
    {
        var cards = GameData.Instance.ReadMissionBingoStates();
        var missions = GameData.Instance.ReadBingoMissionStates();
        return cards.ConvertAll(card => new BingoCardState(card, missions));
    }

    public uint Group => card.groupIndex;
    public IReadOnlyList<KorvoMissionStateParameter> Squares { get; }
    public IReadOnlyList<KorvoMissionStateParameter> Steps { get; }

    public int LinesRewarded => card.hitLineState.Count(state => state > Complete);
    public bool IsRewarded(int line) => card.hitLineState[line] > Complete;

    /// <summary>There is nothing more to have from it.</summary>
    public bool IsFinished => Squares.Concat(Steps).All(MissionList.IsReceived);

    public IEnumerable<KorvoMissionStateParameter> DueSquares => Squares.Where(MissionList.IsDue);
    public IEnumerable<KorvoMissionStateParameter> DueSteps => Steps.Where(MissionList.IsDue);

    /// <summary>As many complete lines have brought their reward.</summary>
    /// <returns>These lines.</returns>
    public List<int> MarkRewarded(int count)
    {
        List<int> fresh = [.. card.hitLineState.Index().Where(line => line.Item == Complete).Select(line => line.Index).Take(count)];
        if (fresh.Count == 0) return fresh;
        for (int line = 0; line < card.hitLineState.Length; line++)
            if (IsRewarded(line)) card.hitLineState[line] = Seen;
        foreach (int line in fresh) card.hitLineState[line] = Rewarded;
        GameData.Instance.WriteMarkMissionBingoState(card);
        return fresh;
    }
}
