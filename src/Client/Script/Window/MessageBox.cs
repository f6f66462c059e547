using Quorlane.Client.Story;

namespace Quorlane.Client.Script;

/// <summary>A text box of the <see cref="MessageWindow"/>. If its layout has controls for the speaker's name and picture, it shows these as well.</summary>
public sealed class MessageBox : Component
{
    /// <summary>The text alignment that the layout defines; null until the first message.</summary>
    TextAlign? usualAlign;

    public Label Words { get; set; } = null!;
    public SceneObject? NamePlate { get; set; }
    public Label? SpeakerName { get; set; }
    public Image? Picture { get; set; }
    /// <summary>The mark that asks the player to tap.</summary>
    public SceneObject Mark { get; set; } = null!;

    [NotAuthored] public string Text { get => Words.Text; set => Words.Text = value; }

    /// <summary>The number of visible letters. Hidden letters still take up space, so that the lines do not move while the text appears.</summary>
    [NotAuthored] public int Letters { get => Words.Get<Typing>()!.Letters; set => Words.Get<Typing>()!.Letters = value; }

    public void Show(string speaker, MessageWindow.Option option, bool isCentered)
    {
        usualAlign ??= Words.Align;
        Words.Align = isCentered ? TextAlign.Center : usualAlign.Value;
        Text = "";
        Words.Color = Theme.Color(option.bBlackFont ? "ink" : "paper");
        if (Words.Get<AppOutline>() is { } outline) outline.m_EffectColor = Theme.Color(option.bBlackFont ? "paper" : "ink");
        Get<Image>()!.Color = Color.White.WithAlpha(option.bFrameNone ? 0 : 1);
        Mark.Active = false;
        if (NamePlate != null) NamePlate.Active = speaker != "";
        if (SpeakerName != null) SpeakerName.Text = speaker;
        if (Picture != null)
        {
            Picture.Sprite = option.stFaceFileName == "" ? null : SpriteResourceManager.Instance.LoadFaceSprite(option.stFaceFileName);
            Picture.Object.Active = Picture.Sprite != null;
        }
        Object.Active = true;
    }

    public void SetAlpha(float alpha) => Words.Color = Words.Color.WithAlpha(alpha);
}
