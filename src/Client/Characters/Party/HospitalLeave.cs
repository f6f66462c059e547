using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Characters;

/// <summary>Releases characters from hospital: for free if their stay is over, otherwise for an item.</summary>
public static class HospitalLeave
{
    static GameData Data => GameData.Instance;

    /// <summary>Returns a text that tells how long the character must stay in hospital, or that the stay is over.</summary>
    public static string TimeLeft(PartyStatus member) => member.IsLeaveHospitalTimeExpired() ? Words.Of(MESSAGE_MD_COMMON.TEAM_EDIT__TEXT_HOSPITALIZATION_OVER)
        : new XString.ID(MESSAGE_MD_COMMON.TEAM_EDIT__TEXT_HOSPITALIZATION_DATE).Get().WithFutureTimeEx(member.GetLeaveHospitalTime());

    /// <summary>Lets a character leave hospital. If this is too early, the player is asked whether to use an item.</summary>
    /// <returns>A promise that settles at the end, whether the character has left or not.</returns>
    public static Promise OnExcuteLeavingHospital(PartyStatus member)
    {
        if (member.IsLeaveHospitalTimeExpired())
            return UiaData.Instance.RecoverCharacterFromHospitalization(member.GetUniqueId(), isItemConsume: false).Then(ShowDone);
        int itemCount = Data.GetDischargeOneCount();
        // If the player has no item for one patient, but one for all patients, offer that one.
        if (itemCount < 1 && Data.GetDischargeAllCount() > 0) return OfferToAll().AsPromise();
        return OfferToOne(member, itemCount).Then(isHome =>
        {
            if (isHome) ShowDone();
        });
    }

    /// <returns>Whether the patient has left.</returns>
    static Promise<bool> OfferToOne(PartyStatus patient, int itemCount)
    {
        var item = Item.FromIndex((int)Const.ItemIndex.DISCHARGE_ONE);
        item.Count = itemCount;
        var param = new DialogRecovery.Param
        {
            beforeNum_ = itemCount,
            afterNum_ = itemCount - 1,
            useNum_ = 1,
            item_ = item,
            // If the player has no item that lets the patient leave, the dialog only says so.
            noItemMode_ = itemCount < 1,
        };
        // This opens a dialog that asks the player first.
        return Data.ExcuteLeavingHospital(param, patient);
    }

    /// <summary>Releases all characters whose stay in hospital is over.</summary>
    /// <returns>Whether there was any such character.</returns>
    public static async Routine<bool> DischargeRecovered()
    {
        if (Data.GetLeaveHospitalXids().Count == 0) return false;
        await UiaData.Instance.UpdateHospitalizationStatus().Settled();
        return true;
    }

    /// <summary>Asks the player whether to use one item that lets all patients leave hospital at once.</summary>
    /// <returns>Whether the patients have left.</returns>
    public static async Routine<bool> OfferToAll()
    {
        // First release all characters whose stay in hospital is over, so that the player does not pay for them.
        await UiaData.Instance.UpdateHospitalizationStatus().Settled();
        int[] patients = [.. Data.GetHospitalizationPartyStatus().Select(patient => patient.GetUniqueId())];
        if (patients.Length == 0)
        {
            await ShowNotice(MESSAGE_MD_COMMON.TEAM_EDIT__DIALOG_SELECT_ALL_NOBODY);
            return false;
        }
        var item = Item.FromIndex(Const.ItemIndex.DISCHARGE_ALL);
        if (!await Data.AskToUse(item, Words.Of(MESSAGE_MD_COMMON.TEAM_EDIT__DIALOG_SELECT_ALL, ("n", patients.Length)))) return false;
        // Discharge returns whether the item was used, or null if the patients stay in hospital.
        bool? hasUsedItem = await Discharge(patients, item.Id, totalItemCount: 1);
        bool patientsStay = hasUsedItem == null;
        if (patientsStay) return false;
        // If no item was needed, Discharge has already told the player.
        if (hasUsedItem == true) ShowDone();
        return true;
    }

    /// <summary>Lets patients leave hospital early, for items. If all stays have ended by now, this costs nothing.</summary>
    /// <param name="totalItemCount">How many items to use for all patients together; null to use one item for each patient who leaves early.</param>
    /// <returns>Whether items were used; null if the patients stay in hospital.</returns>
    public static async Routine<bool?> Discharge(int[] patients, dg.item.Index item, int? totalItemCount = null)
    {
        bool hasPaid = false;
        var discharge = UiaData.Instance.RecoverFromHospitalization(patients, isItemConsume: true, Pay);
        await discharge.Settled();
        bool patientsStay = !discharge.IsResolved;
        if (patientsStay) return null;
        // Tell the player that no item was needed, because the treatment was already over.
        if (!hasPaid) ShowNotice(MESSAGE_MD_COMMON.TEAM_EDIT__DIALOG_SELECT_SINGLE_WARNING);
        return hasPaid;

        // Takes the items from the player. Only called if the stay of at least one patient is not over.
        void Pay(int earlyPatients)
        {
            // Use as many items as the caller has set. If he has set no number, use one item for each patient who leaves early.
            int itemCount = totalItemCount ?? earlyPatients;
            Data.DeleteHomeItem([new() { index = (uint)item, count = (ushort)itemCount }]);
            hasPaid = true;
        }
    }

    static void ShowDone() => ShowNotice(MESSAGE_MD_COMMON.TEAM_EDIT__DIALOG_SELECT_SINGLE_COMPLETE);
    static Promise<int> ShowNotice(MESSAGE_MD_COMMON text) => CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(text));
}
