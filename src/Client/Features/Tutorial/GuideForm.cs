using Quorlane.Client.Script;
using Quorlane.Client.Story;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>The form in which a guide speaks: a card, which has buttons, or a balloon, which closes at a tap.</summary>
public sealed class GuideForm : Component
{
    const float AppearTime = 0.2f, SpeakerTime = 0.3f, Dark = 0.5f;

    string lastTeller = "";

    public Label Words { get; set; } = null!;
    public Image Face { get; set; } = null!;
    public TalkPlate Plate { get; set; } = null!;
    public SceneObject Frame { get; set; } = null!;
    public Image Picture { get; set; } = null!;
    /// <summary>The background of the words in a balloon. Null if the form is a card.</summary>
    public Image? Ground { get; set; }
    /// <summary>Covers the screen and receives the tap that closes a balloon. Null if the form is a card, which has buttons instead.</summary>
    public Image? Shade { get; set; }
    /// <summary>The icon in a balloon that asks the player to tap. Null if the form is a card, which has buttons instead.</summary>
    public SceneObject? Mark { get; set; }

    // Clearer names for the members that the layout fills.
    SceneObject? TapIcon => Mark;
    SceneObject PictureFrame => Frame;

    internal void Show(GuidePage page, bool awaitsTap)
    {
        TapIcon?.Active = awaitsTap;
        // A highlight already darkens the screen by itself, and a balloon that stays must leave the screen bright.
        bool darkensScreen = !page.HasHighlight && !page.Stays;
        Shade?.Object.ColorTo(Shade.Color.WithAlpha(darkensScreen ? Dark : 0), AppearTime);
        Words.Text = page.Words;
        Words.Object.FadeTo(1, AppearTime, Ease.OutCubic).From(0);
        // The name "modal" stands for no speaker.
        bool hasTeller = page.Teller is not (null or "modal");
        ShowTeller(hasTeller ? ScenarioActorDatabase.Instance.Find(page.Teller!.ToUpperInvariant()) : null);
        PictureFrame.Active = page.Image != null;
        if (page.Image != null) Picture.Show(IconManager.GetLargeImage(page.Image, Object)).Done(FitPicture);
    }

    /// <summary>Makes the picture as wide as its frame. If it is higher than the frame, only its middle is visible.</summary>
    void FitPicture(Sprite? picture)
    {
        if (picture != null) Picture.Object.Rect!.Size = picture.Size * (Picture.Object.Parent!.Rect!.Size.X / picture.Size.X);
    }

    void ShowTeller(ScenarioActorDatabase.Parameter? teller)
    {
        Plate.Object.Active = teller != null;
        Face.Object.Active = teller != null;
        if (teller == null) return;
        // The portrait is among the icons of the characters or, for some guides, among those of the interface.
        Face.Sprite = IconManager.GetCharaIcon(teller.dramaIconFile) ?? IconManager.GetUiICon(teller.dramaIconFile);
        // "dummyName" is the name of the speaker, and "rubyName" its pronunciation.
        Plate.Write(teller.dummyName, teller.rubyName);
        Plate.Show((TalkBase.TalkBaseAttribute)teller.attribute);
        bool isNewSpeaker = lastTeller != teller.dummyName;
        if (isNewSpeaker) Face.Object.FadeTo(1, SpeakerTime, Ease.OutCubic).From(0);
        lastTeller = teller.dummyName;
    }
}
