using System.Numerics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Hub;

// Handles touches in the home room: on notice boards, the gate, the lottery machine and characters.
public sealed partial class GroundSchoolTop : IPointerDown, IPointerUp, IPointerClick
{
    const string c_frontBannerObjectName = "home_banner_b(Clone)", c_BackBannerObjectName = "home_banner_a(Clone)", c_GateObjectName = "home_gate(Clone)",
        MachineName = "home_gacha(Clone)";
    const float intervalAction = 0.3f;

    static bool s_homeClickFlg_;
    double homeClickNextTime_;

    /// <summary>Whether the player is pressing on the 3D room. Buttons ignore clicks during this time.</summary>
    public static bool HomeClickEnable => s_homeClickFlg_;
    public static void ClearHomeClickFlg() => s_homeClickFlg_ = false;

    static bool IsBusy => AppButton.nowClickBtn.IsAlive() || ScreenLocker.IsLocked;

    public void OnHomePanelDown(PointerEvent _ev)
    {
        bool isSwiping = groundSchool2DSwipeManager_.TouchEnable;
        if (isSwiping || AppButton.IsDownButton || IsBusy) return;
        // Guests stand in the room while the whole party is away. They react to a touch with a gesture.
        var touchedGuest = Room?.AcquiredByTouchDataGuest(RayTo(_ev.Position)) ?? dg.creature.Index.NONE;
        if (touchedGuest != dg.creature.Index.NONE) Room!.PlayGuestMotionVictory(touchedGuest);
        // The player is now pressing on the room. From homeClickNextTime_ on, this counts as a long press.
        s_homeClickFlg_ = true;
        homeClickNextTime_ = Clock.RealNow + intervalAction;
    }

    public void OnHomePanelUp() => ClearHomeClickFlg();

    void IPointerDown.OnPointerDown(PointerEvent e) => OnHomePanelDown(e);
    void IPointerUp.OnPointerUp(PointerEvent e) => OnHomePanelUp();
    void IPointerClick.OnPointerClick(PointerEvent e) => OnHomePanelClick(e);

    public void OnHomePanelClick(PointerEvent _ev)
    {
        bool isSwiping = groundSchool2DSwipeManager_.TouchEnable;
        bool isOtherSideVisible = schoolSelectType_ != SchoolSelectType.HOME;
        if (isSwiping || IsBusy || Room == null || isOtherSideVisible) return;
        var ray = RayTo(_ev.Position);
        // The methods that begin with AcquiredByTouchData return what the player has touched.
        int touchedMember = Room.AcquiredByTouchDataCharacter(ray);
        if (touchedMember > 0) Room.Greet(touchedMember);
        // A gimmick is an object in the room, such as a notice board.
        var (touchedObject, page, isWebView) = Room.AcquiredByTouchDataGimmick(ray);
        OpenScreenOf(touchedObject, page, isWebView);
    }

    /// <param name="page">What the banner on a touched notice board opens: the path of a screen or, with isWebView, the key of a web page.</param>
    void OpenScreenOf(string touchedObject, string page, bool isWebView)
    {
        // Only the path of a screen contains a slash, such as "gacha/GachaTop".
        bool isPathOfScreen = page.Contains('/');
        switch (touchedObject)
        {
            // The front notice board shows the banner of a lottery. Open the lottery if the banner contains the path of its screen.
            case c_frontBannerObjectName when isPathOfScreen:
                SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
                OnClickGachaBanner(page);
                break;
            // The banners on the back notice board open screens or web pages.
            case c_BackBannerObjectName when page != "":
                SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
                if (isWebView) UiaData.Instance.GetInformationDetailOrOriginalTemplateURL(page).Done(address => DialogWebView.Open(address));
                else if (isPathOfScreen) GroundMain.SetFrame(page);
                break;
            case c_GateObjectName:
                OnDungeonClick();
                break;
            case MachineName:
                SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
                OnClickGachaButton();
                break;
        }
    }

    public void Update()
    {
        // s_homeClickFlg_ means that the player is pressing on the room. From homeClickNextTime_ on, this is a long press.
        bool isLongPress = s_homeClickFlg_ && homeClickNextTime_ < Clock.RealNow;
        if (isLongPress && !IsBusy && MemberUnderFinger() is > 0 and var member)
        {
            ClearHomeClickFlg();
            OnOpenModalCharacter(member);
        }
        if (ScreenLocker.IsModaled) ClearHomeClickFlg();
    }

    /// <summary>Returns the unique id of the member of the party that the player is touching; -1 for none.</summary>
    static int MemberUnderFinger()
    {
        if (Room == null || Input.Touches is not [var touch, ..]) return -1;
        return Room.AcquiredByTouchDataCharacter(MainCamera.Instance.GetMainCamera().ScreenToRay(touch.Position));
    }

    void OnClickGachaBanner(string nextFramename)
    {
        // Ignore further taps on the lottery machine until the lottery has opened or has failed to open.
        if (gachaCkick_) return;
        gachaCkick_ = true;
        GroundMain.SetFrameAndWait(nextFramename, new() { HeaderType = GroundMainHeader.HeaderType.Full }).Finally(() => gachaCkick_ = false);
    }

    /// <summary>Shows the details of a member of the party. The player can page through the other members there.</summary>
    static void OnOpenModalCharacter(int uniqueId)
    {
        var status = new PartyStatus();
        status.readStatusByUniqueId(uniqueId, PartyStatus.EXTRACT_TYPE.DETAIL);
        var members = Data.GetPartyUnitCurrent()?.GetMemberPartyList(updateStatus: false).Select(member => member.GetUniqueId()).Where(id => id > 0) ?? [];
        GroundMain.Instance?.OnOpenModalCharacterCore(status, [.. members], true);
    }

    static Ray RayTo(Vector2 canvas) => MainCamera.Instance.GetMainCamera().ScreenToRay(Screen.FromCanvas(canvas));
}
