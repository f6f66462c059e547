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

    /// <summary>Tells how somebody could go all the same.</summary>
    public static async Routine TellNobodyIsLeft(dg.dungeon.Index dungeon)
    {
        bool isRest = Data.GetHospitalizationPartyStatus().Count > 0;
        var option = CommonDialog.Option.CONFIRM_YES_NO;
        (option.ButtonOk, option.ButtonCancel) = (Words.Of(isRest ? MAP_FRIEND_SELECT__BUTTON_DISCHARGE : MAP_FRIEND_SELECT__BUTTON_ROSTER), Words.Of(MESSAGE_MD_BOOTSTRAP.BUTTON_CLOSE));
        if (await CommonDialog.Open(option, Words.Of(isRest ? MAP_FRIEND_SELECT__DIALOG_ALL_REST : MAP_FRIEND_SELECT__DIALOG_ALL_OUT)) != 0) return;
        if (isRest) GroundMain.Instance?.OnOldFrameMapOpenCharcterPartyMenu((uint)dungeon);
        else GroundMain.SetFrame("gacha/GachaTop");
    }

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
