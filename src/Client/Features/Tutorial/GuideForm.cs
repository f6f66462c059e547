using Quorlane.Client.Script;
using Quorlane.Client.Story;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>A card or a balloon with what a guide says: words, who says them, and a picture if there is one.</summary>
public sealed class GuideForm : Component
{
    const float AppearTime = 0.2f, SpeakerTime = 0.3f, Dark = 0.5f;

    string lastTeller = "";

    public Label Words { get; set; } = null!;
    public Image Face { get; set; } = null!;
    public TalkPlate Plate { get; set; } = null!;
    public SceneObject Frame { get; set; } = null!;
    public Image Picture { get; set; } = null!;
    /// <summary>What the words stand on, in a balloon.</summary>
    public Image? Ground { get; set; }
    /// <summary>Covers all that cannot be touched while a balloon speaks, and takes the taps.</summary>
    public Image? Shade { get; set; }
    /// <summary>A tap leads to more.</summary>
    public SceneObject? Mark { get; set; }

    internal void Show(GuidePage page, bool leadsOn)
    {
        Mark?.Active = leadsOn;
        // Around what it points at, the screen has its own light.
        Shade?.Object.ColorTo(Shade.Color.WithAlpha(page is { Mask: null, Check: null, Stays: false } ? Dark : 0), AppearTime);
        Words.Text = page.Words;
        Words.Object.FadeTo(1, AppearTime, Ease.OutCubic).From(0);
        ShowTeller(page.Teller is { } teller and not "modal" ? ScenarioActorDatabase.Instance.Find(teller.ToUpperInvariant()) : null);
        Frame.Active = page.Image != null;
        if (page.Image != null) Picture.Show(IconManager.GetLargeImage(page.Image, Object)).Done(FitPicture);
    }

    /// <summary>As wide as its frame. Of a high one only the middle is seen.</summary>
    void FitPicture(Sprite? picture)
    {
        if (picture != null) Picture.Object.Rect!.Size = picture.Size * (Picture.Object.Parent!.Rect!.Size.X / picture.Size.X);
    }

    void ShowTeller(ScenarioActorDatabase.Parameter? teller)
    {
        Face.Object.Active = Plate.Object.Active = teller != null;
        if (teller == null) return;
        Face.Sprite = IconManager.GetCharaIcon(teller.dramaIconFile) ?? IconManager.GetUiICon(teller.dramaIconFile);
        Plate.Write(teller.dummyName, teller.rubyName);
        Plate.Show((TalkBase.TalkBaseAttribute)teller.attribute);
        if (lastTeller != teller.dummyName) Face.Object.FadeTo(1, SpeakerTime, Ease.OutCubic).From(0);
        lastTeller = teller.dummyName;
    }
}
