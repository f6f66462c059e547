using System.Globalization;
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Accounts;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.PlayerData;

// How old the player is, which some things in the game depend on.
public sealed partial class UiaData
{
    /// <summary>Asks for the month of birth.</summary>
    /// <param name="isRegisteredCheck">Not if the server knows it.</param>
    /// <returns>0 when the server knows it, otherwise the button by which the player got away.</returns>
    public Promise<int> UpdateBirthDay(bool isRegisteredCheck) => Run(_UpdateBirthDay(isRegisteredCheck)).AsPromise();

    /// <summary>Calls of others do not wait for the player's answer, which may never come.</summary>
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
        while (true)
        {
            if (isRegisteredCheck)
            {
                await _WithRetry(_GetAageZone);
                if (Player.AgeZone.IsRegistered) return 0;
            }
            var answer = await BirthdayDialog.Open();
            if (answer.Button != 0) return answer.Button;
            if (!TryRead(answer.Year, out int year) || !TryRead(answer.Month, out int month)) continue;
            // The server refuses a month that there is not, and that need not be confirmed.
            if (month is >= 1 and <= 12 && await DialogConfirm(TITLE_BIRTHDA__DIALOG_ATTENTION, ("year", year), ("month", month)) != 0) continue;
            try { await _WithRetry(async () => await sk.SetBirthday(year, month)); }
            // The player has heard why, and can try another one.
            catch (SkError refusal) when (refusal.IsContinuable) { }
        }
    }

    static bool TryRead(string text, out int number) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out number);
}
