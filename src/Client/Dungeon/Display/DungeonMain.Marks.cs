using System.Numerics;

namespace Quorlane.Client.Dungeon;

// The signs that show what the party is doing and how near the camera is, and the ripple at each touch.
public sealed partial class DungeonMain
{
    const float ZoomTime = 1.5f, AppearTime = 0.1f, VanishTime = 0.3f;
    const int FarFrom = 75, MiddleFrom = 25;

    /// <summary>The requests for the zoom sign: hide it, show it until further notice, or show it for a moment.</summary>
    const int HideZoom = 0, KeepZoom = 1, FlashZoom = 2;
    /// <summary>Stands for "no request". ShowZoom replaces <see cref="FlashZoom"/> by this value, so that the sign is not shown again in each frame.</summary>
    const int NoRequest = -1;

    /// <summary>How far the "cannot go there" mark stands above a finger that is still down, so that the finger does not hide it.</summary>
    static readonly Vector3 aboveFinger = new(0, 130, 0);

    bool isTapDisabledShown;
    double zoomEndTime;
    Vector3 lastTouch;

    /// <summary>Visible while the player holds the button for waiting. Turns then pass, but the party does not walk.</summary>
    public SceneObject fastfowrdImage_ { get; set; } = null!;
    /// <summary>Visible while the player steers the leader towards another member. The two then change places.</summary>
    public SceneObject rowSwappingImage_ { get; set; } = null!;
    /// <summary>Visible while a wall blocks the way, so that the leader only turns.</summary>
    public SceneObject turnAroundImage_ { get; set; } = null!;
    /// <summary>The "cannot go there" mark. It appears where the player has touched the screen, or above a finger that is still down.</summary>
    public SceneObject tapDisabledImage_ { get; set; } = null!;
    /// <summary>The signs for the zoom of the camera: far, middle and near.</summary>
    public SceneObject[] zoomImage_ { get; set; } = [];
    /// <summary>The template for the ripple that appears at each touch.</summary>
    public SceneObject effectTouch_ { get; set; } = null!;

    void ShowMarks()
    {
        var data = GameData.Instance;
        if (Input.Touches is [var finger]) lastTouch = new(Engine.Screen.ToCanvas(finger.Position), 0);
        footButton_.Active = data.IsNeedShowFootMenu();
        // Visible while the player lets turns pass without walking.
        fastfowrdImage_.Active = data.IsNeedShowNoMove();
        rowSwappingImage_.Active = data.IsNeedShowRowSwapping();
        turnAroundImage_.Active = data.IsNeedShowTurnAround();
        ShowTapDisabled(data.IsNeedShowTapDisabled());
        ShowZoom(data);
        if (Input.Touches is [{ Phase: TouchPhase.Began }]) OnTouchScreen();
    }

    void ShowTapDisabled(bool isShown)
    {
        if (isTapDisabledShown == isShown) return;
        isTapDisabledShown = isShown;
        if (!isShown)
        {
            tapDisabledImage_.FadeTo(0, VanishTime);
            return;
        }
        bool isFingerDown = Input.Touches.Count > 0;
        tapDisabledImage_.Position = isFingerDown ? lastTouch + aboveFinger : lastTouch;
        tapDisabledImage_.FadeTo(1, AppearTime);
    }

    void ShowZoom(GameData data)
    {
        int request = data.GetNeedShowZoom();
        int zoom = data.GetShowZoomParam();
        if (request == FlashZoom)
        {
            zoomEndTime = Clock.Now + ZoomTime;
            data.SetShowZoom(NoRequest, zoom);
        }
        bool isFlashing = request != HideZoom && Clock.Now < zoomEndTime;
        bool isShown = request == KeepZoom || isFlashing;
        int sign = ZoomSignFor(zoom);
        for (int i = 0; i < zoomImage_.Length; i++) zoomImage_[i].Active = isShown && i == sign;
    }

    /// <summary>Returns the index in <see cref="zoomImage_"/> for a zoom. The zoom goes from 0 for near to 100 for far.</summary>
    static int ZoomSignFor(int zoom)
    {
        if (zoom >= FarFrom) return 0;
        return zoom >= MiddleFrom ? 1 : 2;
    }

    void OnTouchScreen()
    {
        var ripple = effectTouch_.Copy(effectTouch_.Parent!);
        ripple.Position = lastTouch;
        ripple.Active = true;
        ripple.Get<Animator>()!.Play("Spread").Finally(ripple.Destroy);
    }
}
