using Quorlane.Client.Backend;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Dungeon;

/// <summary>Lets a party enter a dungeon. Locks the screen from the first step on, so that the player cannot enter twice.</summary>
public static partial class DungeonEntering
{
    const int KeyLength = 20;
    const float MusicFade = 1;

    static GameData Data => GameData.Instance;
    static UiaData Server => UiaData.Instance;

    public sealed class EnterDungeonOption
    {
        public bool NoFadeout { get; init; }
        public bool NoSound { get; init; }
        public bool NoBoostDialog { get; init; }

        /// <summary>The boost items that are used up at the start of the run, four at most.</summary>
        public dg.item.Index[] UseItem { get; init; } = [];

        /// <summary>Whether the helper of the first dungeons is added again if it is missing.</summary>
        public bool RestoreHelperForTutorial { get; init; }

        /// <summary>Whether the player has to confirm if a member has no weapon. Despite the name of this option, nothing is rented.</summary>
        public bool RentalCheck { get; init; }

        /// <summary>Whether the story sends the party. The usual checks, questions and costs are then left out.</summary>
        public bool IsStory { get; init; }
    }

    /// <summary>Enters a dungeon. If a check fails or the player cancels, the promise resolves, and he stays in the hub.</summary>
    /// <param name="rescueId">The rescue request that the party answers; below 0 for a normal run.</param>
    public static Promise EnterDungeon(dg.dungeon.Index dungeonIndex, int partyIndex, UiaOtherPlayer? helper, int rescueId, bool usePortal, EnterDungeonOption opt) =>
        Enter(dungeonIndex, partyIndex, helper, rescueId, usePortal, opt).AsPromise().WithScreenLock();

    /// <summary>Returns the index of the first party that can enter the dungeon without a helper; null if no party can.</summary>
    public static int? FindPartyFor(dg.dungeon.Index dungeon)
    {
        for (int partyIndex = 0; partyIndex < Characters.GroundCharcterPartyEdit.c_PartyPresetMax; partyIndex++)
            if (CanEnterAlone(partyIndex, dungeon)) return partyIndex;
        return null;
    }

    static bool CanEnterAlone(int partyIndex, dg.dungeon.Index dungeon)
    {
        // This only checks whether the party may enter, and does not begin a run. So any key and seed will do.
        string anyKey = new('0', KeyLength);
        var result = Data.EnterDungeon(dungeon, (short)partyIndex, anyKey, seedValue: 0, floor: 1, usePortal: false, checkOnly: true, isRescue: false);
        return result is ResultCode.NoError or ResultCode.EnterDungeonError_AlreadyRiskDungeon or ResultCode.EnterDungeonError_AlreadyNoRiskDungeon;
    }

    static async Routine Enter(dg.dungeon.Index chosenIndex, int partyIndex, UiaOtherPlayer? helper, int rescueId, bool usePortal, EnterDungeonOption opt)
    {
        bool isRescue = rescueId >= 0;
        await Wait.For(() => !ScenarioScriptManager.Instance.IsTaskExecution);
        var dungeon = Data.GetDungeonDataInfo(chosenIndex);
        var enteredVersion = FindVersionToEnter(dungeon);
        string key = Guid.NewGuid().ToString("N")[..KeyLength];
        uint seed = (uint)Fate.Dice().NextInt64(1L << 32);
        int floor = usePortal ? dungeon.TotalState.portalOpenFloor : 1;

        var clock = Server.AdjustClientTime();
        await clock.Settled();
        if (!clock.IsResolved) return;
        bool ignoresNewDay = enteredVersion != chosenIndex || opt.IsStory || Data.IsAgingMode();
        if (!ignoresNewDay && Server.CheckDayChangeForHome())
        {
            await GoHomeForNewDay();
            return;
        }
        if (!opt.IsStory)
        {
            if (!await checkPartyStatus(Data.GetDungeonDataInfo(enteredVersion), partyIndex, key, seed, floor, usePortal, isRescue)) return;
            if (!await CheckAndConfirmEnterDungeon(dungeon, partyIndex, isRescue, opt.RentalCheck, helper != null)) return;
        }

        var rescue = isRescue ? await FindRescueRequest(rescueId) : null;
        if (isRescue && rescue == null)
        {
            GroundMain.SetFrame("/menu/MapRescueList", new() { ClearHistory = true });
            return;
        }
        if (!opt.IsStory && !await Pay(dungeon, isRescue)) return;
        floor = rescue?.RescueRequest.StartFloorIndex ?? floor;
        if (opt.IsStory) ReplaceMissingItems();

        int stamina = isRescue || opt.IsStory ? 0 : dungeon.GetUseStamina();
        var entry = Server.SaveGameDataJSONtoServerForDungeonEnter(EnterInCore, stamina, helper, rescue);
        await entry.Settled();
        if (!entry.IsResolved)
        {
            UncountEntry(dungeon);
            await TellWhyRefused(entry.Error!);
            return;
        }
        SoundSystem.Instance.StopBgm(channel: 0, MusicFade);
        int keys = dungeon.GetUseKeyCount();
        if (keys > 0) Server.SendLogReleaseDungeon(chosenIndex, ItemIndex.UNLOCK_KEY, keys);
        if (!opt.NoSound) SoundSystem.Instance.PlaySe("SE_MO_STAIR");
        if (!opt.NoFadeout) await FadeOut();
        await OpenDungeon();

        void EnterInCore()
        {
            if (rescue != null) Data.WriteRescueExecute(rescue.GetKorvoRescueExecuteParameter());
            AddHelperIfUsable();
            GiveItemsToParty();
            // Add the helper ("Suketto") of the first dungeons again, in case he is missing after an error.
            if (opt.RestoreHelperForTutorial) Data.SetEmergencySukettoForTutorialError();
            // A lesson may have turned off saving. Turn it on again for the run.
            Server.DoNotSavePlayerData = false;
            // New players enter a version of the chosen dungeon with a tutorial.
            Data.EnterDungeon(enteredVersion, (short)partyIndex, key, seed, floor, usePortal, checkOnly: false, isRescue);
            // A secret area can only be entered once, so remove it from those that were found. Rescuers do not use it up.
            if (!isRescue) Server.Player.FriendDungeon.DeleteDiscoveredArea((int)dungeon.AreaId);
        }

        void AddHelperIfUsable()
        {
            // Helpers that the game itself provides (IsAdministerNPC) can only be used a few times a day.
            bool isHelperUsedUp = helper is { IsAdministerNPC: true } && !helper.CanUseAdministerNPC();
            AddHelper(chosenIndex, isHelperUsedUp ? null : helper, partyIndex);
        }

        // Gives the party the items that the player has packed, and the boost items that it uses up in this run.
        void GiveItemsToParty()
        {
            Data.MoveItemWarehouseToPartyUnit(partyIndex);
            Data.WriteDungeonBoostItem((world.area.Index)dungeon.AreaId, opt.UseItem);
        }
    }

    /// <summary>Replaces packed items that are no longer there by others of the same kind, because stories begin without the packing screen.</summary>
    static void ReplaceMissingItems()
    {
        Data.RefreshWarehouse();
        Data.GetCurrentItemBagSet();
    }

    /// <summary>Tells the player why the party could not enter. Errors of the server were shown already.</summary>
    static async Routine TellWhyRefused(Exception refusal)
    {
        if (refusal is KorvoAPIException core) await CheckResult(core.ResultCode);
        else if (refusal is not (SkError or OperationCanceledException)) await Server.ToBootstrap(BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", refusal.Message));
    }

    /// <summary>Continues a run that the player has interrupted.</summary>
    public static Promise EnterDungeonWithResume(dg.dungeon.Index dungeonIndex) => Resume(dungeonIndex).AsPromise().WithScreenLock();

    static async Routine Resume(dg.dungeon.Index dungeonIndex)
    {
        var party = FindSuspendedParty(dungeonIndex);
        if (party == null)
        {
            const string NoSuchRun = "-1";
            await Server.DialogNotice(BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", NoSuchRun));
            return;
        }
        var entry = Server.ChangeAndSave(() => Data.EnterDungeon_Suspend(party.unitIndex));
        await entry.Settled();
        // Make the home screen load new data from the server when it next opens, even if its data are only a short time old.
        Server.ResetLastDataUpdateForHome();
        if (!entry.IsResolved)
        {
            await TellWhyRefused(entry.Error!);
            return;
        }
        SoundSystem.Instance.StopBgm(channel: 0, MusicFade);
        await FadeOut();
        SoundSystem.Instance.PlaySe("SE_MO_STAIR");
        await OpenDungeon();
    }

    static KorvoPartyUnitMarker? FindSuspendedParty(dg.dungeon.Index dungeonIndex)
    {
        var suspended = Data.ReadPartyUnitAll().Where(party => GameData.IsSuspend((PartyUnitPlayingStatus)party.status));
        return suspended.LastOrDefault(party => dg.dungeon.DataInfo.IsSameIndex((dg.dungeon.Index)party.dungeonIndex, dungeonIndex));
    }

    /// <summary>Returns the dungeon that the party really enters: for the first two dungeons of the story, a version for new players.</summary>
    public static dg.dungeon.Index FindVersionToEnter(dg.dungeon.DataInfo dungeon)
    {
        const int FirstStoryDungeon = DungeonIndex.D11001, SecondStoryDungeon = DungeonIndex.D11002;
        const int FirstForNewPlayers = DungeonIndex.D01050, SecondForNewPlayers = DungeonIndex.D01051;
        if (dungeon.IsCleared()) return dungeon.DungeonIndex;
        // Until the player has cleared them, the first two dungeons of the story are replaced by versions with a tutorial.
        return (int)dungeon.DungeonIndex switch
        {
            FirstStoryDungeon => (dg.dungeon.Index)FirstForNewPlayers,
            SecondStoryDungeon => (dg.dungeon.Index)SecondForNewPlayers,
            _ => dungeon.DungeonIndex,
        };
    }

    static async Routine GoHomeForNewDay()
    {
        await CommonDialog.Open(CommonDialog.Option.NOTICE_YES.WithUnlock().Unasked(), Words.Of(BRENNIK_DIALOG_MSG_BACK_HOME));
        Server.SetDayChanged(true);
        GroundMain.SetFrame($"menu/SchoolTop?datechange={SkUtil.ToUnixTime(GameData.GetNow())}", new() { NoDayChangeCheck = true });
    }

    static async Routine<UiaCacheRescueCall.CRescueCall?> FindRescueRequest(int rescueId)
    {
        var call = Server.GetRescueCallByRescueId(rescueId);
        await call.Settled();
        return call.IsResolved ? call.Value : null;
    }

    /// <summary>Adds the helper to the party, and saves which player has lent it, because he gets a reward after the run.</summary>
    static void AddHelper(dg.dungeon.Index dungeon, UiaOtherPlayer? helper, int partyIndex)
    {
        // "Guest" and "Suketto" are other words for the helper.
        Server.Player.DungeonGuest.SetLastUsedGuest(dungeon, helper);
        if (helper == null) return;
        var owner = helper.PublicData;
        string helperAsJson = owner.GetNativeJson();
        Data.WriteSukettoFromPcJSON(helperAsJson, partyIndex);
        // ForeignerMode tells whether the owner is a friend, a member of the same guild, or a stranger.
        byte relationToOwner = helper.ForeignerMode;
        Data.WriteFriendUserName(owner.Name, helper.PlayerId, helper.IsNPC ? 1 : 0, relationToOwner, owner.GuildRank);
        // Helpers that the game itself provides can only be used a few times a day, so count this use.
        if (helper.IsAdministerNPC) helper.AdministerNPCCountDayIncrement();
    }

    /// <summary>Subtracts a failed entry from the daily count of entries.</summary>
    static void UncountEntry(dg.dungeon.DataInfo dungeon)
    {
        bool hasLimit = Server.GetEnteringRestrictionStatus(dungeon.DungeonIndex) != SkConst.EDungeonRestrictionState.NONE;
        if (hasLimit) Server.Player.RestrictionDungeon.DecrementEnteringInfo(dungeon.DungeonIndex);
    }

    static async Routine FadeOut()
    {
        Fader.Instance.Fadeout(Fader.ColorType.BLACK, Fader.DefaultSec, FadeConst.Pattern.TOP);
        await Fader.Instance.WaitAll();
        Fader.Instance.RequestEnableLoading(true);
    }

    static async Routine OpenDungeon()
    {
        // If a script is still explaining the hub to the player, stop it.
        if (ScenarioScriptManager.Instance.IsTaskExecution) ScenarioScriptManager.Instance.CallFunction("Task_Kill");
        GroundMain.FinishGroundMain();
        GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.DUNGEON);
        await GameSceneManager.Instance.WaitChangeMainScene();
    }
}
