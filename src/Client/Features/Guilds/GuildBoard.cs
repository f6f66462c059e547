using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Widgets;

namespace Quorlane.Client.Features.Guilds;

/// <summary>The dialog with the message board of the player's guild.</summary>
public sealed class GuildBoard : Modal<int>
{
    public AppScrollRect List { get; set; } = null!;
    public SceneObject Empty { get; set; } = null!;
    public TextInput Field { get; set; } = null!;
    public Control SendButton { get; set; } = null!;

    static GuildNotes Notes => UiaData.Instance.GuildNotes;

    protected override int BackAnswer => 0;

    /// <summary>Loads the newest notes, and then opens the board. If loading fails, the board does not open.</summary>
    public static void Open() => Notes.Load().Done(() => Open<GuildBoard>("System/GuildBoard", board => board.Show()), _ => { });

    public void OnTextChanged() => SendButton.Interactable = !string.IsNullOrWhiteSpace(Field.Text);
    public void OnClickButtonClose() => Close();

    /// <summary>Sends the text to the board. If that fails, the text stays in the field.</summary>
    public void OnSendButtonClick()
    {
        if (!SendButton.Interactable || !Pointers.Enabled) return;
        Notes.Write(Field.Text.Trim()).Done(() =>
        {
            if (!IsAlive) return;
            Field.Text = "";
            Show();
        }, _ => { });
    }

    protected override void OnCreate()
    {
        Field.Filter += wanted => GameData.Instance.TestString(wanted) ? wanted : Field.Text;
        OnTextChanged();
    }

    void Show()
    {
        foreach (var row in List.Content.Children.ToArray()) row.Destroy();
        foreach (var note in Notes.Notes)
        {
            var row = Layouts.Create("system/GuildNote", List.Content);
            row.Part<Label>("Name").Text = note.Name;
            row.Part<Label>("Text").Text = note.Text;
            row.Part<Label>("Time").Text = PresentationUtil.DateTimeToSpanString(note.CreatedAt, PresentationUtil.SpanStringType.Before);
        }
        Empty.Active = Notes.Notes.Count == 0;
        List.ResetScrollBar(resetPosition: true);
    }
}
