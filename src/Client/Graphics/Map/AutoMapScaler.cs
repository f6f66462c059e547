using System.Numerics;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Graphics;

/// <summary>
/// Changes the size of the map. Holding a finger on the small map shows the whole floor. A tap on a
/// cell sends the party there. Dragging moves the visible part of the floor, until the party walks on.
/// </summary>
public sealed class AutoMapScaler : Component, IUpdate, IPointerDown, IPointerUp, IPointerClick, IDragBegin, IDrag, IDragEnd
{
    /// <summary>The largest size of the small map. Only at this size does each mark fit into its cell.</summary>
    public const int Near = 2;

    const int Full = 3, FullByHand = 4, MapSide = 960;
    const float IntervalAction = 0.5f;
    /// <summary>How far a finger may move during a tap, in units of the canvas.</summary>
    const float Slip = 20;
    const string SizeKey = "MapSize";

    static readonly float[] scales = [0.3f, 0.6f, 0.9f, 1, 1];
    static readonly string[] names = ["100%", "200%", "300%", "FULL"];

    int now_x, now_y, set_no;
    /// <summary>The cell that is in the middle of the small map.</summary>
    Vector2 middle;
    bool isDrawn;
    double nextTime;
    MapAim? aimed;

    public SceneObject minipanel { get; set; } = null!;
    public SceneObject minimapFrame { get; set; } = null!;
    public SceneObject minimapFooter { get; set; } = null!;
    public SceneObject fullmapFilter { get; set; } = null!;
    public Label mapscaleText_ { get; set; } = null!;

    public bool IsFullMapMode { get; private set; }
    [NotAuthored] public bool pressed { get; private set; }

    SceneObject Map => Object.Get<AutoMap>()!.objectCtrl_;
    /// <summary>The object that holds the large map, which lies over everything else.</summary>
    SceneObject FullPanel => GameData.Instance.dungeon?.Object.FindPath("PanelTopStatus/ZoomInfo") ?? Object;

    protected override void OnStart() => ShowUsual();

    /// <summary>Sets the size of the map by its number. A negative number changes to the next size.</summary>
    public void SetScaleNo(int no)
    {
        if (GameData.Instance.dungeon?.IsInputEnable_ != true) return;
        SoundSystem.Instance.PlaySe("SE_SYS_DUN_MAP_SIZE");
        if (no < 0 && set_no == FullByHand)
        {
            set_no = Full;
            return;
        }
        // When the player closes the large map, return to the last size of the small one.
        if (set_no == Full && no is < 0 or Full) ShowUsual();
        else SetScaleNoSilent(no >= 0 ? no : set_no == 0 ? 1 : 0);
        if (set_no < Full) KeyValueStore.Shared.Set(SizeKey, set_no);
    }

    /// <summary>Called by the buttons below the map, which make it larger (1) or smaller (-1).</summary>
    public void OnResize(int steps)
    {
        int now = Math.Min(set_no, Full);
        if (Math.Clamp(now + steps, 0, Full) is var no && no != now) SetScaleNo(no);
    }

    public void SetScaleNoSilent(int no)
    {
        set_no = no;
        Refresh();
    }

    public void Refresh()
    {
        // Everything that belongs to the map is hidden together with it.
        bool isShown = Map.Active;
        fullmapFilter.Active = false;
        minimapFooter.Active = isShown;
        IsFullMapMode = false;
        if (set_no is < 0 or > FullByHand) return;
        bool isFull = set_no >= Full;
        float scale = scales[set_no];
        if (set_no != FullByHand) Map.SetParent(isFull ? FullPanel : minipanel, keepWorld: false);
        Map.Scale = new(scale, scale, 1);
        var view = GameData.Instance.viewData_;
        var center = new Vector2(32 - (view.dungeonMapTotalRectX0 + view.dungeonMapTotalRectX1) / 2f,
            32 - (view.dungeonMapTotalRectY0 + view.dungeonMapTotalRectY1) / 2f);
        Map.Position = isFull || set_no == 0 ? new(center.X * 10 * scale, -center.Y * 10 * scale, 0) : Vector3.Zero;
        if (isFull)
        {
            IsFullMapMode = isShown;
            fullmapFilter.Active = Map.ActiveInTree;
        }
        else
        {
            minipanel.Position = Vector3.Zero;
            minipanel.Rect!.Size = new(MapSide * scale, MapSide * scale);
            SetCenter(now_x, now_y, true);
        }
        if (set_no == FullByHand) return;
        AutoMap.Current?.SetIconScale(set_no switch { 0 => 1.7f, 1 => 0.9f, 2 => 0.7f, _ => 1 });
        minimapFrame.Active = isShown && !isFull;
        if (minimapFooter.Find("Button(OFF)") is { } off) off.Active = isFull;
        mapscaleText_.Text = names[set_no];
    }

    /// <summary>Moves a cell to the middle of the small map. Has no effect if the map shows the whole floor.</summary>
    public void SetCenter(int x, int y, bool force)
    {
        if ((x, y) == (now_x, now_y) && !force) return;
        (now_x, now_y) = (x, y);
        Show(isDrawn ? middle : new(x, y));
    }

    void Show(Vector2 cell)
    {
        if (!IsPart) return;
        middle = cell;
        minipanel.Position = new((320 - 10 * cell.X) * scales[set_no], (10 * cell.Y - 320) * scales[set_no], 0);
    }

    /// <summary>Whether the map shows only a part of the floor.</summary>
    bool IsPart => set_no is 1 or 2;

    public void OnPointerDown(PointerEvent e)
    {
        pressed = true;
        nextTime = Clock.RealNow + IntervalAction;
        aimed = Object.Get<AutoMap>()!.AimAt(e.Position);
    }

    public void OnPointerUp(PointerEvent e) => pressed = false;

    public void OnDragBegin(PointerEvent e)
    {
        pressed = false;
        isDrawn = IsPart;
    }

    public void OnDrag(PointerEvent e)
    {
        if (!IsPart) return;
        var view = GameData.Instance.viewData_;
        var drawn = new Vector2(-e.Delta.X, e.Delta.Y) / (10 * scales[set_no]);
        Show(Vector2.Clamp(middle + drawn, new(view.dungeonMapTotalRectX0, view.dungeonMapTotalRectY0), new(view.dungeonMapTotalRectX1, view.dungeonMapTotalRectY1)));
    }

    /// <summary>Ends dragging. With the next step of the party, the map follows the party again.</summary>
    public void LetGo() => isDrawn = false;

    public void OnDragEnd(PointerEvent e)
    {
        LetGo();
        // The finger that opened the large map by holding has been lifted. From now on, taps on the map count.
        if (set_no == FullByHand) set_no = Full;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (Vector2.Distance(e.Position, e.PressPosition) > Slip) return;
        // Do not send the party anywhere if this finger has just opened the large map.
        bool leads = aimed != null && set_no != FullByHand;
        // Set the flag, except for a foe. Its own mark shows the goal, and moves with it.
        if (leads && GameData.Instance.dungeon?.GoTo(aimed!.Value) == true && !aimed.Value.IsFoe) Object.Get<AutoMap>()!.ShowGoal(aimed.Value.X, aimed.Value.Y);
        if (!leads) SetScaleNo(-1);
        // Close the large map, so that the player sees the party walk.
        else if (IsFullMapMode) ShowUsual();
    }

    /// <summary>Shows the small map in the size that the player chose last.</summary>
    public void ShowUsual() => SetScaleNoSilent(KeyValueStore.Shared.GetInt(SizeKey, Near));

    public void Update()
    {
        if (!pressed || set_no >= Full || Clock.RealNow <= nextTime || GameData.Instance.dungeon?.IsInputEnable_ != true) return;
        SetScaleNo(Full);
        set_no = FullByHand;
        pressed = false;
    }
}
