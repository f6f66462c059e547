using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Characters;

/// <summary>Brings somebody home from hospital: for an item, or for nothing once the stay is over.</summary>
public static class HospitalLeave
{
    static GameData Data => GameData.Instance;

    /// <summary>Says how long somebody has to stay, or that the stay is over.</summary>
    public static string TimeLeft(PartyStatus member) => member.IsLeaveHospitalTimeExpired() ? Words.Of(MESSAGE_MD_COMMON.TEAM_EDIT__TEXT_HOSPITALIZATION_OVER)
        : new XString.ID(MESSAGE_MD_COMMON.TEAM_EDIT__TEXT_HOSPITALIZATION_DATE).Get().WithFutureTimeEx(member.GetLeaveHospitalTime());

    /// <returns>Settles when it is decided, whatever came of it.</returns>
    public static Promise OnExcuteLeavingHospital(PartyStatus member)
    {
        if (member.IsLeaveHospitalTimeExpired())
            return UiaData.Instance.RecoverCharacterFromHospitalization(member.GetUniqueId(), isItemConsume: false).Then(TellDone);
        int held = Data.GetDischargeOneCount();
        if (held < 1 && Data.GetDischargeAllCount() > 0) return OfferToAll().AsPromise();
        var item = Item.FromIndex((int)Const.ItemIndex.DISCHARGE_ONE);
        item.Count = held;
        var param = new DialogRecovery.Param
        {
            beforeNum_ = held, afterNum_ = held - 1, useNum_ = 1, item_ = item, noItemMode_ = held < 1,
        };
        return Data.ExcuteLeavingHospital(param, member).Then(isHome =>
        {
            if (isHome) TellDone();
        });
    }

    /// <summary>Whoever is well again comes home before the player looks for them.</summary>
    /// <returns>Whether there was anybody.</returns>
    public static async Routine<bool> LetGo()
    {
        if (Data.GetLeaveHospitalXids().Count == 0) return false;
        await UiaData.Instance.UpdateHospitalizationStatus().Settled();
        return true;
    }

    /// <summary>Asks whether all who are in hospital shall leave it at once, for one item.</summary>
    /// <returns>Whether they have.</returns>
    public static async Routine<bool> OfferToAll()
    {
        // Nobody pays for those whose stay is over.
        await UiaData.Instance.UpdateHospitalizationStatus().Settled();
        int[] patients = [.. Data.GetHospitalizationPartyStatus().Select(patient => patient.GetUniqueId())];
        if (patients.Length == 0)
        {
            await Tell(MESSAGE_MD_COMMON.TEAM_EDIT__DIALOG_SELECT_ALL_NOBODY);
            return false;
        }
        var item = Item.FromIndex(Const.ItemIndex.DISCHARGE_ALL);
        if (!await Data.AskToUse(item, Words.Of(MESSAGE_MD_COMMON.TEAM_EDIT__DIALOG_SELECT_ALL, ("n", patients.Length)))) return false;
        var isPaid = await Discharge(patients, item.Id, 1);
        if (isPaid == true) TellDone();
        return isPaid != null;
    }

    /// <summary>Brings patients home at once. Should all of them be well by then, it costs nothing, which the player hears.</summary>
    /// <param name="together">How many items pay for all; if not given, it is one for each who would still have to stay.</param>
    /// <returns>Whether items were used; none when the patients stay.</returns>
    public static async Routine<bool?> Discharge(int[] patients, dg.item.Index item, int? together = null)
    {
        bool isPaid = false;
        var leave = UiaData.Instance.RecoverFromHospitalization(patients, isItemConsume: true, early =>
        {
            Data.DeleteHomeItem([new() { index = (uint)item, count = (ushort)(together ?? early) }]);
            isPaid = true;
        });
        await leave.Settled();
        if (!leave.IsResolved) return null;
        if (!isPaid) Tell(MESSAGE_MD_COMMON.TEAM_EDIT__DIALOG_SELECT_SINGLE_WARNING);
        return isPaid;
    }

    static void TellDone() => Tell(MESSAGE_MD_COMMON.TEAM_EDIT__DIALOG_SELECT_SINGLE_COMPLETE);
    static Promise<int> Tell(MESSAGE_MD_COMMON text) => CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(text));
}
