using Quorlane.Client.Characters;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>Selects another party while the player's usual party is away or in hospital.</summary>
static class StandIns
{
    internal const string Chosen = "StandIns.Chosen";
    const string Replaced = "StandIns.Replaced";
    const int NoParty = -1;

    static GameData Data => GameData.Instance;
    static KeyValueStore Settings => KeyValueStore.Shared;
    static IEnumerable<int> PartyIndexes => Enumerable.Range(0, GroundCharcterPartyEdit.c_PartyPresetMax);

    /// <summary>The index of the player's usual party. When the player selects a party by hand, this party becomes the usual one.</summary>
    static int UsualParty
    {
        get
        {
            bool isStandInSelected = Settings.GetInt(Chosen, NoParty) == Data.currentPrisetNo;
            return isStandInSelected ? Settings.GetInt(Replaced, NoParty) : Data.currentPrisetNo;
        }
    }

    /// <summary>Selects another party temporarily, for example to equip it for an errand. The usual party stays the same.</summary>
    public static void SelectTemporarily(int party)
    {
        Settings.Set(Replaced, UsualParty);
        Settings.Set(Chosen, party);
        Data.currentPrisetNo = party;
    }

    /// <summary>Selects the next or the previous party, which becomes the player's usual one.</summary>
    /// <param name="dir">1 for the next party, -1 for the previous one.</param>
    public static void SelectNeighbour(int dir)
    {
        const int PartyCount = GroundCharcterPartyEdit.c_PartyPresetMax;
        MakeUsual((Data.currentPrisetNo + dir + PartyCount) % PartyCount);
    }

    /// <summary>Returns whether a healthy character is at home. Characters that only serve as material do not count.</summary>
    public static bool HasHealthyCharacter() =>
        Data.GetPartyWarehouse().Exists(friend => friend.GetCompositType() == dg.creature.CompositType.COMPOSIT_TYPE_NORMAL && !friend.IsSearch() && !friend.IsInHospital());

    /// <summary>Selects the party that the player normally uses, after another party has replaced it for a while.</summary>
    public static void SelectUsual() => MakeUsual(UsualParty);

    static void MakeUsual(int party)
    {
        if (party != Data.currentPrisetNo) Data.currentPrisetNo = party;
        ForgetStandIn();
    }

    static void ForgetStandIn() => Settings.Set(Chosen, NoParty);

    /// <summary>Selects a party that can go into a dungeon: the usual one, another one, or a new one of characters at home.</summary>
    /// <returns>False if no party can go now, or if the player must first welcome the usual party back from its errand.</returns>
    public static async Routine<bool> TrySelectReadyParty(dg.dungeon.Index dungeon)
    {
        await UpdateParties();
        // A party that is back from its errand can only go again after the player has welcomed it.
        bool isBackFromErrand = GroundDispatchUtil.IsBack(Data.GetPartyUnit(UsualParty)!.GetMemberPlayingStatus());
        if (isBackFromErrand)
        {
            SelectUsual();
            return false;
        }
        if (IsReady(UsualParty))
        {
            SelectUsual();
            return true;
        }
        // If another party stands in for the usual one, the stand-in is selected, and UsualParty is still the usual one.
        bool isStandInSelected = UsualParty != Data.currentPrisetNo;
        if (isStandInSelected && IsReady(Data.currentPrisetNo)) return true;
        bool isUsualPartySelected = !isStandInSelected;
        // An earlier stand-in does not matter any more, because the usual party is selected again.
        if (isUsualPartySelected) ForgetStandIn();
        return TrySelectOtherParty(dungeon);
    }

    static async Routine UpdateParties()
    {
        if (Data.GetHospitalizationPartyStatus().Count > 0) await UiaData.Instance.UpdateHospitalizationStatus().Settled();
        Data.UpdatePartyWarehouse(detail: false);
        Data.UpdatePartyUnitAll();
    }

    /// <summary>Selects another party as a stand-in. If the usual party has no members, the other party becomes the usual one.</summary>
    /// <returns>False if no party can enter a dungeon now.</returns>
    static bool TrySelectOtherParty(dg.dungeon.Index dungeon)
    {
        // Count the members of the usual party now, because FindOrFormParty can put new members into an empty party.
        bool hasUsualMembers = Data.GetPartyUnit(UsualParty)!.GetMenberCount() > 0;
        int party = FindOrFormParty(dungeon);
        if (party == NoParty) return false;
        if (hasUsualMembers)
        {
            SelectTemporarily(party);
            NotificationWindow.Current?.ShowMessage(Words.Of(MAP_FRIEND_SELECT__STAND_INS, ("usual", NameOf(UsualParty)), ("others", NameOf(party))));
        }
        else MakeUsual(party);
        return true;
    }

    /// <summary>Returns the index of the first party that can enter a dungeon, or of a new one; <see cref="NoParty"/> if no party can go now.</summary>
    static int FindOrFormParty(dg.dungeon.Index dungeon)
    {
        int party = PartyIndexes.Where(IsReady).FirstOrDefault(NoParty);
        if (party != NoParty) return party;
        // If a party is back from its errand, the player only has to welcome it. So do not form a new party.
        bool isErrandFinished = GroundDispatchUtil.GetDispatchRemainTime() == 0;
        return isErrandFinished ? NoParty : FormNewParty(dungeon);
    }

    /// <summary>Suggests an easier dungeon if another party replaces the usual one and is much too weak for this dungeon.</summary>
    public static async Routine OfferEasierDungeonIfTooWeak(dg.dungeon.DataInfo dungeon)
    {
        int selectedParty = Data.currentPrisetNo;
        bool isStandIn = selectedParty != UsualParty;
        int level = AverageLevelOf(selectedParty);
        // The average level of the party must be at least two thirds of the dungeon's level.
        bool isStrongEnough = level * 3 >= dungeon.ClearDifficulty * 2;
        if (!isStandIn || isStrongEnough) return;
        // TOKYO is the world of the main story, and difficulty 0 is the normal one.
        var easierDungeon = Data.GetWorldAreaDataInfoList((world.Index)Const.WorldIndex.TOKYO).SelectMany(area => area.GetDungeonsByDifficulty(0))
            .Where(other => other.IsCleared() && other.ClearDifficulty < dungeon.ClearDifficulty)
            .OrderBy(other => Math.Abs(other.ClearDifficulty - level)).FirstOrDefault();
        if (easierDungeon == null) return;
        string text = Words.Of(MAP_FRIEND_SELECT__DIALOG_TOO_EARLY,
            ("others", NameOf(selectedParty)), ("level", dungeon.ClearDifficulty), ("dungeon", easierDungeon.Name));
        bool goesToEasier = await Ask(MAP_FRIEND_SELECT__BUTTON_GROW, MAP_FRIEND_SELECT__BUTTON_GO_ON, text);
        if (goesToEasier) GroundMain.SetFrame($"menu/MapFriendSelect?Dungeon={easierDungeon.Index}");
    }

    /// <summary>Helps the player if no party can go: offers to form a new one, to discharge patients, or to get new characters.</summary>
    /// <returns>Whether characters have left hospital; false after all other kinds of help.</returns>
    public static async Routine<bool> HelpToGetParty(dg.dungeon.Index dungeon)
    {
        // If a party has finished its errand, bring it home. This party can then enter the dungeon, so the player needs no other help.
        if (GroundDispatchUtil.BringFinishedPartyHome()) return false;
        if (HasHealthyCharacter())
        {
            await OfferPartyScreen(dungeon);
            return false;
        }
        var patients = FindPatientsToDischarge();
        if (patients != null) return await OfferDischarge(patients);
        bool canDischargeWholeParty = Data.GetDischargeAllCount() > 0 && Data.GetHospitalizationPartyStatus().Count > 0;
        if (canDischargeWholeParty) return await HospitalLeave.OfferToAll();
        await OfferLottery();
        return false;
    }

    /// <summary>Offers to open the screen where the player changes parties.</summary>
    static async Routine OfferPartyScreen(dg.dungeon.Index dungeon)
    {
        if (await Ask(MAP_FRIEND_SELECT__BUTTON_PARTIES, MAP_FRIEND_SELECT__BUTTON_CLOSE, Words.Of(MAP_FRIEND_SELECT__DIALOG_NO_PARTY)))
            GroundMain.Instance?.OnOldFrameMapOpenCharcterPartyMenu((uint)dungeon);
    }

    /// <summary>Offers to let patients leave hospital early, for one item each. Returns whether they have left.</summary>
    static async Routine<bool> OfferDischarge(int[] patients)
    {
        string text = Words.Of(MAP_FRIEND_SELECT__DIALOG_ALL_REST, ("n", patients.Length));
        if (!await Ask(MAP_FRIEND_SELECT__BUTTON_DISCHARGE, MAP_FRIEND_SELECT__BUTTON_CLOSE, text)) return false;
        bool? usedItems = await HospitalLeave.Discharge(patients, (dg.item.Index)Const.ItemIndex.DISCHARGE_ONE);
        bool haveLeftHospital = usedItems != null;
        return haveLeftHospital;
    }

    /// <summary>Offers to open the lottery, where the player gets new characters.</summary>
    static async Routine OfferLottery()
    {
        bool goesToLottery = await Ask(MAP_FRIEND_SELECT__BUTTON_ROSTER, MAP_FRIEND_SELECT__BUTTON_CLOSE, Words.Of(MAP_FRIEND_SELECT__DIALOG_NOBODY_LEFT));
        if (goesToLottery) GroundMain.SetFrame("gacha/GachaTop");
    }

    /// <summary>Finds the first party that the player's items can free from hospital. Returns the ids of its patients; null if none.</summary>
    static int[]? FindPatientsToDischarge()
    {
        foreach (int party in PartyIndexes)
        {
            var unit = Data.GetPartyUnit(party)!;
            // Skip the party if it is away, or if some of its members are away with another party.
            bool isPartyAtHome = unit.PlayingStatus == Const.PartyUnitPlayingStatus.OnGround;
            if (!isPartyAtHome || unit.GetMemberPlayingStatus() != Const.PartyUnitPlayingStatus.OnGround) continue;
            int[] patients = [.. unit.GetMemberPartyList(updateStatus: false).Where(member => member.IsInHospital()).Select(member => member.GetUniqueId())];
            if (patients.Length == 0) continue;
            int dischargeItems = Data.GetDischargeOneCount();
            if (patients.Length <= dischargeItems) return patients;
        }
        return null;
    }

    static async Routine<bool> Ask(MESSAGE_MD_COMMON yes, MESSAGE_MD_COMMON no, string text)
    {
        var option = CommonDialog.Option.CONFIRM_YES_NO;
        option.ButtonOk = Words.Of(yes);
        option.ButtonCancel = Words.Of(no);
        return await CommonDialog.Open(option, text) == 0;
    }

    static int AverageLevelOf(int party)
    {
        var members = Data.GetPartyUnit(party)!.GetMemberPartyList(updateStatus: true).Where(member => member.IsCharacterEnable());
        return (int)members.Select(member => member.GetLevel()).DefaultIfEmpty().Average();
    }

    static bool IsReady(int party) => Data.GetPartyUnit(party) is { } unit && unit.GetMenberCount() > 0 && GroundMapFriendSelect.IsPartyAvailable(unit);

    /// <summary>Forms a party of characters who are at home, in the first empty party slot.</summary>
    /// <returns>The index of the party; <see cref="NoParty"/> if no slot is empty, or if the new party cannot go.</returns>
    static int FormNewParty(dg.dungeon.Index dungeon)
    {
        // Use the first party that has no members yet.
        int newParty = PartyIndexes.Where(index => Data.GetPartyUnit(index)!.GetMenberCount() == 0).FirstOrDefault(NoParty);
        if (newParty == NoParty) return NoParty;
        Data.SetupPartyUnitRecommended(newParty, dungeon);
        Data.SetupEquipItemRecommended(newParty, dungeon);
        Data.UpdatePartyUnit(newParty);
        return IsReady(newParty) ? newParty : NoParty;
    }

    static string NameOf(int party) => UiaData.Instance.Player.PlayerTeam.GetName(party);
}
