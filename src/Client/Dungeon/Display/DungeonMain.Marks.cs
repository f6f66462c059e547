using System.Numerics;

namespace Quorlane.Client.Dungeon;

// Signs for what the party does just now and how near one sees it, and an answer to each touch.
public sealed partial class DungeonMain
{
    const float ZoomTime = 1.5f, AppearTime = 0.1f, VanishTime = 0.3f;
    const int FarFrom = 75, MiddleFrom = 25, Stays = 1, Short = 2;

    /// <summary>Where a finger that stays does not hide what stands above it.</summary>
    static readonly Vector3 aboveFinger = new(0, 130, 0);

    bool nowTapDisable;
    double zoomEnds;
    Vector3 lastTouch;

    /// <summary>Time passes, and nobody walks.</summary>
    public SceneObject fastfowrdImage_ { get; set; } = null!;
    /// <summary>Two members change places.</summary>
    public SceneObject rowSwappingImage_ { get; set; } = null!;
    /// <summary>There is no way, so that the leader only turns.</summary>
    public SceneObject turnAroundImage_ { get; set; } = null!;
    /// <summary>The touch means nothing any more. Stands where it was, or above a finger that is still there.</summary>
    public SceneObject tapDisabledImage_ { get; set; } = null!;
    /// <summary>Far, middle and near.</summary>
    public SceneObject[] zoomImage_ { get; set; } = [];
    /// <summary>What a touch leaves for a moment.</summary>
    public SceneObject effectTouch_ { get; set; } = null!;

    void ShowMarks()
    {
        var data = GameData.Instance;
        if (Input.Touches is [var finger]) lastTouch = new(Engine.Screen.ToCanvas(finger.Position), 0);
        footButton_.Active = data.IsNeedShowFootMenu();
        fastfowrdImage_.Active = data.IsNeedShowNoMove();
        rowSwappingImage_.Active = data.IsNeedShowRowSwapping();
        turnAroundImage_.Active = data.IsNeedShowTurnAround();
        if (nowTapDisable != data.IsNeedShowTapDisabled())
        {
            nowTapDisable = !nowTapDisable;
            if (nowTapDisable) tapDisabledImage_.Position = Input.Touches.Count > 0 ? lastTouch + aboveFinger : lastTouch;
            tapDisabledImage_.FadeTo(nowTapDisable ? 1 : 0, nowTapDisable ? AppearTime : VanishTime);
        }
        ShowZoom(data);
        if (Input.Touches is [{ Phase: TouchPhase.Began }]) OnTouchScreen();
    }

    void ShowZoom(GameData data)
    {
        int request = data.GetNeedShowZoom(), zoom = data.GetShowZoomParam();
        if (request == Short)
        {
            zoomEnds = Clock.Now + ZoomTime;
            data.SetShowZoom(-1, zoom);
        }
        bool shows = request == Stays || request != 0 && Clock.Now < zoomEnds;
        int now = !shows ? -1 : zoom >= FarFrom ? 0 : zoom >= MiddleFrom ? 1 : 2;
        for (int i = 0; i < zoomImage_.Length; i++) zoomImage_[i].Active = i == now;
    }

    void OnTouchScreen()
    {
        var ripple = effectTouch_.Copy(effectTouch_.Parent!);
        ripple.Position = lastTouch;
        ripple.Active = true;
        ripple.Get<Animator>()!.Play("Spread").Finally(ripple.Destroy);
    }
}
