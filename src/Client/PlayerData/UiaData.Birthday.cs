using System.Globalization;
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Accounts;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.PlayerData;

// Asks for the player's birthday. Only players who have entered it can use the guild screen.
public sealed partial class UiaData
{
    /// <summary>Asks for the year and month of the player's birth, and sends them to the server.</summary>
    /// <param name="isRegisteredCheck">Whether to skip the question if the server already knows the birthday.</param>
    /// <returns>0 if the server knows the birthday; otherwise the index of the button that has closed the dialog.</returns>
    public Promise<int> UpdateBirthDay(bool isRegisteredCheck) => Run(_UpdateBirthDay(isRegisteredCheck)).AsPromise();

    /// <summary>Asks for the birthday. Does not hold the lock for server calls, because other calls must not wait for the player's answer.</summary>
    async Routine<int> _UpdateBirthDay(bool isRegisteredCheck)
    {
        int button = await _ChecktBirthDay(isRegisteredCheck);
        await _WithRetry(_GetAageZone);
        return button;
    }

    async Routine _GetAageZone()
    {
        var zone = await sk.GetAgeZoneIgnoreNotRegisteredError();
        Player.AgeZone = SkUtil.HasErrorDetail(zone) ? new() : zone.As<UiaPlayer.CAgeZone>();
    }

    async Routine<int> _ChecktBirthDay(bool isRegisteredCheck)
    {
        const int NotAskedAgain = 0;
        bool asksOnlyIfUnknown = isRegisteredCheck;
        // Open the dialog again after each answer, until the player closes it. With asksOnlyIfUnknown, a valid birthday also ends this.
        while (true)
        {
            if (asksOnlyIfUnknown && await _IsBirthdayKnown()) return NotAskedAgain;
            var answer = await BirthdayDialog.Open();
            bool wasDialogClosed = answer.Button != YesButton;
            if (wasDialogClosed) return answer.Button;
            await _SendBirthday(answer);
        }
    }

    async Routine<bool> _IsBirthdayKnown()
    {
        // Ask for the player's age group. The server only knows it if the player has already entered a birthday.
        await _WithRetry(_GetAageZone);
        return Player.AgeZone.IsRegistered;
    }

    async Routine _SendBirthday(BirthdayDialog.Answer answer)
    {
        if (!TryRead(answer.Year, out int year) || !TryRead(answer.Month, out int month)) return;
        // The server refuses an invalid month anyway, so do not ask the player to confirm it.
        bool isMonthValid = month is >= 1 and <= 12;
        if (isMonthValid && await DialogConfirm(TITLE_BIRTHDA__DIALOG_ATTENTION, ("year", year), ("month", month)) != YesButton) return;
        try { await _WithRetry(async () => await sk.SetBirthday(year, month)); }
        // Ignore a refusal by the server, because the player has already been told the reason.
        catch (SkError refusal) when (refusal.IsContinuable) { }
    }

    static bool TryRead(string text, out int number) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out number);
}
