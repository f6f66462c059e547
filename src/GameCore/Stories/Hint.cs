namespace Quorlane.GameCore.Stories;

/// <summary>A hint, which explains something when it first matters. The key of its text is "HINT_" followed by the code.</summary>
/// <param name="Trigger">The moment that shows the hint. The client or a run reports it.</param>
/// <param name="Times">How often a player sees the hint.</param>
/// <param name="From">The label of the first chapter in which the hint can appear; empty for no limit.</param>
/// <param name="Until">The label of the last chapter in which the hint can appear; empty for no limit.</param>
/// <param name="Clear">Whether the screen behind the hint stays bright.</param>
/// <param name="Script">A scene that is played instead of showing the text; empty for none.</param>
/// <param name="After">The dungeon that the player must have cleared first; empty for none.</param>
/// <param name="Unless">Another hint that explains the same. A player who has seen that one does not get this hint.</param>
/// <param name="Deed">The deed that the hint teaches, see <see cref="Runs.Practice"/>. Players who have done it do not get the hint.</param>
sealed record Hint(string Code, string Trigger, int Times = 1, string From = "", string Until = "", bool Clear = false,
    string Script = "", string After = "", string Unless = "", string Deed = "")
{
    static readonly Dictionary<uint, Hint> all = TableReader.Read<Hint>("hints").ToDictionary(hint => hint.Symbol);

    /// <summary>All hints. If several are due at the same time, they are shown in this order.</summary>
    public static IReadOnlyCollection<Hint> All => all.Values;
    public static Hint? Find(uint symbol) => all.GetValueOrDefault(symbol);

    public uint Symbol { get; } = Crc32.Of(Code);
    public uint TriggerSymbol { get; } = Crc32.Of(Trigger);

    /// <summary>Returns whether the player is at a point of the story at which the hint can appear.</summary>
    public bool Suits(Player player)
    {
        int place = Story.PointReachedBy(player.Progress);
        if (place < FirstStoryPoint || place > LastStoryPoint) return false;
        return After == "" || player.Progress.Dungeons.GetValueOrDefault(After)?.Clears > 0;
    }

    /// <summary>Returns whether the player still needs the hint, and has come to the right place in the story.</summary>
    public bool IsDue(Player player)
    {
        if (player.Hints.Count(Symbol) >= Times || !Suits(player)) return false;
        bool wasExplainedElsewhere = Unless != "" && player.Hints.Count(Crc32.Of(Unless)) > 0;
        return !wasExplainedElsewhere;
    }

    int FirstStoryPoint => From == "" ? 0 : Story.PointOf(From);
    int LastStoryPoint => Until == "" ? int.MaxValue : Story.PointOf(Until);

    /// <summary>Writes the hint in the binary format of the client.</summary>
    public void Write(BinaryWriter file)
    {
        file.Write(Symbol);
        file.Write(TriggerSymbol);
        // The client expects seven more values here, such as a dungeon, a floor and an item. Hints do not use them.
        const int UnusedNumbers = 7;
        for (int i = 0; i < UnusedNumbers; i++) file.Write(0);
        uint textId = SymbolHash.Of("HINT_" + Code);
        file.Write(textId);
        int maxTimesShown = Times;
        file.Write(maxTimesShown);
        file.Write(FirstStoryPoint);
        file.Write(LastStoryPoint);
        bool darkensScreen = !Clear;
        file.Write(darkensScreen);
        // The client can play a scene instead of showing the text.
        file.WriteText(Script);
    }
}
