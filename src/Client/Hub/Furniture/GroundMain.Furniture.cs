using Quorlane.Client.Sound;

namespace Quorlane.Client.Hub;

// The parts that stay around all screens of the hub, such as the header. A screen can hide them.
public sealed partial class GroundMain
{
    /// <summary>The highest number of experience points that the header shows.</summary>
    public const int EXPERIENCE_MAX = 99999999;

    public GroundMainHeader header { get; set; } = null!;
    public GroundMainFooter footer { get; set; } = null!;
    public GroundMainBackground background_ { get; set; } = null!;
    public GroundMainMenu Menu { get; set; } = null!;

    public static void SetHeader(XString.TagedString title, bool noBackButton) => SetHeader(title, default, noBackButton);
    public static void SetHeader(XString.TagedString title, XString.TagedString subcaption, bool noBackButton) =>
        Instance?.setHeader(title, subcaption, noBackButton);

    /// <param name="noBackButton">Not used. Each screen except the home screen has a back button.</param>
    public void setHeader(XString.TagedString title, XString.TagedString subcaption, bool noBackButton) => header.SetCaption(title, subcaption);

    public void SetHeaderVisible(bool visible) => header.Object.Active = visible;
    public void SetHeaderButtonVisible(bool visible) => header.Buttons.Active = visible;
    public void SetHeaderBgVisible(bool visible) => header.Background.Active = visible;
    public void SetLeftSidePanelVisible(bool visible) => header.LeftPanel.Object.Parent!.Active = visible;
    public void SetHeaderPlusIconTap(bool enabled) => header.enablePlusIconTap = enabled;
    public void SetParticle(FrameParticleType particle) => background_.SetParticle(particle);
    public void SetFooterVisible(bool visible) => footer.Object.Active = visible;

    /// <summary>Updates the player's values in the header. Called in every frame.</summary>
    public void RefreshHeader() => header.LeftPanel.Refresh();

    public void OnOpenPlayerInfomationWindow()
    {
        if (!header.LeftPanel.isEnableOnClick) return;
        SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
        SetFrame("menu/PlayerInformationBase");
    }
}
