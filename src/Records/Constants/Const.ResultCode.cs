namespace Quorlane.Records;

public static partial class Const
{
    /// <summary>The result of a request to the game core.</summary>
    public enum ResultCode
    {
        NoError = 0,
        JSONTextSyntaxError = 1001, JSONTextOfNewerGame = 1002,

        EnterDungeonError_CannotCarryItem = 4000, EnterDungeonError_TooManyItemWarehouse = 4001, EnterDungeonError_TooManyPartyWarehouse = 4002,
        EnterDungeonError_BadUnitStatus = 4003, EnterDungeonError_MemberAbsence = 4004, EnterDungeonError_TooManyPartyUnitMember = 4005,
        EnterDungeonError_NotOpenDungeon = 4006, EnterDungeonError_IllegalMemberType = 4007, EnterDungeonError_MemberError = 4008,
        EnterDungeonError_MemberDuplicate = 4009, EnterDungeonError_NoGuild = 4010, EnterDungeonError_LessUnlockKey = 4011,
        EnterDungeonError_AlreadyRiskDungeon = 4012, EnterDungeonError_AlreadyNoRiskDungeon = 4013, EnterDungeonError_Hospitalization = 4014,
        EnterDungeonError_LocalStorageFileError = 4015, EnterDungeonError_ReservedFufure = 4016, EnterDungeonError_InvalidJCost = 4017,
        EnterDungeonError_NoEnterByJCost = 4018, EnterDungeonError_RunOfNewerGame = 4019,

        SynthPartyError_ShortMoney = 4040, SynthPartyError_Limit = 4041, SynthPartyError_Locked = 4042, SynthPartyError_BadUnitStatus = 4043,
        SynthPartyError_NoFeed = 4044, SynthPartyError_ItemWarehouseFull = 4045,

        SynthItemError_LockRecipe = 4050, SynthItemError_ShortMoney = 4051, SynthItemError_ShortGarbage = 4052, SynthItemError_LostItem = 4053,
        SynthItemError_InvalidItem = 4054, SynthItemError_LockSrcItem = 4055, SynthItemError_LessMaterial = 4056,
        SynthItemError_ItemWarehouseFull = 4057, SynthItemError_NotUseItem = 4058,

        LevelupItemError_ShortGarbage = 4060, LevelupItemError_LimitLevel = 4064,

        WantedPersonError_Internal = 4070, WantedPersonError_OutOfDate = 4071, WantedPersonError_LessMaterial = 4072,
        WantedPersonError_WarehouseOver = 4073, WantedPersonError_NotRiseYet = 4074,

        ItemBreakError_LostItem = 4080, ItemBreakError_HomeItemError = 4081,

        ItemEnhanceLevelError_LostItem = 4090, ItemEnhanceLevelError_LimitLevel = 4091, ItemEnhanceLevelError_InvalidItem = 4092,
        ItemEnhanceLevelError_LessMaterial = 4093, ItemEnhanceLevelError_LessMoney = 4094,

        ClassLevelError_LessMaterial = 4101, ClassLevelError_LessMoney = 4102, ClassLevelError_MissingPedigreeChart = 4103,

        ItemEnhanceAwakeError_LostItem = 4110, ItemEnhanceAwakeError_LimitLevel = 4111, ItemEnhanceAwakeError_NotAwakeItem = 4112,
        ItemEnhanceAwakeError_InvalidItem = 4113, ItemEnhanceAwakeError_LessMaterial = 4114, ItemEnhanceAwakeError_LessMoney = 4115,
        ItemEnhanceAwakeError_LessGarbage = 4116, ItemEnhanceAwakeError_InvalidTZ = 4117, ItemEnhanceAwakeError_ReservedFuture = 4118,

        GiftShopError_HomeItemFull = 4120, GiftShopError_ItemWarehouseFull = 4121, GiftShopError_PartyWarehouseFull = 4122,
        GiftShopError_ShortMoney = 4123, GiftShopError_InvalidMagic = 4124, GiftShopError_UnlockRecipeAlready = 4125,
        GiftShopError_InvalidType = 4126, GiftShopError_InvalidIndex = 4127, GiftShopError_InvalidPrice = 4128, GiftShopError_CountOver = 4129,
        GiftShopError_NotRiseYet = 4130, GiftShopError_IllegalPayType = 4131,

        PartyLimitterError_LostParty = 4140, PartyLimitterError_MaxRarity = 4141, PartyLimitterError_ShortMoney = 4142,
        PartyLimitterError_LessFeedParty = 4143, PartyLimitterError_InvalidFeedParty = 4144, PartyLimitterError_DuplicateFeedParty = 4145,
        PartyLimitterError_WrongCountFeedParty = 4146, PartyLimitterError_BusyFeedParty = 4147, PartyLimitterError_FeedPartyLocked = 4148,
        PartyLimitterError_ItemWarehouseFull = 4149, PartyLimitterError_InvalidCharacter = 4150, PartyLimitterError_NotOnGround = 4151,
        PartyLimitterError_NoMaxLevel = 4152, PartyLimitterError_InvalidFeedCompositType = 4153, PartyLimitterError_InvalidRarityFeedParty = 4154,

        PartyAwakeError_LostParty = 4160, PartyAwakeError_NoAwakeParty = 4161, PartyAwakeError_NotRiseYet = 4162, PartyAwakeError_LessLevel = 4163,
        PartyAwakeError_NotOnGround = 4164, PartyAwakeError_NotRiseForScenario = 4165, PartyAwakeError_LessMaterial = 4166,
        PartyAwakeError_ShortMoney = 4167, PartyAwakeError_ReservedFuture = 4168,

        EquipItemRecommendedError_ItemWarehouseFull = 4180, EquipItemRecommendedError_InDungeonUnit = 4181,

        MissionRewardError_LostMission = 4190, MissionRewardError_Closed = 4191, MissionRewardError_InvalidXID = 4192,
        MissionRewardError_ItemWarehouseOver = 4193, MissionRewardError_PartyWarehouseOver = 4194, MissionRewardError_NotGuild = 4195,
        MissionRewardError_NotRiseYet = 4196, MissionRewardError_HomeItemFull = 4197,

        UpperOrLowerHomeItemError_NotHomeItem = 4210, UpperOrLowerHomeItemError_CountZero = 4211, UpperOrLowerHomeItemError_NotChangeItem = 4212,
        UpperOrLowerHomeItemError_ShortCount = 4213, UpperOrLowerHomeItemError_CannotModify = 4214, UpperOrLowerHomeItemError_IllegalCount = 4215,
        UpperOrLowerHomeItemError_NotChangeItemUp = 4216, UpperOrLowerHomeItemError_NotChangeItemDown = 4217,
        UpperOrLowerHomeItemError_NotChangeItemEnd = 4218, UpperOrLowerHomeItemError_HomeItemFull = 4219,

        WritePartyUnitError_NotOnGround = 4220,

        PayRestructurePointError_Internal = 4240, PayRestructurePointError_ShortPoint = 4241,

        CheckSynthPartyLiteError_InvalidXID = 4250, CheckSynthPartyLiteError_MaxLevel = 4251, CheckSynthPartyLiteError_MaxRank = 4252,
        CheckSynthPartyLiteError_MaxLevelAndMaxRank = 4253,

        AddXTitleError_InvalidIndex = 4400, AddXTitleError_LowLevel = 4401, AddXTitleError_GroupFull = 4402,
    }
}
