using Quorlane.Client.PlayerData;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;

namespace Quorlane.Client.Features.Analytics;

/// <summary>Writes log entries about runs in dungeons: what happened, what the party brought home, and how far a new player has come.</summary>
public sealed class RunJournal(UiaData server)
{
    /// <summary>Logs the next events of runs that the game core has recorded, up to ten at a time.</summary>
    public void Write() =>
        server.Journal.Write(GameData.Instance.GetDungeonLog(Journal.LogGroup).Index().SelectMany(line => server.PlayLog.CreateDungeonLogs(new(line.Item), line.Index)));

    /// <summary>Logs how far a new player has come in the first two dungeons. Other recorded events are dropped, except for the start of a run.</summary>
    public void WriteSteps(dg.dungeon.Index dungeonId)
    {
        foreach (string text in GameData.Instance.GetDungeonLog(Journal.LogGroup))
        {
            var line = new RunLine(text);
            if (line.Mode == NativeLoggerConst.Mode.START_DUNGEON && line.Has(3)) dungeonId = (dg.dungeon.Index)line[3];
            if (FindTutorialStep(line, dungeonId) is { } step) TutorialStep(step);
            else if (line.Mode == NativeLoggerConst.Mode.START_DUNGEON) server.Journal.Write(server.PlayLog.CreateDungeonLogs(line, 1));
        }
    }

    public void TutorialStep(TUTORIAL_STEP tutorialStep) => server.Journal.Write(Create(EPlayLog.TUTORIAL_STEP, new
    {
        common = server.PlayLog._CreateCommonLogObj(0, IsInRun(tutorialStep)), step = tutorialStep, label = $"{tutorialStep}", version = 1,
    }));

    /// <param name="itemIndexList">The items that the party has brought home.</param>
    public void Result(IReadOnlyList<KorvoRewardParameter> clearRewardList, IReadOnlyList<uint> itemIndexList) => server.Journal.Write(
    [
        // These entries contain the number of characters in the place of their level.
        .. clearRewardList.SelectMany(reward => (IEnumerable<UsageLog>)
        [
            .. reward.creatureCount > 0 ? [CreateCharacterGet(reward.creatureIndex, reward.creatureCount, AcquisitionRoute.DUNGEON_BONUS)] : Array.Empty<UsageLog>(),
            .. reward.itemCount > 0 ? [CreateItemGet(reward.itemIndex, reward.itemCount, AcquisitionRoute.DUNGEON_BONUS)] : Array.Empty<UsageLog>(),
        ]),
        .. itemIndexList.Select(item => CreateItemGet(item, 1, AcquisitionRoute.DUNGEON)),
    ]);
}
