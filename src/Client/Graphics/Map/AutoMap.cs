using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>The map of the floor, which grows as the party walks, with icons for everybody and everything that it knows of.</summary>
public sealed class AutoMap : SingletonComponent<AutoMap>, IUpdate
{
    const int Leader = 2, Pixels = 128, Cells = 64, Middle = 32, UnitsPerCell = 10;

    /// <summary>A finger that misses a narrow way by so much still means it.</summary>
    const float FingerRoom = 20;

    /// <summary>Seconds without a step until the party no longer seems to be on its way.</summary>
    const float Patience = 3;

    /// <summary>The colours of the cells.</summary>
    public static readonly uint[] s_aPixelTable =
    [
        0, Shade(76, 176, 130, 192), Shade(0, 255, 128, 255), 0, Shade(204, 204, 204, 192), Shade(91, 127, 82, 192), Shade(139, 164, 133, 192),
        Shade(229, 168, 188, 192), Shade(143, 0, 30, 192), Shade(220, 80, 80, 192), Shade(255, 255, 0, 255), Shade(255, 0, 0, 255),
        .. Enumerable.Repeat(Shade(255, 255, 255, 255), 7),
    ];

    static readonly string[] beingIcons =
        ["Monster2", "Monster2", "Leader2", "Member2", "Shopkeeper", "Big_Monster2", "Monster2", "Big_Monster2", "Victim"];
    static readonly string[] thingIcons = ["Item2", "Harmful_Trap2", "Stairs2", "Portal2", "Gimmick2"];

    readonly uint[] pixelBuffer = new uint[Pixels * Pixels];
    readonly Texture mapTexture = Texture.Paintable("automap", Pixels, Pixels);
    IconSet monsters = null!, items = null!;
    Image? objPlayerIcon;
    SceneObject picture = null!;
    (int X, int Y) leader, goal;
    double goalEnds;

    /// <summary>The picture with its icons.</summary>
    public SceneObject objectCtrl_ { get; set; } = null!;
    public SceneObject mapIconPrefab_ { get; set; } = null!;
    /// <summary>Stands for the leader in place of a plain icon, and is never quite still.</summary>
    public SceneObject LeaderAnimeIcon_ { get; set; } = null!;
    /// <summary>Stands where the party goes.</summary>
    public SceneObject Flag { get; set; } = null!;
    /// <summary>Lies behind the whole map.</summary>
    public SceneObject fullmapFilter_ { get; set; } = null!;

    AutoMapScaler Scaler => Object.Get<AutoMapScaler>()!;

    /// <summary>Takes the map that the run's screen has, if there is one.</summary>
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
        Apply();
    }

    /// <summary>Rows are counted from below, and those of the floor from above.</summary>
    public void SetPixel(int x, int y, uint color)
    {
        int at = Pixels * (Cells + Middle - y) + x + Middle;
        if ((uint)at < (uint)pixelBuffer.Length) pixelBuffer[Pixels * (Pixels - 1 - at / Pixels) + at % Pixels] = color;
    }

    /// <summary>Which known cell a finger on the canvas means; none where the map shows nothing.</summary>
    public (int X, int Y)? CellAt(Vector2 canvas)
    {
        var local = picture.FromWorld(new(canvas, 0));
        var at = new Vector2(local.X / UnitsPerCell + Middle - 0.5f, Middle + 0.5f - local.Y / UnitsPerCell);
        float most = FingerRoom / UnitsPerCell / MathF.Abs(picture.WorldScale.X);
        // Whoever points there once more means the same.
        if (Flag.Active && Vector2.Distance(at, new(goal.X, goal.Y)) <= most) return goal;
        (int X, int Y)? nearest = null;
        for (int y = (int)MathF.Ceiling(at.Y - most); y <= at.Y + most; y++)
            for (int x = (int)MathF.Ceiling(at.X - most); x <= at.X + most; x++)
                if ((IsDrawn(x, y) || HasMark(PlaceOf(x, y))) && Vector2.Distance(at, new(x, y)) is var distance && distance <= most) (nearest, most) = ((x, y), distance);
        return nearest;
    }

    bool IsDrawn(int x, int y) => x is >= 0 and < Cells && y is >= 0 and < Cells && pixelBuffer[Pixels * (Middle - 1 + y) + x + Middle] != 0;

    /// <summary>Somebody or something can be known on floor that is not.</summary>
    bool HasMark(Vector2 place) => monsters.Has(place) || items.Has(place);

    /// <summary>The party is on its way to a cell, which has a flag until it is there or stays somewhere else.</summary>
    public void ShowGoal((int X, int Y) cell)
    {
        (goal, goalEnds) = (cell, Clock.Now + Patience);
        Flag.Position = new(PlaceOf(cell.X, cell.Y), 0);
        Flag.MoveToFront();
        Flag.Active = true;
    }

    public void Apply() => mapTexture.Paint(pixelBuffer);

    public void SetRequestMoster(int x, int y, int type)
    {
        if (type == Leader) FollowLeader(x, y);
        monsters.Request(PlaceOf(x, y), type);
    }

    void FollowLeader(int x, int y)
    {
        Scaler.SetCenter(x, y, false);
        if ((x, y) == leader) return;
        (leader, goalEnds) = ((x, y), Clock.Now + Patience);
    }

    public void SetRequestItem(int x, int y, int type) => items.Request(PlaceOf(x, y), type);
    public void ClearRequestMonster() => monsters.Clear();
    public void ClearRequestItem() => items.Clear();

    public void SetIconAlpha(float alpha) => EachIcon(icon => icon.Color = new(1, 1, 1, alpha));
    public void SetIconScale(float scale) => EachIcon(icon => icon.Object.Scale = new(scale, scale, 1));

    public void Update()
    {
        bool isShown = objectCtrl_.ActiveInTree;
        Flag.Active &= leader != goal && Clock.Now < goalEnds;
        // It is as large on every map.
        if (Flag.Active) Flag.Scale = new(new Vector2(1 / picture.WorldScale.X), 1);
        items.Update(isShown);
        if (!monsters.Update(isShown)) return;
        objPlayerIcon = monsters.Find(Leader);
        ShowLeader();
        UpdatePlayerDirection();
    }

    void ShowLeader()
    {
        LeaderAnimeIcon_.Active = objPlayerIcon != null;
        if (objPlayerIcon == null) return;
        objPlayerIcon.Object.MoveToFront();
        objPlayerIcon.Enabled = false;
        LeaderAnimeIcon_.SetParent(objPlayerIcon.Object, keepWorld: false);
    }

    /// <summary>The leader's arrow points where the leader looks.</summary>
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
        // Whoever is seen behind the small map is meant before it.
        picture.GetOrAdd<AlphaGroup>().Spares = at => Scaler.IsFullMapMode || CellAt(at) == null || MainCamera.Instance.SeenAt(at).Any();
        Flag.SetParent(picture, keepWorld: false);
        items = new(picture, mapIconPrefab_, thingIcons, 256);
        monsters = new(picture, mapIconPrefab_, beingIcons, 32);
        Clear();
        SetVisible(false);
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
        foreach (var icon in monsters.Icons.Concat(items.Icons)) change(icon);
    }

    static Vector2 PlaceOf(int x, int y) => new((x - Middle + 0.5f) * UnitsPerCell, (Middle - y + 0.5f) * UnitsPerCell);
    static uint Shade(byte r, byte g, byte b, byte a) => new Color(r / 255f, g / 255f, b / 255f, a / 255f).Packed;

    /// <summary>Icons of one sort. The requests of a frame are shown in the next, and stay until others come.</summary>
    sealed class IconSet
    {
        const int Cleared = -1;

        readonly Sprite[] sprites;
        readonly (Vector2 Place, int Type)[] requests;
        int count;

        public IconSet(SceneObject map, SceneObject prefab, string[] names, int most)
        {
            sprites = Array.ConvertAll(names, name => Bundles.Find<Sprite>("ui/Ui_MapIcon_" + name) ?? Sprite.Missing);
            requests = new (Vector2, int)[most];
            Icons = [.. requests.Select(_ => prefab.Copy(map).Get<Image>()!)];
        }

        public Image[] Icons { get; }

        public void Clear() => count = Cleared;

        public void Request(Vector2 place, int type)
        {
            if (count == Cleared) count = 0;
            if (count < requests.Length) requests[count++] = (place, (uint)type < (uint)sprites.Length ? type : 0);
        }

        public bool Has(Vector2 place) => Array.Exists(Icons, icon => icon.Object.Active && icon.Object.Position == new Vector3(place, 0));
        public Image? Find(int type) => Array.Find(Icons, icon => icon.Object.Active && icon.Sprite == sprites[type]);

        /// <summary>Answers whether there are others than before. While nobody sees the map, they wait: each is told only once.</summary>
        public bool Update(bool isMapShown)
        {
            if (!isMapShown || count == 0) return false;
            int shown = Math.Max(count, 0);
            for (int i = 0; i < Icons.Length; i++)
            {
                var icon = Icons[i];
                icon.Object.Active = i < shown;
                if (i >= shown) continue;
                (icon.Object.Position, icon.Object.Angles, icon.Sprite) = (new(requests[i].Place, 0), Vector3.Zero, sprites[requests[i].Type]);
                icon.Enabled = true;
                icon.SetNativeSize();
            }
            count = 0;
            return true;
        }
    }
}
