namespace Quorlane.Records;

/// <summary>The parts of the game core's data that the server saves. It refuses a whole request if any other name is in it.</summary>
public static class SaveSections
{
    public static readonly IReadOnlyList<string> All =
    [
        .. Numbered("itemwarehouse", 16, 100), .. Numbered("partywarehouse", 8, 100),
        "partyunit", "option", "globalstorage", "scenariostorage", "moneystorage", "itembagset", "portalmap", "synthitem", "itembook", "creaturebook",
        "partybook", "dungeonbook", "worldareabook", "homeitemstorage", "craftbox", "wantedpersonstate", "ggp",
        .. Numbered("missionitemstate", 5, 100), .. Numbered("missionbingostate", 10, 10), .. Numbered("missionhitstate", 5, 100),
        .. Numbered("missionglobalstate", 20, 200), "missionprogressstate", "hint", "adminguest",
    ];

    static IEnumerable<string> Numbered(string kind, int count, int step) => Enumerable.Range(0, count).Select(at => $"{kind}{at * step}");
}
