namespace Quorlane.Records;

/// <summary>The ids of files that the client reads from the game core.</summary>
public static class FILES
{
    /// <summary>The id of the file that lists the sounds in each sound bank.</summary>
    public const ulong SOUND__DIC_AULO_BIN = 0x0B19C004418A9E12;

    /// <summary>The id of the file that lists all scenes, with their scripts.</summary>
    public const ulong SCRIPT__SCENARIO_SCRIPT_ENTRY_LIST_BYTES = 0x0F7CAA80DEC60927;

    /// <summary>The id of the file that lists the events that start a scene.</summary>
    public const ulong SCRIPT__DRAMA_BYTES = 0x0FF3AE17AF923212;

    /// <summary>The id of the file that lists the characters who speak in scenes.</summary>
    public const ulong SCRIPT__ACTOR_BYTES = 0x26C1214B64507812;

    /// <summary>The id of the file that lists the backgrounds for scenes.</summary>
    public const ulong SCRIPT__BG_BYTES = 0x05723DFF9B707E0F;

    /// <summary>Maps the names of shared scripts to the ids of their files. Many scenes use the functions in these scripts.</summary>
    public static IReadOnlyDictionary<string, ulong> CommonScripts { get; } = new Dictionary<string, ulong>
    {
        ["system"] = 0x2CFA62AE0ED39911, ["inc_all"] = 0x14C3F5E12CD5D412, ["effect_function"] = 0x025BF13E83C74A1A,
    };
}
