namespace Quorlane.GameCore.Stories;

/// <summary>
/// What the game explains when it first matters, as a row of "hints" tells: to whom a trigger of the client leads, how often, and in which chapters.
/// Its words are the text "HINT_" and its code.
/// </summary>
/// <param name="Times">How often somebody gets it.</param>
/// <param name="From">The first chapter, by its label.</param>
/// <param name="Until">The last one.</param>
/// <param name="Clear">The screen behind it stays as bright as it is.</param>
/// <param name="Script">A scene that explains it in place of a notice.</param>
/// <param name="After">A dungeon through which the player must have come.</param>
/// <param name="Unless">Another one that says the same. Who has had it needs no more.</param>
/// <param name="Deed">What it teaches, as <see cref="Runs.Practice"/> calls it. Who has done that knows it.</param>
sealed record Hint(string Code, string Trigger, int Times = 1, string From = "", string Until = "", bool Clear = false,
    string Script = "", string After = "", string Unless = "", string Deed = "")
{
    static readonly Dictionary<uint, Hint> all = TableReader.Read<Hint>("hints").ToDictionary(hint => hint.Symbol);

    /// <summary>In the order in which they are given.</summary>
    public static IReadOnlyCollection<Hint> All => all.Values;
    public static Hint? Find(uint symbol) => all.GetValueOrDefault(symbol);

    public uint Symbol { get; } = Crc32.Of(Code);
    public uint TriggerSymbol { get; } = Crc32.Of(Trigger);

    /// <summary>It says something to a player who is as far as this one.</summary>
    public bool Suits(Player player) => Story.PlaceOf(player.Progress) is var place && place >= First && place <= Last
        && (After == "" || player.Progress.Dungeons.GetValueOrDefault(After)?.Clears > 0);

    /// <summary>And the player has not had it often enough.</summary>
    public bool IsDue(Player player) => player.Hints.Count(Symbol) < Times && Suits(player) && (Unless == "" || player.Hints.Count(Crc32.Of(Unless)) == 0);

    int First => From == "" ? 0 : Story.Find(From);
    int Last => Until == "" ? int.MaxValue : Story.Find(Until);

    /// <summary>Writes it as the client reads it.</summary>
    public void Write(BinaryWriter to)
    {
        to.Write(Symbol);
        to.Write(TriggerSymbol);
        // Where it is listed, and to which dungeon, floor, thing and status it belongs: none of these.
        for (int i = 0; i < 7; i++) to.Write(0);
        to.Write(SymbolHash.Of("HINT_" + Code));
        to.Write(Times);
        to.Write(First);
        to.Write(Last);
        to.Write(!Clear);
        to.WriteText(Script);
    }
}
