using Quorlane.Client.Ui.Motion;
using static Quorlane.Client.Hub.GroundSchool3DbjectManager;
using static Quorlane.Client.Shell.GameOption;

namespace Quorlane.Client.Hub;

// Turns the camera to one side of the home room: the home side, the workshop or the members' corner.
public sealed partial class GroundSchoolTop
{
    public enum SchoolSelectType { HOME = 9, MEMBER, ITEM }

    const float ViewTime = 0.5f, FarShadows = 15;

    SchoolSelectType schoolSelectType_ = SchoolSelectType.HOME;

    // The buttons that turn the camera back from the workshop and from the members' corner.
    public AppButton HomeMenuLeftButton_ { get; set; } = null!;
    public AppButton HomeMenuRightButton_ { get; set; } = null!;
    public GroundSchoolTouchManager groundSchool2DSwipeManager_ { get; set; } = null!;

    public SchoolSelectType CurSchoolSelectType => schoolSelectType_;

    static GroundSchool3DbjectManager? Room => SchoolTop3DController.Current is { Ready: true } controller ? controller.groundSchool3DObjectManager_ : null;

    /// <summary>Returns the distance from the camera in metres up to which objects cast shadows.</summary>
    public static float GetShadowDistance(SchoolSelectType eType) => eType switch
    {
        SchoolSelectType.HOME => 13, SchoolSelectType.MEMBER => 5, SchoolSelectType.ITEM => 7, _ => FarShadows,
    };

    public void OnHomeClick()
    {
        TurnHome(ViewTime);
        ShowRescuedButtonCore();
        UiRootObject_.Active = true;
        GroundMain.Instance?.SetLeftSidePanelVisible(true);
    }

    public void OnItemClickMove() => OnItemClickCore(visibleForce: false);
    public void OnItemClickForce() => OnItemClickCore(visibleForce: true);
    public void OnMemberClickMove() => OnMemberClickCore(visibleForce: false);
    public void OnMemberClickForce() => OnMemberClickCore(visibleForce: true);

    bool IMenuScreen.AnswerMenu(string entry)
    {
        switch (entry)
        {
            case "school" when schoolSelectType_ == SchoolSelectType.HOME:
                return true;
            case "school_left":
                if (schoolSelectType_ != SchoolSelectType.ITEM) OnItemClickMove();
                return true;
            case "edit":
                OnMemberClickMove();
                return true;
            case "update" when schoolSelectType_ == SchoolSelectType.HOME:
                // The hub ignores a request for the URL that is already open. Add the time, so that the URL is always a new one.
                GroundMain.SetFrame($"menu/SchoolTop?time={Uri.EscapeDataString($"{GameData.GetNow():s}")}", new() { ClearHistory = true });
                return true;
            case "school" or "update":
                OnHomeClick();
                return false;
            case "gacha" when schoolSelectType_ == SchoolSelectType.HOME:
                PlayFootsteps();
                return false;
            default:
                return false;
        }
    }

    void OnItemClickCore(bool visibleForce)
    {
        // The names "Strengthing", "ITEM" and "SchooTopLeftMenu" all stand for the workshop.
        bool isWorkshopUnlocked = IsUnlocked(UiUnlock.Strengthing);
        if (isWorkshopUnlocked)
        {
            // visibleForce means that the camera jumps to the view at once.
            float cameraTime = visibleForce ? 0 : ViewTime;
            Look(SchoolSelectType.ITEM, GroundCameraType.ITEM_CAMERA, cameraTime);
            LeadSwipes(right: null, left: OnHomeClick);
        }
        // Open the workshop. If it is locked, this only tells the player why.
        GroundMain.Instance?.OnOpenSchooTopLeftMenu();
    }

    void OnMemberClickCore(bool visibleForce)
    {
        // visibleForce means that the camera jumps to the view at once.
        float cameraTime = visibleForce ? 0 : ViewTime;
        Look(SchoolSelectType.MEMBER, GroundCameraType.MEMBER_CAMERA, cameraTime);
        LeadSwipes(right: OnHomeClick, left: null);
        GroundMain.Instance?.OnOpenCharacterPartyMenuBackGroundNone();
    }

    void TurnHome(float seconds)
    {
        Look(SchoolSelectType.HOME, GroundCameraType.MAIN_CAMERA, seconds);
        LeadSwipes(right: OnItemClickMove, left: OnMemberClickMove);
        SetActiveHomeTopButton(true);
    }

    void Look(SchoolSelectType view, GroundCameraType camera, float seconds)
    {
        schoolSelectType_ = view;
        ShowArrows(view);
        Room?.CameraMoveTo(MainCamera.Instance.GetMainCameraTransform(), camera, seconds);
        GameSystem.Instance.SetGroundShadowDistance(GetShadowDistance(view), seconds);
    }

    void ShowArrows(SchoolSelectType view)
    {
        HomeMenuLeftButton_.Object.Active = view == SchoolSelectType.ITEM;
        HomeMenuRightButton_.Object.Active = view == SchoolSelectType.MEMBER;
    }

    void LeadSwipes(Action? right, Action? left)
    {
        groundSchool2DSwipeManager_.onSwipeRight = right;
        groundSchool2DSwipeManager_.onSwipeLeft = left;
    }

    void SetActiveHomeTopButton(bool enable)
    {
        DungeonButton_.Active = enable;
        gachaButton_.Active = enable;
        if (enable && UiRootObject_.Get<ScaleOnStart>() is { } entry) entry.Run(entry.InAnimate());
    }
}
