using Quorlane.Client.Characters;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>Selects another party while the player's usual party is away or in hospital. The usual party is selected again as soon as it can go.</summary>
static class StandIns
{
    internal const string Chosen = "StandIns.Chosen";
    const string Replaced = "StandIns.Replaced";
    const int Nobody = -1;

    static GameData Data => GameData.Instance;
    static KeyValueStore Settings => KeyValueStore.Shared;
    static IEnumerable<int> Parties => Enumerable.Range(0, GroundCharcterPartyEdit.c_PartyPresetMax);

    /// <summary>The number of the party that usually goes. A party that the player has selected by hand counts as the usual one from then on.</summary>
    static int Usual => Settings.GetInt(Chosen, Nobody) == Data.currentPrisetNo ? Settings.GetInt(Replaced, Nobody) : Data.currentPrisetNo;

    /// <summary>Selects another party for now, such as for an errand. The usual party stays the same.</summary>
    public static void TurnTo(int party)
    {
        Settings.Set(Replaced, Usual);
        Settings.Set(Chosen, party);
        Data.currentPrisetNo = party;
    }

    /// <summary>Selects the next or the previous party as the usual one.</summary>
    /// <param name="dir">1 for the next party, -1 for the previous one.</param>
    public static void Turn(int dir) => Mean((Data.currentPrisetNo + dir + GroundCharcterPartyEdit.c_PartyPresetMax) % GroundCharcterPartyEdit.c_PartyPresetMax);

    /// <summary>Returns whether the player has a character who is at home, healthy, and more than a material.</summary>
    public static bool IsAnybodyWell() =>
        Data.GetPartyWarehouse().Exists(friend => friend.GetCompositType() == dg.creature.CompositType.COMPOSIT_TYPE_NORMAL && !friend.IsSearch() && !friend.IsInHospital());

    /// <summary>Selects the usual party again.</summary>
    public static void TurnBack() => Mean(Usual);

    static void Mean(int party)
    {
        if (party != Data.currentPrisetNo) Data.currentPrisetNo = party;
        Settings.Set(Chosen, Nobody);
    }

    /// <summary>
    /// Selects a party that can go. If there is none, characters who are at home form a new party, unless a party is back from its errand and only has
    /// to be welcomed.
    /// </summary>
    /// <returns>False if no party can go now, or if the usual party must be welcomed first.</returns>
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

    /// <summary>Suggests an easier dungeon if a party that stands in for the usual one is much too weak for this one.</summary>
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
    /// Helps the player if no party can go. Healthy characters can form a new party. If there are none, patients can leave hospital early, if the
    /// player has the items for that. Otherwise the lottery offers new characters.
    /// </summary>
    /// <returns>Whether characters have left hospital.</returns>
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
