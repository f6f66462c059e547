using Quorlane.Client.Sound;

namespace Quorlane.Client.Hub;

// What surrounds the hub's screens. Screens hide parts of it while they show something great.
public sealed partial class GroundMain
{
    /// <summary>The header shows no more experience than this.</summary>
    public const int EXPERIENCE_MAX = 99999999;

    public GroundMainHeader header { get; set; } = null!;
    public GroundMainFooter footer { get; set; } = null!;
    public GroundMainBackground background_ { get; set; } = null!;
    public GroundMainMenu Menu { get; set; } = null!;

    public static void SetHeader(XString.TagedString title, bool noBackButton) => SetHeader(title, default, noBackButton);
    public static void SetHeader(XString.TagedString title, XString.TagedString subcaption, bool noBackButton) =>
        Instance?.setHeader(title, subcaption, noBackButton);

    /// <param name="noBackButton">Has no say: only the home screen is without a way back.</param>
    public void setHeader(XString.TagedString title, XString.TagedString subcaption, bool noBackButton) => header.SetCaption(title, subcaption);

    public void SetHeaderVisible(bool visible) => header.Object.Active = visible;
    public void SetHeaderButtonVisible(bool visible) => header.Buttons.Active = visible;
    public void SetHeaderBgVisible(bool visible) => header.Background.Active = visible;
    public void SetLeftSidePanelVisible(bool visible) => header.LeftPanel.Object.Parent!.Active = visible;
    public void SetHeaderPlusIconTap(bool enabled) => header.enablePlusIconTap = enabled;
    public void SetParticle(FrameParticleType particle) => background_.SetParticle(particle);
    public void SetFooterVisible(bool visible) => footer.Object.Active = visible;

    /// <summary>Shows what the player has now. Called in every frame.</summary>
    public void RefreshHeader() => header.LeftPanel.Refresh();

    public void OnOpenPlayerInfomationWindow()
    {
        if (!header.LeftPanel.isEnableOnClick) return;
        SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
        SetFrame("menu/PlayerInformationBase");
    }
}
