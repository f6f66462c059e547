using Quorlane.Client.Characters;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>While the party that usually goes is out or unwell, others take its place. It goes again as soon as it can.</summary>
static class StandIns
{
    internal const string Chosen = "StandIns.Chosen";
    const string Replaced = "StandIns.Replaced";
    const int Nobody = -1;

    static GameData Data => GameData.Instance;
    static KeyValueStore Settings => KeyValueStore.Shared;
    static IEnumerable<int> Parties => Enumerable.Range(0, GroundCharcterPartyEdit.c_PartyPresetMax);

    /// <summary>Whoever has turned to another party by hand means that one.</summary>
    static int Usual => Settings.GetInt(Chosen, Nobody) == Data.currentPrisetNo ? Settings.GetInt(Replaced, Nobody) : Data.currentPrisetNo;

    /// <summary>Chooses another party for now, such as for an errand.</summary>
    public static void TurnTo(int party)
    {
        Settings.Set(Replaced, Usual);
        Settings.Set(Chosen, party);
        Data.currentPrisetNo = party;
    }

    /// <summary>The player means another party from now on.</summary>
    /// <param name="dir">Pages forward or back.</param>
    public static void Turn(int dir) => Mean((Data.currentPrisetNo + dir + GroundCharcterPartyEdit.c_PartyPresetMax) % GroundCharcterPartyEdit.c_PartyPresetMax);

    /// <summary>Somebody who can go is at home and well.</summary>
    public static bool IsAnybodyWell() =>
        Data.GetPartyWarehouse().Exists(friend => friend.GetCompositType() == dg.creature.CompositType.COMPOSIT_TYPE_NORMAL && !friend.IsSearch() && !friend.IsInHospital());

    /// <summary>The party that usually goes is the chosen one again.</summary>
    public static void TurnBack() => Mean(Usual);

    static void Mean(int party)
    {
        if (party != Data.currentPrisetNo) Data.currentPrisetNo = party;
        Settings.Set(Chosen, Nobody);
    }

    /// <summary>Turns to a party that can go. Where there is none, those who are at home form one. Nobody new takes the place of whoever has only to be welcomed.</summary>
    /// <returns>False when nobody is left, or somebody should be welcomed first.</returns>
    public static async Routine<bool> Find(dg.dungeon.Index dungeon)
    {
        if (Data.GetHospitalizationPartyStatus().Count > 0) await UiaData.Instance.UpdateHospitalizationStatus().Settled();
        Data.UpdatePartyWarehouse(false);
        Data.UpdatePartyUnitAll();
        var usual = Data.GetPartyUnit(Usual)!;
        bool isBack = GroundDispatchUtil.IsBack(usual.GetMemberPlayingStatus()), isAnybodyReplaced = usual.GetMenberCount() > 0;
        if (IsReady(Usual) || isBack || Usual == Data.currentPrisetNo) TurnBack();
        if (isBack || IsReady(Data.currentPrisetNo)) return !isBack;
        int party = Parties.Where(IsReady).FirstOrDefault(Nobody);
        if (party < 0 && GroundDispatchUtil.GetDispatchRemainTime() != 0) party = Form(Parties.Where(place => Data.GetPartyUnit(place)!.GetMenberCount() == 0).FirstOrDefault(Nobody), dungeon);
        if (party < 0) return false;
        if (isAnybodyReplaced)
        {
            TurnTo(party);
            NotificationWindow.Current?.ShowMessage(Words.Of(MAP_FRIEND_SELECT__STAND_INS, ("usual", NameOf(Usual)), ("others", NameOf(party))));
        }
        else Mean(party);
        return true;
    }

    /// <summary>Whoever only goes on would send beginners into the deep: there are places where they can grow.</summary>
    public static async Routine OfferEasierPlace(dg.dungeon.DataInfo dungeon)
    {
        const int Share = 2, Of = 3;
        int level = LevelOf(Data.currentPrisetNo);
        if (Usual == Data.currentPrisetNo || level * Of >= dungeon.ClearDifficulty * Share) return;
        var easier = Data.GetWorldAreaDataInfoList((world.Index)Const.WorldIndex.TOKYO).SelectMany(area => area.GetDungeonsByDifficulty(0))
            .Where(other => other.IsCleared() && other.ClearDifficulty < dungeon.ClearDifficulty)
            .OrderBy(other => Math.Abs(other.ClearDifficulty - level)).FirstOrDefault();
        if (easier == null) return;
        if (await Ask(MAP_FRIEND_SELECT__BUTTON_GROW, MAP_FRIEND_SELECT__BUTTON_GO_ON, Words.Of(MAP_FRIEND_SELECT__DIALOG_TOO_EARLY,
                ("others", NameOf(Data.currentPrisetNo)), ("level", dungeon.ClearDifficulty), ("dungeon", easier.Name))))
                GroundMain.SetFrame($"menu/MapFriendSelect?Dungeon={easier.Index}");
    }

    /// <summary>
    /// No party is left. Those who are well can form another one; else some can leave hospital at once, if the player has what it takes, or the roster knows others.
    /// </summary>
    /// <returns>True when somebody is back.</returns>
    public static async Routine<bool> BringBack(dg.dungeon.Index dungeon)
    {
        if (GroundDispatchUtil.WelcomeWhoIsBack()) return false;
        if (IsAnybodyWell())
        {
            if (await Ask(MAP_FRIEND_SELECT__BUTTON_PARTIES, MAP_FRIEND_SELECT__BUTTON_CLOSE, Words.Of(MAP_FRIEND_SELECT__DIALOG_NO_PARTY)))
                GroundMain.Instance?.OnOldFrameMapOpenCharcterPartyMenu((uint)dungeon);
            return false;
        }
        var resting = Parties.Select(party => Data.GetPartyUnit(party)!)
            .Where(unit => unit.PlayingStatus == Const.PartyUnitPlayingStatus.OnGround && unit.GetMemberPlayingStatus() == Const.PartyUnitPlayingStatus.OnGround)
            .Select(unit => unit.GetMemberPartyList(false).Where(member => member.IsInHospital()).Select(member => member.GetUniqueId()).ToArray())
            .FirstOrDefault(members => members.Length > 0 && members.Length <= Data.GetDischargeOneCount());
        if (resting != null)
            return await Ask(MAP_FRIEND_SELECT__BUTTON_DISCHARGE, MAP_FRIEND_SELECT__BUTTON_CLOSE, Words.Of(MAP_FRIEND_SELECT__DIALOG_ALL_REST, ("n", resting.Length)))
                && await HospitalLeave.Discharge(resting, (dg.item.Index)Const.ItemIndex.DISCHARGE_ONE) != null;
        if (Data.GetDischargeAllCount() > 0 && Data.GetHospitalizationPartyStatus().Count > 0) return await HospitalLeave.OfferToAll();
        if (await Ask(MAP_FRIEND_SELECT__BUTTON_ROSTER, MAP_FRIEND_SELECT__BUTTON_CLOSE, Words.Of(MAP_FRIEND_SELECT__DIALOG_NOBODY_LEFT))) GroundMain.SetFrame("gacha/GachaTop");
        return false;
    }

    static async Routine<bool> Ask(MESSAGE_MD_COMMON yes, MESSAGE_MD_COMMON no, string text)
    {
        var option = CommonDialog.Option.CONFIRM_YES_NO;
        option.ButtonOk = Words.Of(yes);
        option.ButtonCancel = Words.Of(no);
        return await CommonDialog.Open(option, text) == 0;
    }

    static int LevelOf(int party) =>
        (int)Data.GetPartyUnit(party)!.GetMemberPartyList(true).Where(member => member.IsCharacterEnable()).Select(member => member.GetLevel()).DefaultIfEmpty().Average();

    static bool IsReady(int party) => Data.GetPartyUnit(party) is { } unit && unit.GetMenberCount() > 0 && GroundMapFriendSelect.IsPartyAvailable(unit);

    static int Form(int place, dg.dungeon.Index dungeon)
    {
        if (place < 0) return Nobody;
        Data.SetupPartyUnitRecommended(place, dungeon);
        Data.SetupEquipItemRecommended(place, dungeon);
        Data.UpdatePartyUnit(place);
        return IsReady(place) ? place : Nobody;
    }

    static string NameOf(int party) => UiaData.Instance.Player.PlayerTeam.GetName(party);
}
