using System.Numerics;

namespace Quorlane.Client.Hub;

// Colours the tiles of the map. The colours show which areas are open, and the difficulty. Tiles flip when their colour changes.
public sealed partial class WorldMapController
{
    public enum ViewMode { NONE, NORMAL, RESCUE, EVENT }

    /// <param name="Difficulty">0 for normal, 1 for hard, 2 for very hard.</param>
    public sealed record ViewModeParam(ViewMode ViewMode, world.area.Index ActiveArea, int Difficulty)
    {
        public bool Animate { get; init; } = true;
        public bool Flip { get; init; } = true;

        /// <summary>A new area that the map still shows as closed, so that the player can see how it opens; 0 for none.</summary>
        public world.area.Index AreaClosedForOpenEffect { get; init; }
    }

    /// <summary>The colours of a map. "NotToday" is for areas that are not open today.</summary>
    sealed record ColorSet(Color Background, Color Haze, Color NoAreaColor, Color NotTodayColor, Color ClosedColor, Color ChosenColor, Color OpenColor);

    /// <summary>The colours for the view modes NORMAL, RESCUE and EVENT, and then for the difficulties "hard" and "very hard".</summary>
    static readonly ColorSet[] colorSets =
    [
        Set("#10193A", "#4F7BE080", "#1A2A5A00", "#4A5270", "#5A6AA0", "#FFD08A", "#8FE6D4"),
        Set("#2A0F24", "#C8487080", "#3A1A3000", "#5A4A56", "#7A5A78", "#FFB08A", "#E48AA8"),
        Set("#0E2436", "#3FA8D080", "#1A3A4A00", "#4A5A66", "#5A7896", "#FFE08A", "#8AC4F0"),
        Set("#2A0F1E", "#D0384880", "#4A1A2A00", "#5A4450", "#8A4A60", "#FFC06A", "#E0647A"),
        Set("#170F2A", "#8A4FE080", "#2A1A4A00", "#4A4460", "#6A4E96", "#FFC06A", "#A070E0"),
    ];

    /// <summary>The index in <see cref="colorSets"/> of the colours for the difficulty "hard". The colours for "very hard" have the next index.</summary>
    const int FirstHardColors = 3;
    /// <summary>The duration of the whole animation. The unit is the time that a single tile needs to flip.</summary>
    const float AnimationLength = 3;
    const float LongestTimeAfterFlip = 2, NoFlip = -1;

    /// <summary>The area where the leader stands, or to which he is walking.</summary>
    world.area.Index activeArea_;
    /// <summary>The area that the map highlights as the chosen one.</summary>
    world.area.Index highlightedArea_;
    world.area.Index areaClosedForOpenEffect_;
    ViewMode viewMode_;
    int difficulty_;

    public ViewMode GetViewMode() => viewMode_;
    public world.area.Index GetActiveArea() => activeArea_;

    public void SetViewMode(ViewModeParam p)
    {
        bool isOtherView = p.ViewMode != viewMode_ || p.Difficulty != difficulty_;
        // AreaClosedForOpenEffect is a new area that still looks closed, because the player will see next how it opens.
        bool isOtherArea = p.ActiveArea != highlightedArea_ || p.AreaClosedForOpenEffect != areaClosedForOpenEffect_;
        if (!isOtherView && !isOtherArea) return;
        var oldArea = highlightedArea_;
        RememberView(p);
        var colors = ColorsFor(p.ViewMode, p.Difficulty);
        ChooseTileColors(colors, oldArea, flipsAll: isOtherView);
        MainCamera.Instance.SetBackgroundColor(colors.Background);
        ShowHaze(colors.Haze);
        // The road ends at the latest open area. Areas are numbered from 1, and positions on the road from 0.
        Road.Stage = GetMaxStage() - 1;
        PlaceLeader();
        Run(FlipTiles(p)).AsPromise().WithScreenLock();
    }

    void RememberView(ViewModeParam view)
    {
        // activeArea_ is the area where the leader stands. At first, this is the highlighted area, but MoveCharacterTo can change it.
        activeArea_ = view.ActiveArea;
        highlightedArea_ = view.ActiveArea;
        viewMode_ = view.ViewMode;
        difficulty_ = view.Difficulty;
        // This new area still looks closed, until the player sees how it opens.
        areaClosedForOpenEffect_ = view.AreaClosedForOpenEffect;
    }

    /// <summary>Chooses the new colour of each tile, and decides which tiles flip and when.</summary>
    /// <param name="flipsAll">Whether all tiles flip. Otherwise only the tiles of the old and the new chosen area flip.</param>
    void ChooseTileColors(ColorSet colors, world.area.Index oldArea, bool flipsAll)
    {
        // FillNumber is the number of the area in the story. It decides the shade of the area's colour.
        var areaColors = Areas.ToDictionary(area => area.AreaIndex, area => Shade(area.FillNumber, ColorOf(area, colors)));
        for (int y = 0; y < WorldHexMap.HEIGHT; y++)
            for (int x = 0; x < WorldHexMap.WIDTH; x++)
            {
                var area = Map.GetCell(x, y);
                ref var tile = ref MapMesh.HexItemAt(x, y);
                bool isOldOrNewChoice = area != 0 && (area == activeArea_ || area == oldArea);
                bool flips = flipsAll || isOldOrNewChoice;
                // The tiles flip at different times. Choose how long before the end of the whole animation this tile finishes its flip.
                float timeAfterFlip = flips ? Fate.Dice().NextSingle() * LongestTimeAfterFlip : NoFlip;
                var newColor = areaColors.GetValueOrDefault(area, colors.NoAreaColor);
                tile.FloatParam = timeAfterFlip;
                tile.ColorParam = newColor;
            }
    }

    static ColorSet ColorsFor(ViewMode mode, int difficulty)
    {
        if (difficulty > 0) return colorSets[FirstHardColors + difficulty - 1];
        // The list begins with the colours for ViewMode.NORMAL, whose value is 1.
        return colorSets[Math.Max((int)mode - 1, 0)];
    }

    Color ColorOf(world.area.DataInfo area, ColorSet colors)
    {
        if (area.AreaIndex == activeArea_) return colors.ChosenColor;
        if (!area.IsInSeason) return colors.NotTodayColor;
        bool isOpen = area.AreaIndex != areaClosedForOpenEffect_ && area.GetOpenedByDifficulty(difficulty_);
        return isOpen ? colors.OpenColor : colors.ClosedColor;
    }

    /// <summary>Highlights an area and places the leader there. If it is not in the main story, he stands in the latest open area of the story.</summary>
    /// <param name="area">Null for the latest open area of the story.</param>
    /// <param name="difficulty">0 for normal, 1 for hard, 2 for very hard.</param>
    public void SetViewModeByArea(ViewMode mode, world.area.DataInfo? area, int difficulty)
    {
        var latestArea = FindLatestArea();
        area ??= latestArea;
        SetViewMode(new(mode, area?.AreaIndex ?? 0, difficulty) { Animate = false, Flip = false });
        // The leader walks on the road, which only connects the areas of the main story.
        bool isOnRoad = area is { IsScenario: true };
        var leaderArea = isOnRoad ? area : latestArea;
        MoveCharacterTo(leaderArea?.AreaIndex ?? 0, anim: false);
        if (isOnRoad) MoveCameraTo(duration: 0, area!.AreaIndex, zoom: true);
    }

    /// <summary>Shows an area if no screen has chosen one yet. This happens when a link opens a list of dungeons without the map.</summary>
    public void ShowFirst(world.area.DataInfo? area, int difficulty)
    {
        if (Initialized) return;
        SetViewModeByArea(ViewMode.NORMAL, area, difficulty);
        Initialized = true;
    }

    /// <summary>Colours the map behind a list. If no area is chosen yet, chooses the latest open area of the story.</summary>
    public void SetPostEffect(ViewMode mode)
    {
        // Despite its name, this method sets no post effect, but the colours of the map. They also depend on the chosen area.
        bool isAreaChosen = activeArea_ != 0;
        if (!isAreaChosen)
        {
            // MoveCharacterTo also chooses the area to which it moves the character.
            MoveCharacterTo(FindLatestArea()?.AreaIndex ?? 0, anim: false);
        }
        // Change the colours immediately, without turning over the tiles ("Flip").
        SetViewMode(new(mode, activeArea_, Difficulty: 0) { Animate = false, Flip = false });
    }

    /// <summary>Returns the latest open area of the story; null if none is open.</summary>
    world.area.DataInfo? FindLatestArea()
    {
        // Despite its name, GetMaxStage returns the number of the latest open area in the story.
        int latestNumber = GetMaxStage();
        return Array.Find(Areas, area => area.FillNumber == latestNumber);
    }

    void ShowHaze(Color color)
    {
        const float Reach = 11, Height = -0.3f;
        // Extend the bounds of the haze far downwards. The haze then counts as farther away than the tiles, and is drawn first, under the tiles.
        const float BottomOfBounds = -8;
        // "Moya" is the haze, and Room contains its bounds.
        Moya.Room = new(new(-Reach, BottomOfBounds, -Reach), new(Reach, Height, Reach));
        Moya.Clear();
        Moya.Add([new(-Reach, Height, Reach), new(Reach, Height, Reach), new(Reach, Height, -Reach), new(-Reach, Height, -Reach)],
            [Vector2.Zero, Vector2.UnitX, Vector2.One, Vector2.UnitY], color);
    }

    /// <summary>Returns a lighter or darker shade, so that neighbouring areas with the same colour look different.</summary>
    static Color Shade(int number, Color color)
    {
        // There are five shades. Areas with successive numbers, which are often neighbours, never get the same one.
        int shade = number * 2 % 5;
        float brightness = 0.82f + 0.09f * shade;
        return (color * brightness).WithAlpha(color.A);
    }

    static ColorSet Set(params string[] colors) =>
        new(Color.Parse(colors[0]), Color.Parse(colors[1]), Color.Parse(colors[2]), Color.Parse(colors[3]), Color.Parse(colors[4]), Color.Parse(colors[5]), Color.Parse(colors[6]));

    /// <summary>Flips the tiles. Each tile begins at a different time, and shows its new colour from the middle of its flip.</summary>
    async Routine FlipTiles(ViewModeParam p)
    {
        double start = Clock.Now;
        for (float done = 0; done < 1; await Wait.NextFrame)
        {
            done = p.Animate ? Math.Min((float)(Clock.Now - start), 1) : 1;
            for (int y = 0; y < WorldHexMap.HEIGHT; y++)
                for (int x = 0; x < WorldHexMap.WIDTH; x++) FlipTile(ref MapMesh.HexItemAt(x, y), time: AnimationLength * done, rotates: p.Flip);
            MapMesh.SetDirty();
        }
    }

    /// <param name="time">The time since the start of the animation. The unit is the time that a single tile needs to flip.</param>
    /// <param name="rotates">Whether the tile really rotates. Otherwise only its colour changes.</param>
    static void FlipTile(ref WorldMapMesh.HexItem tile, float time, bool rotates)
    {
        // The tiles flip at different times. FloatParam tells how long before the end of the animation this tile has finished.
        float timeAfterFlip = tile.FloatParam;
        if (timeAfterFlip == NoFlip) return;
        float endOfFlip = AnimationLength - timeAfterFlip;
        // The unit of time is one flip, so timeLeft is 1 at the start of the flip and 0 at its end.
        float timeLeft = endOfFlip - time;
        bool hasBegun = timeLeft <= 1;
        bool isHalfOver = timeLeft < 0.5f;
        var newColor = tile.ColorParam;
        if (isHalfOver) tile.Color = newColor;
        // Turn the tile from 1 (face down) to 0 (face up). Before that, it jumps from 0 to 1. This is invisible, because both sides look the same.
        tile.Rotation = rotates && hasBegun ? Math.Max(timeLeft, 0) : 0;
    }
}
