namespace Quorlane.Records;

/// <summary>Constants that the client and the game core share.</summary>
public static partial class Const
{
    /// <summary>Whether the player can enter a dungeon: not at all, only for the next part of the story, or always.</summary>
    public enum DungeonCondition { StatusClose, StatusScenario, StatusFree }

    /// <summary>How a run has ended.</summary>
    public enum DungeonResultCode { None, Clear, Escape, Portal, Dead, Suspend, Request, Success, Fail, Giveup, FileError }

    /// <summary>Sent with <see cref="DungeonResultCode.FileError"/> if the player has given up the run. Without it, an error has ended the run.</summary>
    public const int RunRevoked = 1403;

    /// <summary>Where a party is, and what it does there.</summary>
    public enum PartyUnitPlayingStatus
    {
        Unknown = 0, OnGround = 1, InDungeonPlay = 2,
        /// <summary>The party was defeated, and waits for rescue.</summary>
        Request = 3,
        SuspendPlay = 4,
        /// <summary>The player has dispatched the party. It explores a dungeon on its own, and comes home after some minutes or hours.</summary>
        Delivery = 5,
        InDungeonResq = 34, SuspendResq = 36,
    }

    /// <summary>How the game plays by itself in tests.</summary>
    public static class AgingTypeValue { public const int None = 0, NoDead = 1, ScenarioStep = 2, DungeonLoop = 4, BrisvelBalance = 10, TestBalance = 11; }

    /// <summary>Important moments of a run. Each has an animation that covers the whole screen.</summary>
    public enum DungeonAnim { BOSS_APPEARANCE, BOSS_INTRO, ACCIDENT, MESSD_UP, SUBDUE_COMPLETION, BOSS_DROP }

    public static class BabelDrama
    {
        public const string PROGRESS_STRING = "main_008_00";
        public const int DUNGEON_INDEX = DungeonIndex.D01200, CHECK_DUNGEON_INDEX = DungeonIndex.D11021;
    }

    public static class CrystalClassificationType
    {
        public const int ZANGEKI = 4414, DAGEKI = 6571, MAGEKI = 8351, SHAGEKI = 1983, BOUGU = 8422, ALL = 9005;
    }

    public static class GachaMode { public const uint Single = 1012013483, Eleven = 1612004539; }

    public static class RebornRescueMode { public const int Continue = 4474, Return = 749; }

    public static class TouchOffWalkWaitMode { public const int Always = 0, Never = 1, Timer = 2; }

    /// <summary>The result of unpacking an archive.</summary>
    public static class Vask2TarErrorCode
    {
        public const int NoError = 0, TooLongFilePath = 1000, ArcFileOpenError = 1001, ArcFileBroken0 = 1002, ArcFileBroken1 = 1003, ArcFileBroken2 = 1004,
            ArcFileBroken3 = 1005, ArcFileBroken4 = 1006, ArcFileBroken5 = 1007, FileWriteCreateError = 1008, FileWriteError = 1009;
    }

    /// <summary>Error codes of the step that overwrites the header of a downloaded file. They tell which part of the step has failed.</summary>
    public static class DrevoCode
    {
        public const int OverwriteHeader_FileOpen = 10, OverwriteHeader_HeaderValueImport = 11, OverwriteHeader_FileOpen2 = 12, OverwriteHeader_WriteError = 13;
    }
}
