using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog.TUTORIAL_STEP;
using static Quorlane.Records.Const.DungeonIndex;
using static Quorlane.Records.NativeLoggerConst;

namespace Quorlane.Client.Features.Analytics;

// Finds out which step of the tutorial a new player has reached in the first two dungeons, so that the log can contain it.
public sealed partial class UiaUtilPlayLog
{
    /// <summary>Returns whether the party is in a dungeon at this step of the tutorial.</summary>
    internal static bool IsInRun(TUTORIAL_STEP step) => step is (>= EVENT_SCENE01_START and <= EVENT_SCENE_04_START)
        or (>= TUTORIAL_DUNGEON_1_2_FLOOR_1_START and <= TUTORIAL_DUNGEON_1_2_FLOOR_CLEAR);

    /// <summary>Returns the step of the tutorial that a recorded event belongs to; null if there is none.</summary>
    internal static TUTORIAL_STEP? FindTutorialStep(RunLine line, dg.dungeon.Index dungeon)
    {
        bool isFirst = (uint)dungeon == (uint)D01050;
        bool isSecond = (uint)dungeon == (uint)D01051;
        // The numbers of two columns in a recorded line.
        const int FloorBeforeColumn = 3, IsClearedColumn = 4;
        return line.Mode switch
        {
            // A run can begin in any dungeon, but only the first two dungeons belong to the tutorial.
            Mode.START_DUNGEON when isFirst => TUTORIAL_DUNGEON_1_1_FLOOR_1_START,
            Mode.START_DUNGEON when isSecond => TUTORIAL_DUNGEON_1_2_FLOOR_1_START,
            // The events below always come from one of the two tutorial dungeons. So a dungeon that is not the first is the second.
            Mode.STAGE_CHANGE when line.Has(FloorBeforeColumn) => line[FloorBeforeColumn] switch
            {
                1 => isFirst ? TUTORIAL_DUNGEON_1_1_FLOOR_2_START : TUTORIAL_DUNGEON_1_2_FLOOR_2_START,
                2 => isFirst ? TUTORIAL_DUNGEON_1_1_FLOOR_3_START : TUTORIAL_DUNGEON_1_2_FLOOR_3_START,
                3 => isFirst ? TUTORIAL_DUNGEON_1_1_FLOOR_4_START : TUTORIAL_DUNGEON_1_2_FLOOR_4_START,
                _ => null,
            },
            Mode.END_DUNGEON when line.Has(IsClearedColumn) && line[IsClearedColumn] == 1 =>
                isFirst ? TUTORIAL_DUNGEON_1_1_FLOOR_CLEAR : TUTORIAL_DUNGEON_1_2_FLOOR_CLEAR,
            _ => null,
        };
    }
}
