/*
 * Tells which records go to the game core with a message, which come back, and what result the
 * sender gets. The static constructor fills one dictionary through small helpers that all end in
 * Add, and it has finished before the first call of Find reads the dictionary. Find hands out the
 * Exchange of a message, and Exchange.Fits then checks the sender's object against it. A message
 * may be entered only once, because a second entry makes the constructor throw.
 */
using static Quorlane.Records.KorvoConst.MsgV8;
using static Quorlane.Records.Reply;

namespace Quorlane.Records;

/// <summary>What the sender of a message gets back.</summary>
public enum Reply
{
    /// <summary>The sender gets a result code of the game core.</summary>
    Code,
    /// <summary>
    /// The sender gets no result number, but records can still come back: ReadItemDataInfo has this
    /// reply and also returns a dg.item.DataInfo. The reply and the two parcels are set
    /// independently.
    /// </summary>
    Nothing,
    /// <summary>The sender gets records, and the number of these records as the result.</summary>
    Count,
    /// <summary>The sender gets a result code of the game core. The answer contains records only if this code is 0.</summary>
    CodeOrRecords,
}

/// <summary>Describes a kind of message to the game core: which records are sent with it, and what the sender gets back.</summary>
public sealed record Exchange(Reply Reply)
{
    /// <summary>
    /// The records that go to the game core, or null if the message sends none. A null parcel puts
    /// no condition on the sender's object: in Fits the call then gives null, and null != false is
    /// true.
    /// </summary>
    public Parcel? Sent { get; init; }
    /// <summary>
    /// The records that come back, or null if there are none. Fits checks them against the same
    /// object as Sent, so the sender provides the place for the answer before the message goes out.
    /// </summary>
    public Parcel? Returned { get; init; }

    /// <summary>The index (0 to 3) of the argument that contains the length of the message's array; null if the message has no array.</summary>
    public int? LengthAt { get; init; }

    /// <summary>Returns whether the object that the sender provides has the type that the message needs.</summary>
    public bool Fits(object? load) => (LengthAt == null || load is uint[]) && Sent?.Fits(load) != false && Returned?.Fits(load) != false;
}

/// <summary>All messages between the client and the game core that contain numbers and records.</summary>
public static class MessageTable
{
    /// <summary>
    /// The initializer runs before the body of the static constructor, so Add finds an empty
    /// dictionary and not null. Only that constructor adds entries, through Add; later the table is
    /// just read.
    /// </summary>
    static readonly Dictionary<KorvoConst.MsgV8, Exchange> exchanges = [];

    /// <summary>
    /// Returns null for a message that has no entry, so callers must be ready for that. The first
    /// call triggers the static constructor; if that throws, this call and later ones fail with a
    /// TypeInitializationException.
    /// </summary>
    public static Exchange? Find(KorvoConst.MsgV8 message) => exchanges.GetValueOrDefault(message);

    /// <summary>
    /// The order of the groups has no effect on lookups, but each message may stand in one group
    /// only. The short names come from the two static usings, so a name that existed in both MsgV8
    /// and Reply would be ambiguous here and would not compile.
    /// </summary>
    static MessageTable()
    {
        // Messages that consist only of numbers.
        Numbers(Code, ReadDungeonRescuePoint, CheckClassEquipItemKind, ReadUnlockKeyCount, ReadBanknoteCount, ReadDischargeOneCount,
            ReadDischargeAllCount, ReadGameOptionPage, EndReadingDungeonTotalState, ReadGlobalPlayingState, ReadClearDungeonDifficulty,
            IsValidItemIndex, IsValidGuildEventIndex, IsValidMissionItemIndex, IsValidBoostIndex, IsValidHomeArrangeIndex, IsValidHomeBannerIndex,
            IsValidClassAbilityCategoryIndex, IsValidHelpIndex, IsValidAdministerGuestIndex, IsValidHouseModIndex, IsValidXTitleIndex,
            IsValidGimmickMonsterIndex, IsValidNoticeEventIndex, IsValidDungeonJCostIndex, IsValidWorldAreaExIndex, IsValidDressUpIndex,
            IsValidCrystalClassificationIndex, IsValidOpenDailyEventIndex, IsValidCrystalMapIndex, IsValidEventMonsterSoundIndex,
            IsValidFutureDateTableIndex, ReadFriendDungeonPoint, MarkSuccessGameDataJSON, ReadNativeTimer, ExitDungeon, EnterDungeon_Suspend,
            EnterDungeon_Reborn, ExitDungeon_Suspend, ExitDungeon_Portal, ExitDungeon_Request, ExitDungeon_GiveupRescue, ExitDungeon_Emergency,
            ExitDungeon_SwitchMobileTerminal, RecoveryFromHospitalization, ReadAndTickDungeonKPIId, ReadDungeonResultCode, ReadLastDungeonPartyUnit,
            SetDungeonFlag_DISCON, EmergencyExitAll, QuitDeliveryDungeon, ModifyDungeonBookState, InitializeGameData, ModifyDungeonState,
            CheckAccessoryEquip, WriteDungeonSaveNoopMark, DeleteDungeonLocalStorageFile, IncreaseItemWarehouseUsefulSize,
            IncreasePartyWarehouseUsefulSize, ReadCreaturePrice, ReadPartyAwoken, ClearItemBookNewIconFlag, ClearPartyBookNewIconFlag,
            ClearCreatureBookNewIconFlag, ReadItemBookNewIconFlagCount, ReadCreatureBookNewIconFlagCount, ReadPartyBookNewIconFlagCount,
            CheckMissionReward, ReadShopGoodsPrice, IncrementNoticeEvent, SetupPartyUnitRecommended, SetupEquipItemRecommended, ReadHintValue,
            ReadTutorialCounter, ReadExOptionData, ReadDungeonViewRightLevel, ReadWantedPersonCreatureIndex, ClearWantedPersonStateNewIconFlag,
            SetEmergencySukettoForTutorialError, ReadSynthItemRecipeLockState, ClearSynthItemRecipeNewIconFlag, ReadItemEnhanceEnableLevel,
            ReadAccessGuild, ReadAndClearGuildEventPoint, ReadGuildLevelByPoint, ChangeLeaderInDungeon, StatusViewInDungeon, PointupPlayerInDungeon,
            ClearMissionStateNewIconFlag, StepMissionBingo, ReadLoginCounter);
        // These entries have no parcels and no array, so Fits accepts whatever the sender
        // provides, including null. They differ from the group above only in that the sender gets
        // no result.
        Numbers(Nothing, WriteFriendDungeonPoint, ClearGameDataJSONDiffCache, WriteNativeTimer, WriteDungeonCameraZoom, WriteLastDungeonPartyUnit,
            ModifyItemNoUseAutoFlag, WriteGameOption, WriteGameOptionPage, CleanupGameDataOnGround, UpdateBookState, UpdateItemBagUsefulSize,
            WriteShopGoodsSignature, WriteHintValue, WriteExOptionData, WriteAccessGuild, SwitchScrambleMove, MissionProgress_Login,
            MissionProgress_PresentBox, MissionProgress_FriendCount, MissionProgress_FreeGacha, MissionProgress_ProfileApply,
            MissionProgress_FriendApply, MissionProgress_GuestApply, MissionProgress_Gacha, MissionProgress_WriteFriendCount,
            MissionProgress_WriteMaxFriendCount, MissionProgress_AddChosenGuestCounter, MissionProgress_AddDungeonChosenGuestCounter, ModifyCurrentXTitle);

        // Messages with an array. Each message also has four numbers. The first argument (0 to 3) tells which of them is the array's length.
        Words(3, ReadDungeonBookState, ReadItemBookState, ReadPartyBookState, ReadCreatureBookState, ReadRewardIndexList, ReadGuildEventIndexList,
            ReadMissionItemIndexList, ReadBoostIndexList, ReadBoostDailyIndexList, ReadHomeArrangeIndexList, ReadHomeBannerIndexList,
            ReadWorldIndexList, ReadXTitleIndexList, ReadNoticeEventIndexList, ReadDungeonJCostIndexList, ReadWorldAreaExIndexList,
            ReadDressUpIndexList, ReadCrystalClassificationIndexList, ReadOpenDailyEventIndexList, ReadCrystalMapIndexList,
            ReadEventMonsterSoundIndexList, ReadFutureDateTableIndexList, ReadDungeonIndexList, ReadWantedPersonIndexList, ReadItemIndexList,
            ReadCreatureIndexList, ReadItemKindIndexList, ReadWorldAreaIndexList, ReadGameOption, ReadClassLevelIndexList, ReadExistClassIndexList,
            BeginReadingDungeonTotalState, ReadResonanceSkillIndexList, ClearItemTakeoutFlag, ModifyPartyWarehouseLockStatus, ModifyItemLockStatus,
            ReadSynthItemEnableItemXID);
        // Here the second number is the array's length, not the fourth.
        // MoveItemWarehouseToPartyUnit sends a plain uint array, while
        // MoveItemWarehouseToPartyUnitEx sends records with a flag for each item, so it has its
        // own entry further down.
        Words(1, DeleteItemWarehouse, DeleteCheckItemWarehouse, DeletePartyWarehouse, MoveItemWarehouseToPartyUnit,
            RestoreItemWarehouseFromPartyUnit);

        // Messages that the game core answers with a row of a master table.
        Returns<dg.creature.DataInfo>(Nothing, ReadCreatureDataInfo);
        // The row types are all called DataInfo and differ only in the path before the name. The
        // compiler cannot tell whether a row type belongs to its message, so check both halves of
        // a line when you add or copy one.
        Returns<dg.debug.floor.DataInfo>(Nothing, ReadDebugFloorDirectDataInfo);
        Returns<dg.dungeon.DataInfo>(Nothing, ReadDungeonDataInfo);
        Returns<dg.item.DataInfo>(Nothing, ReadItemDataInfo);
        Returns<dg.item.kind.DataInfo>(Nothing, ReadItemKindDataInfo);
        Returns<dg.reward.DataInfo>(Nothing, ReadRewardDataInfo);
        Returns<dg.skill.DataInfo>(Nothing, ReadSkillDataInfo);
        Returns<dg.skill.effect.DataInfo>(Nothing, ReadSkillEffectDataInfo);
        // Main and sub icons have separate row types, so these two lines must not be merged into
        // one call: a call gives all its messages the same type.
        Returns<dg.skill.icon.main.DataInfo>(Nothing, ReadSkillIconMainDataInfo);
        Returns<dg.skill.icon.sub.DataInfo>(Nothing, ReadSkillIconSubDataInfo);
        Returns<dg.sound.DataInfo>(Nothing, ReadSoundDataInfo);
        Returns<dg.status.color.DataInfo>(Nothing, ReadStatusColorDataInfo);
        Returns<dg.status.DataInfo>(Nothing, ReadStatusDataInfo);
        Returns<dg.terrain.DataInfo>(Nothing, ReadTerrainDataInfo);
        Returns<dg.user.level.DataInfo>(Nothing, ReadUserLevelDataInfo);
        Returns<dg.voice.set.DataInfo>(Nothing, ReadVoiceSetDataInfo);
        Returns<dg.xclass.ability.category.DataInfo>(Nothing, ReadClassAbilityCategoryDataInfo);
        Returns<dg.xclass.DataInfo>(Nothing, ReadClassDataInfo);
        Returns<xd.AdministerGuest.DataInfo>(Nothing, ReadAdministerGuestDataInfo);
        Returns<xd.Boost.DataInfo>(Nothing, ReadBoostDataInfo);
        // The daily boosts have a row type of their own, separate from xd.Boost.DataInfo in the
        // line above.
        Returns<xd.BoostDaily.DataInfo>(Nothing, ReadBoostDailyDataInfo);
        Returns<xd.ClassLevel.DataInfo>(Nothing, ReadClassLevelDataInfo);
        Returns<xd.CrystalClassification.DataInfo>(Nothing, ReadCrystalClassificationDataInfo);
        Returns<xd.CrystalMap.DataInfo>(Nothing, ReadCrystalMapDataInfo);
        Returns<xd.DressUp.DataInfo>(Nothing, ReadDressUpDataInfo);
        Returns<xd.DungeonJCost.DataInfo>(Nothing, ReadDungeonJCostDataInfo);
        Returns<xd.EventMonsterSound.DataInfo>(Nothing, ReadEventMonsterSoundDataInfo);
        Returns<xd.FutureDateTable.DataInfo>(Nothing, ReadFutureDateTableDataInfo);
        Returns<xd.GimmickMonster.DataInfo>(Nothing, ReadGimmickMonsterDataInfo);
        Returns<xd.Guild.DataInfo>(Nothing, ReadGuildDataInfo);
        Returns<xd.GuildEvent.DataInfo>(Nothing, ReadGuildEventDataInfo);
        Returns<xd.Help.DataInfo>(Nothing, ReadHelpDataInfo);
        Returns<xd.HomeItem.DataInfo>(Nothing, ReadHomeItemDataInfo);
        Returns<xd.HouseMod.DataInfo>(Nothing, ReadHouseModDataInfo);
        Returns<xd.ItemBreak.DataInfo>(Nothing, ReadItemBreakDataInfo);
        Returns<xd.ItemEnhanceAwakeSeal.DataInfo>(Nothing, ReadItemEnhanceAwakeSealDataInfo);
        Returns<xd.ItemEnhanceLvCost.DataInfo>(Nothing, ReadItemEnhanceLvCostDataInfo);
        Returns<xd.ItemEnhanceLvParam.DataInfo>(Nothing, ReadItemEnhanceLvParamDataInfo);
        Returns<xd.ItemEnhanceMaterialChart.DataInfo>(Nothing, ReadItemEnhanceMaterialChartDataInfo);
        Returns<xd.MissionGroup.DataInfo>(Nothing, ReadMissionGroupDataInfo);
        Returns<xd.MissionItem.DataInfo>(Nothing, ReadMissionItemDataInfo);
        Returns<xd.NoticeEvent.DataInfo>(Nothing, ReadNoticeEventDataInfo);
        Returns<xd.OpenDailyEvent.DataInfo>(Nothing, ReadOpenDailyEventDataInfo);
        Returns<xd.PartyExplanation.DataInfo>(Nothing, ReadPartyExplanationDataInfo);
        Returns<xd.SynthItemRecipe.DataInfo>(Nothing, ReadSynthItemRecipeDataInfo);
        Returns<xd.WantedPerson.DataInfo>(Nothing, ReadWantedPersonDataInfo);
        Returns<xd.WorldAreaEx.DataInfo>(Nothing, ReadWorldAreaExDataInfo);
        Returns<xd.XTitle.DataInfo>(Nothing, ReadXTitleDataInfo);
        Returns<home.arrange.DataInfo>(Nothing, ReadHomeArrangeDataInfo);
        Returns<home.banner.DataInfo>(Nothing, ReadHomeBannerDataInfo);
        Returns<world.DataInfo>(Nothing, ReadWorldDataInfo);
        Returns<world.area.DataInfo>(Nothing, ReadWorldAreaDataInfo);
        Returns<korvotest.DataInfo>(Nothing, ReadKorvotestDataInfo);
        // The answer has two parts, so the sender passes places for both: the item's row at
        // position 0 and its graphics names at position 1. Returns<T> can describe only one
        // record, which is why this entry calls Add directly.
        Add(new(Nothing) { Returned = new Several(0, new One<dg.item.DataInfo>(), new One<KorvoItemGraphicsValue>()) }, ReadItemDataInfoEx);

        // Messages that the game core answers with a record.
        Returns<KorvoItemDataInfoLite>(Nothing, ReadItemDataInfoLite);
        // A shorter record than the full row that ReadCreatureDataInfo returns; the two messages
        // need different objects from the sender.
        Returns<KorvoCreatureDataInfoLite>(Nothing, ReadCreatureDataInfoLite);
        // Both messages fill the same type of record, so they can share one call and one Exchange.
        Returns<KorvoRewardParameter>(Nothing, ReadRewardDataInfoEx, ReadMissionRewardEx);
        Returns<KorvoDungeonBonusParameter>(Nothing, ReadDungeonBonus);
        Returns<KorvoProbabilityValue>(Nothing, ReadProbabilityValue);
        // Three different texts come back in the same type of record. Recipe names and party names
        // have their own types, and so their own lines below.
        Returns<KorvoExplanationString>(Nothing, ReadItemIconName, ReadItemExplanationString, ReadSkillExplanationString);
        Returns<KorvoSynthItemRecipeName>(Nothing, ReadSynthItemRecipeName);
        Returns<KorvoPartyExplanationName>(Nothing, ReadPartyExplanationName);
        Returns<KorvoCreatureAttrParameterInDungeon>(Nothing, ReadCreatureAttrInDungeon, ReadSukettoCreatureAttrInDungeon);
        Returns<KorvoCreatureAttrParameterOnGround>(Nothing, ReadCreatureAttrOnGround);
        Returns<KorvoCreatureAttrParameterOnGroundLite>(Nothing, ReadCreatureAttrOnGroundLite);
        Returns<KorvoCreatureSkillParameter>(Nothing, ReadCreatureSkillInDungeon);
        Returns<KorvoPartySelectMarker>(Nothing, ReadPartyWarehouseByXID);
        // AddMoney returns the same record as ReadMoney. Its Sent parcel is null, so it sends no
        // record of its own.
        Returns<KorvoMoneyParameter>(Nothing, ReadMoney, AddMoney);
        Returns<KorvoEventPointResult>(Nothing, ReadInnerEventPointAll);
        Returns<KorvoMipsMXGlobalUserIndex>(Nothing, ReadMipsMXGlobalUserIndex);
        Returns<KorvoClassLevelParameter>(Nothing, ReadClassLevel);
        // BeginReadingDungeonTotalState and EndReadingDungeonTotalState stand in other groups,
        // because the first carries an array and the second only numbers.
        Returns<KorvoDungeonTotalState>(Nothing, ReadDungeonTotalState);
        Returns<KorvoAdministerGuestState>(Nothing, ReadAdministerGuestState);
        Returns<KorvoUserLevelParameter>(Nothing, ReadUserLevel);
        Returns<KorvoScenarioParameter>(Nothing, ReadScenarioValiableAll);
        Returns<KorvoDungeonVirtualFileParameter>(Nothing, ReadDungeonVirtualFile);
        Returns<KorvoRescueRequestParameter>(Nothing, ReadRescueRequest);
        Returns<KorvoRescueResultParameter>(Nothing, ReadRescueResult);
        Returns<KorvoDungeonResultViewParameter>(Nothing, ReadDungeonResultView);
        Returns<KorvoDungeonDeathPenaltyParameter>(Nothing, ReadDungeonDeathPenalty);
        Returns<KorvoDungeonFloorStageMapParameter>(Nothing, ReadDungeonFloorStageMap);
        Returns<KorvoDungeonFloorStageRewardResult>(Nothing, ReadDungeonFloorStageReward);
        Returns<KorvoWorldAreaBookState>(Nothing, ReadWorldAreaBookState);
        Returns<KorvoSoundName>(Nothing, GetSoundNameByCRC32);
        Returns<KorvoClockParameter>(Nothing, ReadClock);
        Returns<KorvoQelDateTimeFutureTableResult>(Nothing, GetQelDateTimeFutureTable);
        Returns<KorvoMissionStateLite>(Nothing, ReadMissionStateLite);
        Returns<KorvoMissionStateString>(Nothing, ReadMissionStateString);
        // From here on the sender gets a result code as well as the record. The reply is part of
        // the Exchange, so messages with different replies cannot share a call even if their
        // records are the same.
        Returns<KorvoItemAttrParameter>(Code, ReadItemAttr);
        Returns<KorvoItemDetailParameter>(Code, ReadItemDetail);
        Returns<KorvoItemAttackAndDefenseParameter>(Code, ReadItemAttackAndDefense);
        Returns<KorvoItemSelectMarker>(Code, ReadItemWarehouse);
        Returns<KorvoPartyUnitMarkerInDungeon>(Code, ReadCurrentPartyUnitInDungeon);
        Returns<KorvoUsefulSizeParameter>(Code, ReadItemWarehouseUsefulSize, ReadPartyWarehouseUsefulSize);
        Returns<KorvoEnterDungeonResultByJCost>(Code, IsEnterDungeon_ByJCost);
        Returns<KorvoClassLevelResult>(Code, CheckClassLevel, ModifyClassLevel);
        Returns<KorvoClassLevelEnableAttentionNumber>(Code, ReadClassLevelEnableAttentionNumber);
        // One record comes back here. ReadMissionRewardState returns the same type as a list and
        // therefore stands with the lists below.
        Returns<KorvoGiftRewardResult>(Code, GiftRewardByIndex, ReadMissionRewardStateByXID);
        Returns<KorvoDungeonNeedUnlockKeyCountResult>(Code, ReadDungeonNeedUnlockKeyCount);
        Returns<KorvoBabelDramaResult>(Code, ReadBabelDramaEnable);
        Returns<KorvoLoginBonusResult>(Code, GiftLoginBonusGoods);
        Returns<KorvoDungeonLogMessageData>(Code, ReadDungeonLogMessage);
        Returns<KorvoSynthPartyResult>(Code, ReadSynthPartyResult);
        Returns<KorvoSynthItemRecipeAttentionNumberResult>(Code, ReadSynthItemRecipeAttentionNumber);
        // The check and the execution answer with the same type of record, so the sender can read
        // both answers in the same way. The pairs below follow the same pattern.
        Returns<KorvoSynthItemResult>(Code, CheckSynthItem, ExecuteSynthItem);
        Returns<KorvoLevelupItemResult>(Code, CheckLevelupItem, ExecuteLevelupItem);
        Returns<KorvoItemEnhanceLevelResult>(Code, CheckItemEnhanceLevel, ExecuteItemEnhanceLevel);
        Returns<KorvoItemEnhanceLevelExResult>(Code, CheckItemEnhanceLevelEx, ExecuteItemEnhanceLevelEx);
        Returns<KorvoItemEnhanceAwakeResult>(Code, CheckItemEnhanceAwake, ExecuteItemEnhanceAwake);
        // This is a single record in spite of its name: the ids sit in a fixed array of 1500
        // places inside it. So it uses One and a result code, not Many and a count.
        Returns<KorvoItemEnhanceMaxLevelXIDList>(Code, ReadItemEnhanceMaxLevelCrystalXIDList);
        Returns<KorvoItemEnhanceMaxLevelResult>(Code, CheckItemEnhanceMaxLevel, ExecuteItemEnhanceMaxLevel);
        Returns<KorvoMissionAttentionNumberResult>(Code, ReadMissionStateAttentionNumber);

        // Messages with which the client sends a record to the game core.
        Sends<KorvoMainMenuResult>(Nothing, WriteMainMenuResult);
        // Like the other menu results here, this goes one way: Returned stays null and the sender
        // gets no result.
        Sends<KorvoItemMenuResult>(Nothing, WriteItemMenuResult);
        Sends<KorvoDoreoMenuResult>(Nothing, WriteDoreoMenuResult);
        Sends<KorvoSkillMenuResult>(Nothing, WriteSkillMenuResult);
        Sends<KorvoYesNoMenuResult>(Nothing, WriteYesNoMenuResult);
        Sends<KorvoStatusMenuResult>(Nothing, WriteStatusMenuResult);
        Sends<KorvoSkillShotMenuResult>(Nothing, WriteSkillShotMenuResult);
        Sends<KorvoReDownloadAssetResult>(Nothing, WriteReDownloadAssetResult);
        Sends<KorvoRideItemMenuResult>(Nothing, WriteRideItemMenuResult);
        Sends<KorvoSelectPartyTargetMenuResult>(Nothing, WriteSelectPartyTargetMenuResult);
        Sends<KorvoHealerAskMenuResult>(Nothing, WriteHealerAskMenuResult);
        Sends<KorvoWorldAreaInfoProcResult>(Nothing, WriteWorldAreaInfoProcResult);
        Sends<KorvoNativeBootParameter>(Nothing, WriteNativeBoot);
        Sends<KorvoRescueExecuteParameter>(Nothing, WriteRescueExecute);
        Sends<KorvoDungeonBoostItemParameter>(Nothing, WriteDungeonBoostItem);
        Sends<KorvoSukettoUserNameAndIdParameter>(Nothing, WriteSukettoUserNameAndId);
        // ReadAdministerGuestState returns this same type. Reading and writing are separate
        // messages, so each has its own entry with the parcel on the other side.
        Sends<KorvoAdministerGuestState>(Nothing, WriteAdministerGuestState);
        // ExecuteWantedPersonState sends the same type of record but gets a code back, so it needs
        // a separate call further down.
        Sends<KorvoWantedPersonDateParameter>(Nothing, UpdateWantedPersonState);
        Sends<KorvoMissionDateParameter>(Nothing, UpdateMissionState);
        // The two questions send the same record as EnterDungeon itself, so a sender can use one
        // filled type for asking and for entering.
        Sends<KorvoEnterDungeonParameter>(Code, EnterDungeon, IsEnterDungeon, IsEnterDungeon_Reborn);
        Sends<KorvoDeliveryDungeonParameter>(Code, ReadDeliveryDungeonRewardValue, DeliveryDungeon);
        Sends<KorvoGuildParameter>(Code, WriteGuildLevel);
        Sends<KorvoWorldAreaBookState>(Code, ModifyWorldAreaBookState);
        Sends<KorvoWritePartyUnitParameter>(Code, WritePartyUnit);
        Sends<KorvoWritePartyUnitDeliveryParameter>(Code, WritePartyUnitDelivery);
        // CheckItemEquip takes the same request but also returns a character, so it is entered as
        // a pair below.
        Sends<KorvoItemEquipParameter>(Code, ModifyItemEquip);
        Sends<KorvoConvertIndexParameter>(Code, ConvertIndexByLabel24, ConvertIndexByLabel32, ConvertIndexZbByLabel32, ConvertIndexZbFnByLabel32);
        Sends<KorvoUsedEventPointParameter>(Code, WriteUsedEventPoint);
        Sends<KorvoPayRestructurePointParameter>(Code, PayRestructurePoint);
        Sends<KorvoWantedPersonDateParameter>(Code, ExecuteWantedPersonState);
        Sends<KorvoSynthPartyParameter>(Code, CheckSynthParty, CheckSynthPartyLite, ExecuteSynthParty);
        Sends<KorvoDungeonInputChaiParameter>(Code, WriteDungeonInputChai);
        Sends<KorvoMarkMissionBingoState>(Code, WriteMarkMissionBingoState);

        // Messages that the game core answers with a list of records, or with which the client sends such a list.
        ReturnsList<KorvoWorldAreaSummaryResult>(ReadWorldAreaSummary);
        // ReturnsList sets the reply to Count, so the result is the number of records and not a
        // result code.
        ReturnsList<KorvoDungeonSummaryResult>(ReadDungeonSummary);
        // The warehouse, the worn items and the bags share one type of record, and therefore one
        // Exchange.
        ReturnsList<KorvoItemSelectMarker>(ReadItemWarehouseAll, ReadPartyItemEquip, ReadPartyUnitBagAll);
        ReturnsList<KorvoItemEquipXIDParameter>(ReadItemEquipXIDList);
        ReturnsList<KorvoHomeItemSet>(ReadHomeItem);
        ReturnsList<KorvoBoostItemSet>(ReadBoostItem);
        ReturnsList<KorvoBoostExecuteResult>(ReadBoostExecute);
        ReturnsList<KorvoOpenDailyEventResult>(ReadOpenDailyEventExecute);
        ReturnsList<KorvoPartySelectMarker>(ReadPartyWarehouseAll);
        ReturnsList<KorvoPartyUnitMarker>(ReadPartyUnitAll, ReadPartyUnitAll_SetGuest3rd);
        ReturnsList<KorvoAdministerGuestResult>(ReadAdministerGuest);
        ReturnsList<KorvoItemBagSetElementParameter>(ReadItemBagSet);
        ReturnsList<KorvoItemEquipEnableListParameter>(ReadItemEquipEnableList);
        ReturnsList<KorvoHelpParameter>(ReadHelpParameter);
        ReturnsList<KorvoGuildSkillResult>(ReadGuildSkill);
        ReturnsList<KorvoHomeItemViewListResult>(ReadHomeItemViewList);
        // The same type comes back as a single record for GiftRewardByIndex; here the sender must
        // provide for several.
        ReturnsList<KorvoGiftRewardResult>(ReadShopGoodsResult, ReadMissionRewardState);
        ReturnsList<KorvoXTitleResult>(ReadXTitle);
        ReturnsList<KorvoNoticeEventResult>(UpdateNoticeEvent);
        ReturnsList<KorvoWantedPersonStateParameter>(ReadWantedPersonState);
        ReturnsList<KorvoBrennikGiftItem>(ReadAndClearBrennikGiftItem);
        ReturnsList<KorvoSynthItemIndexParameter>(ReadSynthItemRecipeIndexList);
        // The three lists of items to enhance have the same form.
        // ReadItemEnhanceMaxLevelCrystalXIDList does not belong here, because it returns one large
        // record.
        ReturnsList<KorvoItemEnhanceXID>(ReadItemEnhanceLevelXIDList, ReadItemEnhanceAwakeXIDList, ReadItemEnhanceMaxLevelXIDList);
        ReturnsList<KorvoMissionStateParameter>(ReadMissionState);
        ReturnsList<KorvoMissionBingoState>(ReadMissionBingoState);
        SendsList<KorvoMoveItemWarehouseToPartyUnitParameter>(Code, MoveItemWarehouseToPartyUnitEx);
        // ReadHomeItem returns the same type of list, but with a count. Writing and deleting give
        // no result.
        SendsList<KorvoHomeItemSet>(Nothing, WriteHomeItem, DeleteHomeItem);
        SendsList<KorvoItemBagSetElementParameter>(Nothing, WriteItemBagSet);
        SendsList<KorvoShopGoodsParameter>(Code, GiftShopGoods);

        // Messages that send a record and return a record of the same type.
        Add(new(Code) { Sent = new One<KorvoHomeItemSet>(), Returned = new One<KorvoHomeItemSet>() }, UpperOrLowerHomeItem);
        // Both parcels are checked against the same object, so the sender passes one record that
        // holds the question and also takes the answer.
        Add(new(Code) { Sent = new One<KorvoTestStringParameter>(), Returned = new One<KorvoTestStringParameter>() }, TestString);
        // The same pattern with a list: the records go out, come back, and the result is their
        // number.
        Add(new(Count) { Sent = new Many<KorvoPartyOnGroundResult>(), Returned = new Many<KorvoPartyOnGroundResult>() }, CheckPartyOnGround);
        // With this reply the record may be read only after the code has turned out to be 0.
        // Entries with Code do not state such a condition.
        Add(new(CodeOrRecords) { Returned = new One<KorvoItemBreakForecastResult>() }, ForecastItemBreak);
        Add(new(CodeOrRecords) { Returned = new One<KorvoItemBreakResult>() }, ExecuteItemBreak);

        // Messages with a question. The sender passes an array with two records: the question, and an empty one for the answer.
        Pair<KorvoItemEquipParameter, KorvoCreatureAttrParameterOnGround>(CheckItemEquip);
        // The sender's array has a KorvoItemProductParameter at position 0 and a
        // KorvoItemProductResult at position 1.
        Pair<KorvoItemProductParameter, KorvoItemProductResult>(ReadItemProduct);
        Pair<KorvoCreatureProductParameter, KorvoCreatureProductResult>(ReadCreatureProduct);
        Pair<KorvoPartyLimitterParameter, KorvoPartyLimitterResult>(CheckPartyLimitter, ExecutePartyLimitter);
        Pair<KorvoPartyAwakeParameter, KorvoPartyAwakeResult>(CheckPartyAwake, ExecutePartyAwake);
        // The question type is also sent alone by UpdateMissionState, and the answer type is also
        // returned alone by GiftRewardByIndex; only this message joins them.
        Pair<KorvoMissionDateParameter, KorvoGiftRewardResult>(GiftMissionReward);

        // Messages that the game core answers with a character and the three items that the character wears.
        Add(new(Nothing) { Returned = WithItems<KorvoPartySelectMarker>() }, ReadPrivateRoom);
        // Differs from ReadPrivateRoom only in the type of the character at position 0; the three
        // items after it are the same.
        Add(new(Nothing) { Returned = WithItems<KorvoCreatureAttrParameterOnGround>() }, ReadPrivateRoom2);
    }

    /// <summary>
    /// Sets neither a parcel nor LengthAt, so Fits puts no condition on the sender's object.
    /// </summary>
    static void Numbers(Reply reply, params KorvoConst.MsgV8[] messages) => Add(new(reply), messages);
    /// <summary>
    /// With LengthAt set, Fits demands a uint[] and refuses null. For example, Words(3,
    /// ReadItemIndexList) means that the argument with index 3, the last of the four, holds the
    /// length.
    /// </summary>
    static void Words(int lengthAt, params KorvoConst.MsgV8[] messages) => Add(new(Code) { LengthAt = lengthAt }, messages);

    /// <summary>
    /// T must be a class that implements IKorvo and has a public constructor without parameters.
    /// The caller chooses the reply, because some answers come with a result code and others
    /// without.
    /// </summary>
    static void Returns<T>(Reply reply, params KorvoConst.MsgV8[] messages) where T : class, IKorvo, new() =>
        Add(new(reply) { Returned = new One<T>() }, messages);

    /// <summary>
    /// The mirror of Returns: the record goes into Sent, and the only answer is the reply.
    /// </summary>
    static void Sends<T>(Reply reply, params KorvoConst.MsgV8[] messages) where T : class, IKorvo, new() =>
        Add(new(reply) { Sent = new One<T>() }, messages);

    /// <summary>
    /// Takes no reply, because the result of these messages is the number of records.
    /// </summary>
    static void ReturnsList<T>(params KorvoConst.MsgV8[] messages) where T : class, IKorvo, new() =>
        Add(new(Count) { Returned = new Many<T>() }, messages);

    /// <summary>
    /// Unlike ReturnsList it takes a reply, since the sender already knows how many records it
    /// sends.
    /// </summary>
    static void SendsList<T>(Reply reply, params KorvoConst.MsgV8[] messages) where T : class, IKorvo, new() =>
        Add(new(reply) { Sent = new Many<T>() }, messages);

    /// <summary>
    /// The numbers 0 and 1 are the places of the question and the answer in the sender's array.
    /// They must differ, because Fits checks both parcels against that one array.
    /// </summary>
    static void Pair<TSent, TReturned>(params KorvoConst.MsgV8[] messages) where TSent : class, IKorvo, new() where TReturned : class, IKorvo, new() =>
        Add(new(Code) { Sent = new Several(0, new One<TSent>()), Returned = new Several(1, new One<TReturned>()) }, messages);

    /// <summary>
    /// Describes an array of four: the character at position 0 and the items at positions 1 to 3.
    /// The order of the arguments is the order in the array.
    /// </summary>
    static Several WithItems<T>() where T : class, IKorvo, new() =>
        new(0, new One<T>(), new One<KorvoItemSelectMarker>(), new One<KorvoItemSelectMarker>(), new One<KorvoItemSelectMarker>());

    /// <summary>
    /// All helpers end here. The messages of one call share a single Exchange object, which works
    /// because its properties can be set only at creation.
    /// </summary>
    static void Add(Exchange exchange, params KorvoConst.MsgV8[] messages)
    {
        // Dictionary.Add throws an ArgumentException if the message is already there. Assigning
        // through the indexer would instead let a later entry silently replace an earlier one.
        foreach (var message in messages) exchanges.Add(message, exchange);
    }
}
