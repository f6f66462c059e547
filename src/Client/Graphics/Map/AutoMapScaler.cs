using System.Numerics;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Graphics;

/// <summary>Changes the size of the map, sends the party to a tapped cell, and lets the player drag the map.</summary>
public sealed class AutoMapScaler : Component, IUpdate, IPointerDown, IPointerUp, IPointerClick, IDragBegin, IDrag, IDragEnd
{
    /// <summary>The index of the largest scale of the small map. It is the only scale at which each icon fits into its cell.</summary>
    public const int LargestSmallSize = 2;

    /// <summary>The index of the scale for the large map, which shows the whole floor.</summary>
    const int FullSize = 3;

    /// <summary>The value of sizeIndex while the finger that has opened the large map is still held.</summary>
    const int FullSizeWhileHeld = 4;

    /// <summary>The argument of SetScaleNo that closes the large map, or switches the small map between two sizes.</summary>
    const int Toggle = -1;

    /// <summary>The size of the small map's panel at a scale of 1, in units of the canvas.</summary>
    const int PanelSize = 960;

    /// <summary>The width of a cell in the local units of the map.</summary>
    const int UnitsPerCell = 10;

    /// <summary>The x and y of the cell in the centre of the map's image.</summary>
    const int MiddleCell = 32;

    /// <summary>How many seconds a finger has to be held on the small map to open the large one.</summary>
    const float HoldTime = 0.5f;

    /// <summary>How far a finger may move during a tap, in units of the canvas.</summary>
    const float MaxTapMove = 20;

    /// <summary>The key under which the size of the small map is saved.</summary>
    const string SizeKey = "MapSize";

    static readonly float[] scales = [0.3f, 0.6f, 0.9f, 1, 1];
    static readonly float[] iconScales = [1.7f, 0.9f, 0.7f, 1];
    static readonly string[] sizeLabels = ["100%", "200%", "300%", "FULL"];

    /// <summary>The current size of the map, as an index into <see cref="scales"/>.</summary>
    int sizeIndex;
    int leaderX, leaderY;

    /// <summary>The cell in the centre of the small map. It is the leader's cell, unless the player has dragged the map.</summary>
    Vector2 shownCell;
    bool isDragged;
    double holdEnds;

    /// <summary>The cell or foe that the finger touched first; null if the map is empty there.</summary>
    MapTarget? touchedTarget;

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

    protected override void OnStart() => ShowSmallMap();

    /// <summary>Sets the size of the map. The value is an index into <see cref="scales"/>, or <see cref="Toggle"/>.</summary>
    public void SetScaleNo(int no)
    {
        if (GameData.Instance.dungeon?.IsInputEnable_ != true) return;
        SoundSystem.Instance.PlaySe("SE_SYS_DUN_MAP_SIZE");
        if (no < 0) ToggleSize();
        else if (no == FullSize && sizeIndex == FullSize) ShowSmallMap();
        else SetScaleNoSilent(no);
        bool isSmallMap = sizeIndex < FullSize;
        if (isSmallMap) KeyValueStore.Shared.Set(SizeKey, sizeIndex);
    }

    /// <summary>Closes the large map if it is open. Otherwise, switches the small map between the whole floor and a part of it.</summary>
    void ToggleSize()
    {
        const int WholeFloor = 0, PartOfFloor = 1;
        // Keep the large map open if the player has only lifted the finger that opened it.
        if (sizeIndex == FullSizeWhileHeld) sizeIndex = FullSize;
        else if (sizeIndex == FullSize) ShowSmallMap();
        else SetScaleNoSilent(sizeIndex == WholeFloor ? PartOfFloor : WholeFloor);
    }

    /// <summary>Called by the buttons below the map. The argument is 1 to make the map larger, and -1 to make it smaller.</summary>
    public void OnResize(int steps)
    {
        int current = Math.Min(sizeIndex, FullSize);
        int wanted = Math.Clamp(current + steps, 0, FullSize);
        if (wanted != current) SetScaleNo(wanted);
    }

    public void SetScaleNoSilent(int no)
    {
        sizeIndex = no;
        Refresh();
    }

    /// <summary>Shows the map in its current size, or hides everything that belongs to it if the map is hidden.</summary>
    public void Refresh()
    {
        bool isMapSwitchedOn = Map.Active;
        // Hide the dark area behind the large map. If the large map is open, ApplySize shows the area again.
        fullmapFilter.Active = false;
        minimapFooter.Active = isMapSwitchedOn;
        IsFullMapMode = false;
        // The size comes from the saved settings, so it could be invalid.
        bool isValidSize = sizeIndex >= 0 && sizeIndex < scales.Length;
        if (isValidSize) ApplySize(isMapSwitchedOn);
    }

    void ApplySize(bool isMapSwitchedOn)
    {
        bool isLargeMap = sizeIndex is FullSize or FullSizeWhileHeld;
        // FullSizeWhileHeld means that the finger which opened the large map is still held. The map already has its panel and icons then.
        bool keepsPanelAndIcons = sizeIndex == FullSizeWhileHeld;
        float scale = scales[sizeIndex];
        if (!keepsPanelAndIcons) Map.SetParent(isLargeMap ? FullPanel : minipanel, keepWorld: false);
        Map.Scale = new(scale, scale, 1);
        Map.Position = ShowsPartOfFloor ? Vector3.Zero : PlaceOfWholeFloor(scale);
        if (isLargeMap)
        {
            IsFullMapMode = isMapSwitchedOn;
            // Darken the world behind the large map. But a map that is switched on can still be invisible, because a parent object is hidden.
            bool isMapVisible = Map.ActiveInTree;
            fullmapFilter.Active = isMapVisible;
        }
        else ResizeSmallMap(scale);
        if (!keepsPanelAndIcons) UpdateIconsAndLabels(isMapSwitchedOn, isLargeMap);
    }

    void UpdateIconsAndLabels(bool isShown, bool isLargeMap)
    {
        AutoMap.Current?.SetIconScale(iconScales[sizeIndex]);
        minimapFrame.Active = isShown && !isLargeMap;
        if (minimapFooter.Find("Button(OFF)") is { } off) off.Active = isLargeMap;
        mapscaleText_.Text = sizeLabels[sizeIndex];
    }

    void ResizeSmallMap(float scale)
    {
        minipanel.Position = Vector3.Zero;
        minipanel.Rect!.Size = new(PanelSize * scale, PanelSize * scale);
        SetCenter(leaderX, leaderY, true);
    }

    /// <summary>Returns the position of the map at which the centre of the floor is in the centre of the panel.</summary>
    static Vector3 PlaceOfWholeFloor(float scale)
    {
        var view = GameData.Instance.viewData_;
        float cellsX = MiddleCell - (view.dungeonMapTotalRectX0 + view.dungeonMapTotalRectX1) / 2f;
        float cellsY = MiddleCell - (view.dungeonMapTotalRectY0 + view.dungeonMapTotalRectY1) / 2f;
        return new(cellsX * UnitsPerCell * scale, -cellsY * UnitsPerCell * scale, 0);
    }

    /// <summary>Saves the leader's cell, and centres the small map on it, unless the player has dragged the map.</summary>
    /// <param name="force">Whether to do this even if the leader is still on the same cell.</param>
    public void SetCenter(int x, int y, bool force)
    {
        if ((x, y) == (leaderX, leaderY) && !force) return;
        (leaderX, leaderY) = (x, y);
        ShowCell(isDragged ? shownCell : new(x, y));
    }

    void ShowCell(Vector2 cell)
    {
        if (!ShowsPartOfFloor) return;
        shownCell = cell;
        const int MiddleInUnits = MiddleCell * UnitsPerCell;
        minipanel.Position = new((MiddleInUnits - UnitsPerCell * cell.X) * scales[sizeIndex], (UnitsPerCell * cell.Y - MiddleInUnits) * scales[sizeIndex], 0);
    }

    /// <summary>Whether the map shows only a part of the floor.</summary>
    bool ShowsPartOfFloor => sizeIndex is 1 or 2;

    public void OnPointerDown(PointerEvent e)
    {
        pressed = true;
        holdEnds = Clock.RealNow + HoldTime;
        touchedTarget = Object.Get<AutoMap>()!.FindTarget(e.Position);
    }

    public void OnPointerUp(PointerEvent e) => pressed = false;

    public void OnDragBegin(PointerEvent e)
    {
        pressed = false;
        isDragged = ShowsPartOfFloor;
    }

    public void OnDrag(PointerEvent e)
    {
        if (!ShowsPartOfFloor) return;
        var view = GameData.Instance.viewData_;
        // A finger that moves right brings cells with a lower X into view.
        var draggedCells = new Vector2(-e.Delta.X, e.Delta.Y) / (UnitsPerCell * scales[sizeIndex]);
        var firstCell = new Vector2(view.dungeonMapTotalRectX0, view.dungeonMapTotalRectY0);
        var lastCell = new Vector2(view.dungeonMapTotalRectX1, view.dungeonMapTotalRectY1);
        ShowCell(Vector2.Clamp(shownCell + draggedCells, firstCell, lastCell));
    }

    /// <summary>Ends dragging. With the next step of the party, the map follows the party again.</summary>
    public void EndDragging() => isDragged = false;

    public void OnDragEnd(PointerEvent e)
    {
        EndDragging();
        // Remember that the finger which opened the large map is lifted. From now on, taps on the map send the party.
        if (sizeIndex == FullSizeWhileHeld) sizeIndex = FullSize;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (Vector2.Distance(e.Position, e.PressPosition) > MaxTapMove) return;
        // Check whether this touch has opened the large map, because the finger was held. It must not also send the party to a cell.
        bool hasOpenedMap = sizeIndex == FullSizeWhileHeld;
        if (hasOpenedMap)
        {
            // Keep the large map open. Here, this call only plays a sound, and notes that the finger is lifted.
            SetScaleNo(Toggle);
            return;
        }
        if (touchedTarget is not { } goal)
        {
            // Close the large map, or switch the small map between two sizes.
            SetScaleNo(Toggle);
            return;
        }
        bool isSent = GameData.Instance.dungeon?.GoTo(goal) == true;
        // Mark the goal with a flag, unless it is a foe. A foe already has an icon, which moves with the foe.
        if (isSent && !goal.IsFoe) Object.Get<AutoMap>()!.ShowFlag(goal.X, goal.Y);
        // Close the large map, so that the player sees the party walk.
        if (IsFullMapMode) ShowSmallMap();
    }

    /// <summary>Shows the small map in the size that the player chose last.</summary>
    public void ShowSmallMap() => SetScaleNoSilent(KeyValueStore.Shared.GetInt(SizeKey, LargestSmallSize));

    public void Update()
    {
        if (!pressed || sizeIndex >= FullSize || Clock.RealNow <= holdEnds) return;
        if (GameData.Instance.dungeon?.IsInputEnable_ != true) return;
        SetScaleNo(FullSize);
        sizeIndex = FullSizeWhileHeld;
        pressed = false;
    }
}
