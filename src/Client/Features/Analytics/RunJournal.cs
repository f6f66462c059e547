using Quorlane.Client.PlayerData;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;

namespace Quorlane.Client.Features.Analytics;

/// <summary>Writes log entries about runs in dungeons.</summary>
public sealed class RunJournal(UiaData server)
{
    /// <summary>The index of the column that contains the dungeon, in a recorded line about the start of a run.</summary>
    const int DungeonColumn = 3;

    /// <summary>Logs the next events of runs that the game core has recorded, up to ten at a time.</summary>
    public void Write()
    {
        var lines = GameData.Instance.GetDungeonLog(Journal.LogGroup);
        server.Journal.Write(lines.SelectMany((line, position) => server.PlayLog.CreateDungeonLogs(new(line), position)));
    }

    /// <summary>Logs how far a new player has come in the first two dungeons.</summary>
    public void WriteSteps(dg.dungeon.Index dungeonId)
    {
        // The game core records the events of runs as lines of text. Read the next ones.
        var recordedEvents = GameData.Instance.GetDungeonLog(Journal.LogGroup);
        foreach (string recordedEvent in recordedEvents)
        {
            var line = new RunLine(recordedEvent);
            bool isStart = line.Mode == NativeLoggerConst.Mode.START_DUNGEON;
            if (isStart && line.Has(DungeonColumn)) dungeonId = (dg.dungeon.Index)line[DungeonColumn];
            // TutorialStep sends a log entry about the step.
            if (FindTutorialStep(line, dungeonId) is { } reachedStep) TutorialStep(reachedStep);
            else if (isStart)
            {
                var entriesAboutStart = server.PlayLog.CreateDungeonLogs(line, seqNo: 1);
                server.Journal.Write(entriesAboutStart);
            }
        }
    }

    public void TutorialStep(TUTORIAL_STEP tutorialStep) => server.Journal.Write(Create(EPlayLog.TUTORIAL_STEP, new
    {
        common = server.PlayLog._CreateCommonLogObj(0, IsInRun(tutorialStep)), step = tutorialStep, label = $"{tutorialStep}", version = 1,
    }));

    /// <param name="itemIndexList">The items that the party has brought home.</param>
    public void Result(IReadOnlyList<KorvoRewardParameter> clearRewardList, IReadOnlyList<uint> itemIndexList)
    {
        var entries = new List<UsageLog>();
        foreach (var reward in clearRewardList)
        {
            // For rewards of dungeons, the log expects the number of new characters in its field "level".
            if (reward.creatureCount > 0) entries.Add(CreateCharacterGet(reward.creatureIndex, level: reward.creatureCount, AcquisitionRoute.DUNGEON_BONUS));
            if (reward.itemCount > 0) entries.Add(CreateItemGet(reward.itemIndex, reward.itemCount, AcquisitionRoute.DUNGEON_BONUS));
        }
        entries.AddRange(itemIndexList.Select(item => CreateItemGet(item, 1, AcquisitionRoute.DUNGEON)));
        server.Journal.Write(entries);
    }
}
