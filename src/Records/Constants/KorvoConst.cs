namespace Quorlane.Records;

/// <summary>Constants for the fields of records and messages. Enums would need casts for fields of different sizes.</summary>
public static partial class KorvoConst
{
    public static class AsciiChannel { public const int None = 0, Sound = 1, Common = 2, SkillEffect = 3; }
    public static class CommandMsg
    {
        public const int ItemMenu = 0, DoreoMenu = 1, MainMenu = 2, YesNoMenu = 3, SkillMenu = 4, AskRescueRequestMenu = 5, StatusMenu = 6,
            SelectPartyTargetMenu = 7, MainPanelSwitch = 8, NomovePanel = 10, RemotePanel = 11, ZoomPanel = 12, AutoPilotStop = 13,
            SkillShotMenu = 15, HintBalloonView = 16, RideItemMenu = 17, DungeonStageResultView = 18, ResultScreenShot = 19, HealerAskMenu = 20,
            DungeonKick = 21, IncreaseSP = 22, RequestDungeonLogMessage = 23, DirectionPanel = 24, CancelledPanel = 25, WorldAreaInfoProc = 27;
    }
    public static class DoreoMenuResult { public const int Cancel = 1, Select = 2; }
    public static class DoreoMenuSelectMode { public const int Normal = 0, MultiCrystal = 1, MultiCrystalBase = 2; }
    public static class DungeonSignalMsg
    {
        public const int OnEnterFloor = 0, OnExitFloor = 1, OnBeginPlayerInput = 2, OnEndPlayerInput = 3, OnBeginOrderParty = 4, OnEndOrderParty = 5,
            OnEnterFloorPlayable = 6;
    }
    public static class ForeignerMode { public const int Stranger = 0, Friend = 50, Guild = 28, GuildFriend = 237, Unknown = 125; }
    public static class GiftShopGoodsMode { public const int CheckOnly = 0, Execute = 1; }
    public static class HintBalloonMode
    {
        public const int None = 0, WaitView = 1, ViewWithRideButton = 2, ViewWithoutButton = 3, ViewWithButtonByFootMode = 4;
    }
    public static class InputChaiIndex { public const int PinchZoom = 0, OrderParty = 1, LongTapWalk = 2, TouchWalk = 3, BDash = 4; }
    public static class ItemEquipMethod { public const int RightHand = 0, LeftHand = 1, Accessory = 2; }
    public static class ItemFlag
    {
        public const int NameIdentified = 1, ShopGoods = 2, Cursed = 4, Blessed = 8, TempEquip = 16, NoUseAutoFlag = 32, BoxedRewardFlag = 64,
            TempEquipFlag = 128, TakeoutFlag = 256, LockStatus = 512;

        /// <summary>The position of the first bit that contains the number of items. The bits below are the flags.</summary>
        public const int CountShift = 16;
    }
    public static class LeaderChangeEnableMode
    {
        public const int Disable = 0, Enable = 1, ScrambleMove = 2, DisableForPayment = 3, DisableForDorobou = 4;
    }
    public static class MainMenuResult { public const int Continue = 0, NormalEnd = 1, ByeDungeon = 2, SuspendDungeon = 3; }
    public static class MainPanel_AutoPilotTouchMethod { public const int AutoPilot = 0, Walk = 1; }
    public static class MessageChannel
    {
        public const int None = 0, Dungeon = 1, Common = 2, DatabaseItemName = 3, DatabaseItemKindName = 4, DatabaseSkillName = 5,
            DatabaseCreatureName = 6, DatabaseClassName = 7, DatabaseDungeonName = 8, DatabaseDungeonMapName = 9, DatabaseWorldName = 10,
            DatabaseWorldAreaName = 11, DatabaseStatusName = 12, DatabaseClassLevelString = 13, DatabaseTerrainName = 14,
            DatabaseSynthItemRecipeString = 15, DramaScript = 16, ____DatabaseItemEnhanceLvCostString = 17, DatabaseMissionGroupString = 18,
            DatabaseGuildEventString = 19, DatabaseMissionItemString = 20, DatabaseBoostString = 21, DatabaseBoostDailyString = 23,
            DatabaseHomeArrangeName = 24, DatabaseHomeBannerName = 25, DatabaseClassAbilityCategoryName = 26, DatabasePartyExplanationString = 27,
            DatabaseItemExplanation = 28, DatabaseSkillExplanation = 29, DatabaseStatusExplanation = 30, DatabaseCreatureBookExplanation = 31,
            DatabaseHelpName = 32, DatabaseAdministerGuestString = 33, DatabaseHouseModName = 34, DatabaseXTitleName = 35,
            DatabaseNoticeEventName = 36, DatabaseDungeonJCostString = 37, Count = 38, DramaScriptEpisode = 39, DramaScriptEvent = 40;
    }
    public static class ModifyDungeonBookStateMethod
    {
        public const int Scenario = 0, HighScoreLow = 1, HighScoreHigh = 2, StarPoint = 3, NewIconFlag = 4, ClearCountForMission = 5,
            MaxFloorForMission = 6, UserParameter = 7, FlagValueForMission = 8, ViewDialogFlag = 9;
    }
    public static class MoneyModifyDirectMethod { public const int Overwrite = 0, Add = 1; }
    public static class PrivateRoomJSONMethod { public const int FriendWarehouse = 0; }
    public static class ReadMissionStateMode { public const int Normal = 0, Guild = 1, GuildReward = 2, Episode = 3, Bingo = 4; }
    public static class RemotePanelMode { public const int Walk = 1, Balloon = 2, OrderParty = 3; }
    public static class RewardStatus { public const int None = 0, NormalGet = 60, Duplicated = 109, Achieved = 68; }
    public static class ScrambleMoveEnableMode { public const int Disable = 0, Enable = 1, DisableForPayment = 3, DisableForDorobou = 4; }
    public static class SkillShotMenuResultCode { public const int Cancel = 1, Shot = 2, LeaderChange = 3; }
    public static class YesNoMenuMode
    {
        public const int LocalStorageError = 0, Portal = 1, Stair = 2, SimpleYesno = 3, ResqueRequest = 4, ResqueZero = 5, ResqueOtherParty = 6,
            ResqueInfinity = 7;
    }
    public static class YesNoMenuResultCode { public const int None = 0, Yes = 1, No = 2; }
}
