using System.Numerics;
using Quorlane.Client.Dungeon;

namespace Quorlane.Client.Graphics;

/// <summary>What a tap on the map means: a cell, or the foe whose icon is on that cell.</summary>
public readonly record struct MapTarget(int X, int Y, bool IsFoe = false);

/// <summary>The map of the floor. It grows as the party walks, and has icons for all beings and things that the party knows of.</summary>
public sealed class AutoMap : SingletonComponent<AutoMap>, IUpdate
{
    const int LeaderType = (int)MapBeing.Leader, TrapType = (int)MapThing.Trap, Cells = 64, Middle = 32, UnitsPerCell = 10;

    /// <summary>The width and height of the map's image, and the number of empty pixels to the left of the floor and above it.</summary>
    const int ImageSize = 128, LeftMargin = 32, TopMargin = 31;

    /// <summary>How far from a cell or the flag a tap may be to select it, in units of the canvas.</summary>
    const float MaxDistanceToCell = 28;

    /// <summary>How far from an icon a tap may be, in units of the canvas. Small, so that the cells between icons can be tapped.</summary>
    const float MaxDistanceToIcon = 15;

    /// <summary>For how many seconds a tap on a cell still counts for a foe that has just left it, because players need time to react.</summary>
    const float ReactionTime = 0.4f;

    /// <summary>How many cells a foe can move in a turn. If no foe was within this distance before, the foe is new.</summary>
    const int MaxFoeSteps = 2;
    /// <summary>How strongly the icon of a new foe swings in size. With 2.5, the icon grows to about three times its normal size.</summary>
    const float NewFoeGrowth = 2.5f;
    /// <summary>How many seconds it takes until the icon of a new foe has its normal size again.</summary>
    const float NewFoeTime = 1.2f;

    /// <summary>How many seconds the flag on the party's destination stays while the party does not move.</summary>
    const float FlagTime = 3;

    /// <summary>The colours of the cells, indexed by the cell type that the game core sends.</summary>
    public static readonly uint[] s_aPixelTable =
    [
        0, Shade(76, 176, 130, 192), Shade(0, 255, 128, 255), 0, Shade(204, 204, 204, 192), Shade(91, 127, 82, 192), Shade(139, 164, 133, 192),
        Shade(229, 168, 188, 192), Shade(143, 0, 30, 192), Shade(220, 80, 80, 192), Shade(255, 255, 0, 255), Shade(255, 0, 0, 255),
        .. Enumerable.Repeat(Shade(255, 255, 255, 255), 7),
    ];

    static readonly string[] beingPictures =
        ["Monster2", "Monster2", "Leader2", "Member2", "Shopkeeper", "Big_Monster2", "Monster2", "Big_Monster2", "Victim"];
    static readonly string[] thingPictures = ["Item2", "Harmful_Trap2", "Stairs2", "Portal2", "Gimmick2"];

    readonly uint[] pixelBuffer = new uint[ImageSize * ImageSize];
    readonly Texture mapTexture = Texture.CreateWritable("automap", ImageSize, ImageSize);
    IconSet beingIcons = null!, thingIcons = null!;
    Image? objPlayerIcon;
    SceneObject picture = null!;
    (int X, int Y) leaderCell, goal;
    double flagEnds;
    /// <summary>For each cell where a foe has been seen, the last time at which a foe was there.</summary>
    readonly Dictionary<(int X, int Y), double> foesSeenAt = [];

    /// <summary>The object that contains the image of the map and all icons.</summary>
    public SceneObject objectCtrl_ { get; set; } = null!;
    public SceneObject mapIconPrefab_ { get; set; } = null!;
    /// <summary>The animated icon that is shown instead of the leader's plain one.</summary>
    public SceneObject LeaderAnimeIcon_ { get; set; } = null!;
    /// <summary>The flag on the cell that the party walks to.</summary>
    public SceneObject Flag { get; set; } = null!;
    /// <summary>The dark area behind the large map.</summary>
    public SceneObject fullmapFilter_ { get; set; } = null!;

    AutoMapScaler Scaler => Object.Get<AutoMapScaler>()!;

    /// <summary>Finds the map in the loaded scenes, and prepares it for use. Does nothing if there is no map, or if a map is already in use.</summary>
    public static void Startup()
    {
        if (!CheckAlreadyExistInstance()) return;
        CreateInstance(false);
        Instance.Initialize();
    }

    public void SetVisible(bool bVisible)
    {
        objectCtrl_.Active = bVisible;
        Scaler.Refresh();
    }

    public void Clear()
    {
        Array.Clear(pixelBuffer);
        foesSeenAt.Clear();
        HideGoalFlag();
        Scaler.EndDragging();
        Apply();
    }

    /// <summary>Sets the colour of a cell. Rows of the floor are counted from the top.</summary>
    public void SetPixel(int x, int y, uint color)
    {
        // Each cell is one pixel. The image is larger than the floor, so it has a margin on each side.
        int column = LeftMargin + x;
        int row = TopMargin + y;
        bool isInImage = column is >= 0 and < ImageSize && row is >= 0 and < ImageSize;
        if (isInImage) pixelBuffer[row * ImageSize + column] = color;
    }

    /// <summary>Returns what a tap on the canvas means; null if the map is empty there.</summary>
    public MapTarget? FindTarget(Vector2 canvas)
    {
        // A tap close to the flag counts as a tap on the flag's cell.
        MapTarget[] flag = Flag.Active ? [new(goal.X, goal.Y)] : [];
        // Look for icons before cells, because icons are smaller than a finger.
        return FindNearest(IconTargets, canvas, MaxDistanceToIcon)
            ?? FindNearest(flag, canvas, MaxDistanceToCell)
            ?? FindNearest(CellsAround(canvas), canvas, MaxDistanceToCell)
            // Look for traps last, so that all other targets near the finger are preferred.
            ?? FindNearest(Traps, canvas, MaxDistanceToCell);
    }

    /// <summary>Returns the target that is nearest to a point of the canvas; null if none is close enough.</summary>
    /// <param name="maxDistance">How far away the target may be, in units of the canvas.</param>
    MapTarget? FindNearest(IEnumerable<MapTarget> targets, Vector2 canvas, float maxDistance)
    {
        var point = CellAt(canvas);
        return targets.Where(aim => DistanceTo(aim) <= maxDistance / CellWidth).Cast<MapTarget?>().MinBy(aim => DistanceTo(aim!.Value));

        float DistanceTo(MapTarget aim) => Vector2.Distance(point, new(aim.X, aim.Y));
    }

    /// <summary>Returns the position on the map in cell coordinates. Whole numbers are the centres of cells.</summary>
    Vector2 CellAt(Vector2 canvas)
    {
        var local = picture.FromWorld(new(canvas, 0));
        return new(local.X / UnitsPerCell + Middle - 0.5f, Middle + 0.5f - local.Y / UnitsPerCell);
    }

    /// <summary>The width of a cell, in units of the canvas.</summary>
    float CellWidth => UnitsPerCell * MathF.Abs(picture.WorldScale.X);

    /// <summary>All foes, things and people that the party can be sent to.</summary>
    IEnumerable<MapTarget> IconTargets
    {
        get
        {
            foreach (var (cell, seenAt) in foesSeenAt)
                if (Clock.Now <= seenAt + ReactionTime) yield return new(cell.X, cell.Y, IsFoe: true);
            foreach (var (x, y, type) in thingIcons.Shown)
                if (type != TrapType && (x, y) != leaderCell) yield return new(x, y);
            foreach (var (x, y, type) in beingIcons.Shown)
                if (IsBystander(type)) yield return new(x, y);
        }
    }

    /// <summary>All known traps. A tap only selects a trap if there is no other target close to it.</summary>
    IEnumerable<MapTarget> Traps => from thing in thingIcons.Shown where thing.Type == TrapType select new MapTarget(thing.X, thing.Y);

    /// <summary>Returns the known cells of the floor that are close to a point of the canvas, except for those with traps.</summary>
    IEnumerable<MapTarget> CellsAround(Vector2 canvas)
    {
        var point = CellAt(canvas);
        float maxCells = MaxDistanceToCell / CellWidth;
        for (int y = (int)MathF.Ceiling(point.Y - maxCells); y <= point.Y + maxCells; y++)
            for (int x = (int)MathF.Ceiling(point.X - maxCells); x <= point.X + maxCells; x++)
                if (IsDrawn(x, y) && !thingIcons.Shown.Contains((x, y, TrapType))) yield return new(x, y);
    }

    static bool IsFoe(int type) => (MapBeing)type is not (MapBeing.Leader or MapBeing.Member) && !IsBystander(type);
    static bool IsBystander(int type) => (MapBeing)type is MapBeing.Shopkeeper or MapBeing.Victim;

    bool IsDrawn(int x, int y) => x is >= 0 and < Cells && y is >= 0 and < Cells && pixelBuffer[(TopMargin + y) * ImageSize + LeftMargin + x] != 0;

    /// <summary>Puts a flag on the cell that the party walks to. It disappears when the party arrives, or stops for a while.</summary>
    public void ShowFlag(int x, int y)
    {
        goal = (x, y);
        flagEnds = Clock.Now + FlagTime;
        Flag.Position = new(PlaceOf(x, y), 0);
        Flag.MoveToFront();
        Flag.Active = true;
    }

    /// <summary>Removes the flag. Called when the party gets another order.</summary>
    public void HideGoalFlag() => Flag.Active = false;

    public void Apply() => mapTexture.SetPixels(pixelBuffer);

    public void SetRequestMoster(int x, int y, int type)
    {
        if (type == LeaderType) FollowLeader(x, y);
        beingIcons.Request(x, y, type);
    }

    void FollowLeader(int x, int y)
    {
        Scaler.SetCenter(x, y, false);
        if ((x, y) == leaderCell) return;
        leaderCell = (x, y);
        flagEnds = Clock.Now + FlagTime;
    }

    public void SetRequestItem(int x, int y, int type) => thingIcons.Request(x, y, type);
    public void ClearRequestMonster() => beingIcons.Clear();
    public void ClearRequestItem() => thingIcons.Clear();

    public void SetIconAlpha(float alpha) => EachIcon(icon => icon.Color = new(1, 1, 1, alpha));
    public void SetIconScale(float scale) => EachIcon(icon => icon.Object.Scale = new(scale, scale, 1));

    public void Update()
    {
        bool isShown = objectCtrl_.ActiveInTree;
        // Remove the flag when the party has arrived, or has not moved for some seconds.
        Flag.Active &= leaderCell != goal && Clock.Now < flagEnds;
        // Keep the size of the flag on the screen, even if the scale of the map changes.
        if (Flag.Active) Flag.Scale = new(new Vector2(1 / picture.WorldScale.X), 1);
        thingIcons.Update(isShown);
        var iconsBefore = beingIcons.Shown;
        bool haveIconsChanged = beingIcons.Update(isShown);
        if (haveIconsChanged) EnlargeIconsOfNewFoes(iconsBefore);
        RememberWhereFoesAre();
        if (!haveIconsChanged) return;
        objPlayerIcon = beingIcons.Find(LeaderType);
        ShowLeader();
        UpdatePlayerDirection();
    }

    /// <summary>Enlarges the icons of new foes for a moment, so that the player sees why the party stops.</summary>
    /// <param name="iconsBefore">The icons that the map had until now.</param>
    void EnlargeIconsOfNewFoes((int X, int Y, int Type)[] iconsBefore)
    {
        for (int i = 0; i < beingIcons.Shown.Length; i++)
        {
            var (x, y, type) = beingIcons.Shown[i];
            bool isNewFoe = IsFoe(type) && !IsFoeNear(iconsBefore, x, y);
            if (isNewFoe) beingIcons.Icons[i].Object.PunchScale(NewFoeGrowth, NewFoeTime);
        }
    }

    void RememberWhereFoesAre()
    {
        foreach (var (x, y, type) in beingIcons.Shown)
            if (IsFoe(type)) foesSeenAt[(x, y)] = Clock.Now;
    }

    /// <summary>Returns whether one of these icons is a foe that can have walked to the cell in one turn.</summary>
    static bool IsFoeNear((int X, int Y, int Type)[] icons, int x, int y)
    {
        foreach (var icon in icons)
            if (IsFoe(icon.Type) && Math.Max(Math.Abs(icon.X - x), Math.Abs(icon.Y - y)) <= MaxFoeSteps) return true;
        return false;
    }

    void ShowLeader()
    {
        LeaderAnimeIcon_.Active = objPlayerIcon != null;
        if (objPlayerIcon == null) return;
        objPlayerIcon.Object.MoveToFront();
        objPlayerIcon.Enabled = false;
        LeaderAnimeIcon_.SetParent(objPlayerIcon.Object, keepWorld: false);
    }

    /// <summary>Turns the leader's icon in the direction in which the leader faces.</summary>
    public void UpdatePlayerDirection()
    {
        if (objPlayerIcon == null || GameData.Instance.dungeon == null) return;
        var view = GameData.Instance.viewData_;
        objPlayerIcon.Object.Angles = new(0, 0, 45 * view.direction[view.currentFaceIndex]);
    }

    void Initialize()
    {
        picture = objectCtrl_.Part("AutoMapImage");
        picture.Get<Image>()!.Sprite = new(mapTexture);
        // Some touches on the map are meant for the 3D world behind it.
        picture.GetOrAdd<AlphaGroup>().LetsThrough = IsTouchForWorld;
        Flag.SetParent(picture, keepWorld: false);
        thingIcons = new(picture, mapIconPrefab_, thingPictures, maxCount: 256);
        beingIcons = new(picture, mapIconPrefab_, beingPictures, maxCount: 32);
        Clear();
        SetVisible(false);
    }

    /// <summary>Returns whether a touch on the small map is meant for a foe, a thing or an exit in the 3D world behind it.</summary>
    bool IsTouchForWorld(Vector2 canvas)
    {
        // While the large map is open, the returned value is not important: the dark area behind the map catches all touches.
        if (Scaler.IsFullMapMode) return true;
        return SeeThrough.TouchTargetsAt(canvas).Any() && FindNearest(IconTargets.Concat(Traps), canvas, MaxDistanceToIcon) == null;
    }

    protected override void OnEnable() => ShowFilter(true);
    protected override void OnDisable() => ShowFilter(false);
    protected override void OnDestroy() => mapTexture.Dispose();

    void ShowFilter(bool isShown)
    {
        if (Scaler.IsFullMapMode) fullmapFilter_.Active = isShown;
    }

    void EachIcon(Action<Image> change)
    {
        foreach (var icon in beingIcons.Icons.Concat(thingIcons.Icons)) change(icon);
    }

    static Vector2 PlaceOf(int x, int y) => new((x - Middle + 0.5f) * UnitsPerCell, (Middle - y + 0.5f) * UnitsPerCell);
    static uint Shade(byte r, byte g, byte b, byte a) => new Color(r / 255f, g / 255f, b / 255f, a / 255f).Packed;

    /// <summary>The icons for all beings, or for all things. Requested icons appear in the next frame.</summary>
    sealed class IconSet
    {
        /// <summary>A special value of requestCount. It means that the next update must hide all icons.</summary>
        const int Cleared = -1;

        readonly Sprite[] sprites;
        readonly (int X, int Y, int Type)[] requests;
        /// <summary>How many icons were requested since the last update; 0 for none, and <see cref="Cleared"/> if all icons must disappear.</summary>
        int requestCount;

        public IconSet(SceneObject map, SceneObject prefab, string[] names, int maxCount)
        {
            sprites = Array.ConvertAll(names, name => Bundles.Find<Sprite>("ui/Ui_MapIcon_" + name) ?? Sprite.Missing);
            requests = new (int, int, int)[maxCount];
            Icons = [.. requests.Select(_ => prefab.Copy(map).Get<Image>()!)];
        }

        public Image[] Icons { get; }
        public (int X, int Y, int Type)[] Shown { get; private set; } = [];

        public void Clear() => requestCount = Cleared;

        public void Request(int x, int y, int type)
        {
            if (requestCount == Cleared) requestCount = 0;
            if (requestCount == requests.Length) return;
            int knownType = (uint)type < (uint)sprites.Length ? type : 0;
            requests[requestCount] = (x, y, knownType);
            requestCount++;
        }

        public Image? Find(int type) => Array.Find(Icons, icon => icon.Object.Active && icon.Sprite == sprites[type]);

        /// <summary>Shows the requested icons. Returns false if there are no new requests, or if the map is hidden.</summary>
        public bool Update(bool isMapShown)
        {
            // Keep the requests while the map is hidden, because the game core sends each of them only once.
            if (!isMapShown || requestCount == 0) return false;
            // requestCount is negative if all icons must disappear.
            int shownCount = Math.Max(requestCount, 0);
            Shown = requests[..shownCount];
            for (int i = 0; i < Icons.Length; i++)
            {
                bool isUsed = i < shownCount;
                Icons[i].Object.Active = isUsed;
                if (isUsed) Show(Icons[i], requests[i]);
            }
            requestCount = 0;
            return true;
        }

        void Show(Image icon, (int X, int Y, int Type) request)
        {
            icon.Object.Position = new(PlaceOf(request.X, request.Y), 0);
            icon.Object.Angles = Vector3.Zero;
            icon.Sprite = sprites[request.Type];
            icon.Enabled = true;
            icon.SetNativeSize();
        }
    }
}
