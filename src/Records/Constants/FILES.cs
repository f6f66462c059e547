namespace Quorlane.Records;

/// <summary>Files that the client reads from the game core as a whole.</summary>
public static class FILES
{
    /// <summary>Which sound bank has which sounds.</summary>
    public const ulong SOUND__DIC_AULO_BIN = 0x0B19C004418A9E12;

    /// <summary>Every scene that scripts play, with its script.</summary>
    public const ulong SCRIPT__SCENARIO_SCRIPT_ENTRY_LIST_BYTES = 0x0F7CAA80DEC60927;

    /// <summary>Which scene comes when.</summary>
    public const ulong SCRIPT__DRAMA_BYTES = 0x0FF3AE17AF923212;

    /// <summary>Who speaks in scenes.</summary>
    public const ulong SCRIPT__ACTOR_BYTES = 0x26C1214B64507812;

    /// <summary>Where scenes take place.</summary>
    public const ulong SCRIPT__BG_BYTES = 0x05723DFF9B707E0F;

    /// <summary>Scripts that play no scene of their own, by their names: tasks, what all scenes share, and what cut-scenes call.</summary>
    public static IReadOnlyDictionary<string, ulong> CommonScripts { get; } = new Dictionary<string, ulong>
    {
        ["system"] = 0x2CFA62AE0ED39911, ["inc_all"] = 0x14C3F5E12CD5D412, ["effect_function"] = 0x025BF13E83C74A1A,
    };
}
