using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Characters;

/// <summary>Brings somebody home from hospital: for an item, or for nothing once the stay is over.</summary>
public static class HospitalLeave
{
    /// <summary>Says how long somebody has to stay, or that the stay is over.</summary>
    public static string TimeLeft(PartyStatus member) => member.IsLeaveHospitalTimeExpired() ? Words.Of(MESSAGE_MD_COMMON.TEAM_EDIT__TEXT_HOSPITALIZATION_OVER)
        : new XString.ID(MESSAGE_MD_COMMON.TEAM_EDIT__TEXT_HOSPITALIZATION_DATE).Get().WithFutureTimeEx(member.GetLeaveHospitalTime());

    /// <returns>Settles when it is decided, whatever came of it.</returns>
    public static Promise OnExcuteLeavingHospital(PartyStatus member)
    {
        if (member.IsLeaveHospitalTimeExpired())
            return UiaData.Instance.RecoverCharacterFromHospitalization(member.GetUniqueId(), isItemConsume: false).Then(TellDone);
        int held = GameData.Instance.GetDischargeOneCount();
        var item = Item.FromIndex((int)Const.ItemIndex.DISCHARGE_ONE);
        item.Count = held;
        var param = new DialogRecovery.Param
        {
            beforeNum_ = held, afterNum_ = held - 1, useNum_ = 1, item_ = item, noItemMode_ = held < 1, prisetNo_ = member.GetUnitId(),
        };
        return GameData.Instance.ExcuteLeavingHospital(param, member).Then(isHome =>
        {
            if (isHome) TellDone();
        });
    }

    static void TellDone() => CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(MESSAGE_MD_COMMON.TEAM_EDIT__DIALOG_SELECT_SINGLE_COMPLETE));
}
