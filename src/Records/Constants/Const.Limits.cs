namespace Quorlane.Records;

public static partial class Const
{
    /// <summary>The highest number of entries that the lists from the game core can have.</summary>
    public static class ArrayLimit
    {
        public const int DungeonIndex = 1200, ItemIndex = 4000, ItemKindIndex = 200, CreatureIndex = 4000, ClassIndex = 32, SkillIndex = 3000,
            WorldIndex = 30, WorldAreaIndex = 500, SynthItemRecipeIndex = 4000, WantedPersonIndex = 8000, RewardIndex = 4000, ClassLevelIndex = 1000,
            GuildEventIndex = 300, GuildSkillIndex = 300, MissionItemIndex = 4000, MissionGroupIndex = 160, MissionBingoState = 40,
            DebugFloorDirectIndex = 2000, LoginBonusIndex = 100, BoostIndex = 400, BoostItemIndex = 16, BoostDailyIndex = 32, BoostExecuteIndex = 32,
            HomeArrangeIndex = 128, HomeBannerIndex = 128, HomeItemViewList = 200, ItemEnhanceMaterialChartIndex = 2000,
            ClassAbilityCategoryIndex = 500, DeletePartyWarehouse = 100, DeleteItemWarehouse = 100, HelpIndex = 200, AdministerGuestIndex = 800,
            HouseModIndex = 400, XTitleIndex = 1000, GimmickMonsterIndex = 100, NoticeEventIndex = 2000, DungeonJCostIndex = 1500,
            WorldAreaExIndex = 500, DressUpIndex = 200, CrystalClassificationIndex = 200, OpenDailyEventIndex = 100, CrystalMapIndex = 400,
            EventMonsterSoundIndex = 100, FutureDateTableIndex = 100;
    }

    /// <summary>Limits for the player's data.</summary>
    public static class GameData
    {
        // The player can extend his warehouse to 1200 items. Items that a party brings home can exceed this, up to 1500.
        public const int ItemWarehousePlayingMax = 1200, ItemWarehouseMax = 1500;

        /// <summary>The highest number of items that a player can have, including items that are worn, packed or away with a party.</summary>
        public const int ItemGlobalMax = 3600;

        public const int NameSize = 20, NameSizeUTF8 = 48, ItemBagMax = 40,
            ItemWarehouseCapsuleMax = 150, ItemCarryFromDungeonMax = 190, PartyWarehouseTotalMax = 800, PartyWarehouseUsingMax = 700,
            PartyWarehouseSukettoArrayIndexTop = 700, PartyWarehouseSukettoArrayIndexEnd = 716, PartyWarehousePlayingMax = 500, RarityUsingMax = 7,
            EquipAccessoryRarity = 5, UnitMax = 16, UnitMemberMax = 4, ItemEquipMax = 3, ItemBagSetMax = 8, ItemBagSetElementMax = 60, RarityMax = 8,
            HomeItemMax = 256, BlockMapWidth = 64, BlockMapHeight = 64, MoneySlotMax = 20, DungeonLogLines = 40, DungeonLogSize = 100,
            DungeonLogSizeUTF8 = 300, GameOptionPageMax = 3, GameOptionIndexMax = 64, WantedPersonStateMax = 400, MissionIndexMax = 4000,
            MissionItemStateMax = 500, MissionHitStateMax = 500, MissionBingoStateMax = 100, MissionBingoParallelMax = 60, XTitleMax = 100,
            NoticeEventMax = 32, UserLevelMax = 200, UserExperienceMax = 99999999, AdministerGuestMax = 60,
            ItemLevelLimitOld = 5, ItemLevelLimit = 50, EventPointLimit = 9999999, EventPointInnerLimit = 999999999, BabelScoreLimit = 99999999,
            EventPointListMax = 3, DungeonPassPhraseLength = 20, BrennikGiftItemMax = 8, YearBaseNum = 1980, FriendExtensionNum = 10;
    }
}
