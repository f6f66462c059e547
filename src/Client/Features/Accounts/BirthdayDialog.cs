using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Features.Accounts;

/// <summary>The dialog that asks for the year and the month of the player's birth.</summary>
public sealed class BirthdayDialog : DialogContent<BirthdayDialog.Answer>
{
    const int YearLength = 4, MonthLength = 2;

    Answer answer = new();

    public TextInput m_FinputFieldYear { get; set; } = null!;
    public TextInput m_FinputFieldMonth { get; set; } = null!;
    public Label m_TextYear { get; set; } = null!;
    public Label m_TextMonth { get; set; } = null!;

    /// <summary>The player's answer: the button that closed the dialog, and what the fields contained.</summary>
    public sealed class Answer
    {
        public int Button { get; internal set; }
        public string Year { get; internal set; } = "";
        public string Month { get; internal set; } = "";
    }

    public static Promise<Answer> Open()
    {
        var answer = new Answer();
        // Pass the answer to the dialog, which writes the entered year and month into it.
        return Open("System/BirthdayDialog", answer, Words.Of(TITLE_BIRTHDAY__DIALOG), new()
        {
            Mode = CommonDialog.Mode.CONFIRM, ButtonOk = Words.Of(BUTTON_DECIDE), ButtonCancel = Words.Of(BUTTON_BACK),
        }).Then(button =>
        {
            answer.Button = button;
            return answer;
        });
    }

    /// <summary>Called when the player taps the terms of use. Shows them as a web page.</summary>
    public void OnClickTerms() => UiaData.Instance.GetRiyouKiyakuURL(withLock: false).WithScreenLock().Done(url => DialogWebView.Open(url));

    protected override void Fill(Answer empty)
    {
        answer = empty;
        m_TextYear.Text = Words.Of(TITLE_BIRTHDAY__YEARS);
        m_TextMonth.Text = Words.Of(TITLE_BIRTHDAY__DAY);
        AcceptOnlyDigits(m_FinputFieldYear, YearLength);
        AcceptOnlyDigits(m_FinputFieldMonth, MonthLength);
    }

    /// <summary>Reads the fields. If one of them is empty when the player confirms, the dialog stays open.</summary>
    public override bool OnClosing(int buttonId)
    {
        answer.Year = m_FinputFieldYear.Text;
        answer.Month = m_FinputFieldMonth.Text;
        bool isConfirmed = buttonId == 0;
        if (!isConfirmed) return true;
        var emptyField = Array.Find([m_FinputFieldYear, m_FinputFieldMonth], field => field.Text == "");
        if (emptyField == null) return true;
        emptyField.Focus();
        return false;
    }

    /// <summary>Makes a field accept only digits, up to <paramref name="maxLength"/>. Full-width digits are turned into ASCII.</summary>
    static void AcceptOnlyDigits(TextInput field, int maxLength) => field.Filter += newText =>
    {
        string digits = string.Concat(newText.Where(char.IsDigit).Select(char.GetNumericValue));
        return digits.Length <= maxLength ? digits : field.Text;
    };
}
