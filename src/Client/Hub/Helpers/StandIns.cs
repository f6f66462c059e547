using Quorlane.Client.Characters;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>While the party that usually goes is out or unwell, others take its place. It goes again as soon as it can.</summary>
static class StandIns
{
    const string Replaced = "StandIns.Replaced";
    const int Nobody = -1;

    static GameData Data => GameData.Instance;
    static KeyValueStore Settings => KeyValueStore.Shared;

    /// <summary>Turns to a party that can go. Where there is none, those who are at home form one.</summary>
    /// <returns>False when nobody is left.</returns>
    public static async Routine<bool> Find(dg.dungeon.Index dungeon)
    {
        if (Data.GetHospitalizationPartyStatus().Count > 0) await UiaData.Instance.UpdateHospitalizationStatus().Settled();
        Data.UpdatePartyWarehouse(false);
        Data.UpdatePartyUnitAll();
        if (IsReady(Settings.GetInt(Replaced, Nobody)))
        {
            Data.currentPrisetNo = Settings.GetInt(Replaced, Nobody);
            Settings.Set(Replaced, Nobody);
        }
        int usual = Data.currentPrisetNo;
        if (IsReady(usual)) return true;
        var places = Enumerable.Range(0, GroundCharcterPartyEdit.c_PartyPresetMax);
        int party = places.Where(IsReady).FirstOrDefault(Nobody);
        if (party < 0) party = Form(places.Where(place => Data.GetPartyUnit(place)!.GetMenberCount() == 0).FirstOrDefault(Nobody), dungeon);
        if (party < 0) return false;
        if (Settings.GetInt(Replaced, Nobody) < 0) Settings.Set(Replaced, usual);
        Data.currentPrisetNo = party;
        NotificationWindow.Current?.ShowMessage(Words.Of(MAP_FRIEND_SELECT__STAND_INS, ("usual", NameOf(usual)), ("others", NameOf(party))));
        return true;
    }

    /// <summary>Whoever only goes on would send beginners into the deep: there are places where they can grow.</summary>
    public static async Routine OfferEasierPlace(dg.dungeon.DataInfo dungeon)
    {
        const int Share = 2, Of = 3;
        int level = LevelOf(Data.currentPrisetNo);
        if (Settings.GetInt(Replaced, Nobody) < 0 || level * Of >= dungeon.ClearDifficulty * Share) return;
        var easier = Data.GetWorldAreaDataInfoList((world.Index)Const.WorldIndex.TOKYO).SelectMany(area => area.GetDungeonsByDifficulty(0))
            .Where(other => other.IsCleared() && other.ClearDifficulty < dungeon.ClearDifficulty)
            .OrderBy(other => Math.Abs(other.ClearDifficulty - level)).FirstOrDefault();
        if (easier == null) return;
        if (await Ask(MAP_FRIEND_SELECT__BUTTON_GROW, MAP_FRIEND_SELECT__BUTTON_GO_ON, Words.Of(MAP_FRIEND_SELECT__DIALOG_TOO_EARLY,
                ("others", NameOf(Data.currentPrisetNo)), ("level", dungeon.ClearDifficulty), ("dungeon", easier.Name))))
                GroundMain.SetFrame($"menu/MapFriendSelect?Dungeon={easier.Index}");
    }

    /// <summary>Nobody is left. A party can leave hospital at once, if the player has what it takes; else the roster knows others.</summary>
    /// <returns>True when somebody is back.</returns>
    public static async Routine<bool> BringBack()
    {
        var resting = Enumerable.Range(0, GroundCharcterPartyEdit.c_PartyPresetMax).Select(party => Data.GetPartyUnit(party)!)
            .Where(unit => unit.PlayingStatus == Const.PartyUnitPlayingStatus.OnGround && unit.GetMemberPlayingStatus() == Const.PartyUnitPlayingStatus.OnGround)
            .Select(unit => unit.GetMemberPartyList(false).Where(member => member.IsInHospital()).Select(member => member.GetUniqueId()).ToArray())
            .FirstOrDefault(members => members.Length > 0 && members.Length <= Data.GetDischargeOneCount());
        if (resting == null && Data.GetDischargeAllCount() > 0 && Data.GetHospitalizationPartyStatus().Count > 0) return await HospitalLeave.OfferToAll();
        if (resting == null)
        {
            if (await Ask(MAP_FRIEND_SELECT__BUTTON_ROSTER, MAP_FRIEND_SELECT__BUTTON_CLOSE, Words.Of(MAP_FRIEND_SELECT__DIALOG_NOBODY_LEFT)))
                GroundMain.SetFrame("gacha/GachaTop");
            return false;
        }
        if (!await Ask(MAP_FRIEND_SELECT__BUTTON_DISCHARGE, MAP_FRIEND_SELECT__BUTTON_CLOSE, Words.Of(MAP_FRIEND_SELECT__DIALOG_ALL_REST, ("n", resting.Length)))) return false;
        var leave = UiaData.Instance.RecoverCharacterFromHospitalizationMulti(resting[0], resting.ElementAtOrDefault(1), resting.ElementAtOrDefault(2), isItemConsume: true,
            () => Data.DeleteHomeItem([new() { index = (uint)Const.ItemIndex.DISCHARGE_ONE, count = (ushort)resting.Length }]));
        await leave.Settled();
        return leave.IsResolved;
    }

    static async Routine<bool> Ask(MESSAGE_MD_COMMON yes, MESSAGE_MD_COMMON no, string text)
    {
        var option = CommonDialog.Option.CONFIRM_YES_NO;
        (option.ButtonOk, option.ButtonCancel) = (Words.Of(yes), Words.Of(no));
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
