using Quorlane.Client.Assets;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>A standard button. Its caption comes from a <see cref="UITextExtension"/> on the same object, or from <see cref="directText_"/>.</summary>
public sealed class SimpleButton : Component
{
    public enum ButtonType { TYPE_S, TYPE_M, TYPE_L, TYPE_LL }
    public enum ButtonGradationType { ButtonGreen01, ButtonGreen02, ButtonGreen03, ButtonGreen04, ButtonLightGreen01, ButtonYellow01, ButtonYellow02, ButtonYellowGreen03 }

    /// <summary>The names of the layouts for the four sizes, in the order of <see cref="ButtonType"/>.</summary>
    static readonly string[] SimpleButtonNames = ["SimpleButton_s", "SimpleButton_m", "SimpleButton_l", "SimpleButton_ll"];

    bool button_interactable_ = true;

    public ButtonType buttonType_ { get; set; }
    public ButtonGradationType buttonGradationType_ { get; set; } = ButtonGradationType.ButtonGreen03;
    public UiEvent onClickEvent_ { get; set; } = new();
    public string directText_ { get; set; } = "";

    public bool ButtonInteractable
    {
        get => button_interactable_;
        set
        {
            button_interactable_ = value;
            if (Button.IsAlive()) Button.Interactable = value;
        }
    }

    /// <summary>The button itself; null until it has been created.</summary>
    public AppButton? Button { get; private set; }
    /// <summary>The caption of the button; null until it has been created.</summary>
    public Label? Text { get; private set; }

    public void SetDirectText(string msg)
    {
        if (Text.IsAlive()) Text.Text = msg;
        else directText_ = msg;
    }

    protected override void OnCreate()
    {
        if (!ResourceCache.IsValid) return;
        var existingButton = Object.Children.FirstOrDefault(child => SimpleButtonNames.Contains(child.Name));
        var button = existingButton ?? MenuTemplate.Place(SimpleButtonNames[(int)buttonType_], Object);
        if (button == null) return;
        button.MoveToBack();
        Button = UIUtility.SafeGetComponent<AppButton>(button);
        Text = UIUtility.SafeGetComponent<Label>(button.FindPath("Text"));
        // In the layouts, buttons have the colour ButtonGreen03. Only load a gradient for another colour.
        bool hasOtherColor = buttonGradationType_ != ButtonGradationType.ButtonGreen03;
        if (hasOtherColor && button.Get<GradationImage>() is { } image)
            image.GradationParam = ResourceCache.LoadSync<GradationImageParam>("shader", $"{buttonGradationType_}");
        WriteCaption();
        if (Button == null) return;
        Button.Interactable = button_interactable_;
        Button.Click.Add(() => onClickEvent_.Invoke());
    }

    void WriteCaption()
    {
        var words = Get<UITextExtension>();
        if (words == null && directText_ != "") Text!.Text = directText_;
        else if (words?.message_id > 0) Text?.SetText(new XString.ID(words.message_id));
        else if (words?.message_dungeon_id > 0) Text?.SetText(new XString.ID(words.message_dungeon_id));
    }
}
