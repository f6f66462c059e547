namespace Quorlane.Records;

public static class NativeLoggerConst
{
    /// <summary>The first column of a line in the log of a run. Tells what the line is about.</summary>
    public static class Mode
    {
        public const int BEAT_ENEMY = 1, STAGE_CHANGE = 2, CHARA_DEAD = 3, GET_ITEM = 4, USE_ITEM = 5, TRAP = 6, START_DUNGEON = 7, LOSE = 8, HELP = 9,
            SAVE_DUNGEON = 10, RESUMPTION_DUNGEON = 11, RESCUE = 12, END_DUNGEON = 13, START_DISPATCH = 14, END_DISPATCH = 15;
    }
}
