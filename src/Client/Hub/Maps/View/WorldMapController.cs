using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.Script;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Hub;

/// <summary>The 3D world map behind all map screens, with tiles for the areas, the road of the story, and the party's leader.</summary>
public sealed partial class WorldMapController : HubStage<WorldMapController>, IUpdate
{
    /// <summary>The position and angles of the camera when it shows the whole map.</summary>
    static readonly (Vector3 Position, Vector3 Angles) overview = (new(-0.25f, 32, -16.6f), new(66, 0, 0));
    static readonly Vector3 cameraShiftToCenter = new(0, 0, 1.2f);
    static readonly Vector3 fromSignToCamera = new(0, 12, -6.2f);
    static readonly Vector3 fromSignToLeader = new(1.35f, 0, 0.1f);
    static readonly Vector3 sideStoryPlace = new(4.5f, 0, -6.6f);
    static readonly Vector3 sunlight = new(50, 20, 0);
    const float FieldOfView = 40, FarClip = 200;

    /// <summary>The offset from the sign of an area to the area's name, on the ground of the map.</summary>
    static readonly Vector3 toName = new(0, 0, -1.2f);
    /// <summary>The offset from the leader's feet to the place on the map where the player sees the leader's face.</summary>
    static readonly Vector3 toFace = new(0, 0, 0.95f);

    static State? savedState_;

    sealed record State(bool Initialized, world.area.Index ActiveArea, ViewMode ViewMode, world.area.Index CameraArea, bool CameraZoom, int Difficulty);

    bool isReady, cameraZoom_;
    world.area.Index cameraArea_;
    Vector3 cameraGoal_ = overview.Position;

    public override bool Ready => isReady;

    /// <summary>Whether a screen has already chosen the area and the colours that the map shows.</summary>
    [NotAuthored] public bool Initialized { get; set; }

    /// <summary>Whether the camera moves the map to the middle of the screen, because no buttons cover the lower part of the map.</summary>
    [NotAuthored] public bool IsCentered { get; set; }

    public WorldMapMesh MapMesh { get; set; } = null!;
    public WorldMapRoad Road { get; set; } = null!;
    public QuadSurface Moya { get; set; } = null!;

    /// <summary>The sign of the area for side stories.</summary>
    public SceneObject KanbanSubScenario { get; set; } = null!;
    public SceneObject Sun { get; set; } = null!;

    [NotAuthored] public WorldHexMap Map { get; private set; } = null!;
    [NotAuthored] public world.area.DataInfo[] Areas { get; private set; } = [];

    /// <summary>Returns the sign of an area; null if there is none. The parameter is the area's number in the story, from 1 on.</summary>
    public SceneObject? GetKanban(int fillNumber) => Object.Find($"KANBAN:{fillNumber}");

    /// <summary>Returns the number of the latest area of the story that the map has shown as open; 0 if there is none.</summary>
    public int GetMaxStage() => Areas.Where(area => area.AreaIndex != areaClosedForOpenEffect_ && area.IsInSeason && area.GetOpenedByDifficulty(0))
        .Select(area => (int)area.FillNumber).DefaultIfEmpty().Max();

    public void MoveCameraTo(float duration, world.area.Index areaIndex, bool zoom)
    {
        var goal = CameraPlaceFor(areaIndex, zoom);
        if (goal == cameraGoal_) return;
        cameraArea_ = areaIndex;
        cameraZoom_ = zoom;
        cameraGoal_ = goal;
        var camera = MainCamera.Instance.GetMainCameraTransform();
        if (duration > 0) camera.MoveWorldTo(goal, duration, Ease.InOutCubic);
        else camera.WorldPosition = goal;
    }

    Vector3 CameraPlaceFor(world.area.Index area, bool zoom)
    {
        if (zoom && SignOf(area) is { } sign) return sign.WorldPosition + fromSignToCamera;
        return IsCentered ? overview.Position + cameraShiftToCenter : overview.Position;
    }

    public override void SaveState() => savedState_ = new(Initialized, activeArea_, viewMode_, cameraArea_, cameraZoom_, difficulty_);

    public override void LoadState()
    {
        if (savedState_ is not { } saved) return;
        Initialized = saved.Initialized;
        SetViewMode(new(saved.ViewMode, saved.ActiveArea, saved.Difficulty) { Animate = false, Flip = false });
        MoveCharacterTo(saved.ActiveArea, anim: false);
        MoveCameraTo(0, saved.CameraArea, saved.CameraZoom);
    }

    public void Update() => Walk();

    protected override void OnStart()
    {
        Map = new();
        Areas = [.. GameData.Instance.GetWorldAreaDataInfoList((world.Index)WorldIndex.TOKYO)];
        PlaceSigns();
        Run(Begin());
    }

    protected override void OnDestroy()
    {
        SaveState();
        lunet.Frame.Destroy(CharacterModel);
        base.OnDestroy();
    }

    async Routine Begin()
    {
        MainCamera.Instance.SetMainCameraDefaultParameter();
        var camera = MainCamera.Instance.GetMainCameraTransform();
        camera.WorldPosition = overview.Position;
        camera.Angles = overview.Angles;
        MainCamera.Instance.Body.FieldOfView = FieldOfView;
        MainCamera.Instance.Body.Far = FarClip;
        await PlayStoryOfNewArea();
        await LoadLeader();
        isReady = true;
    }

    /// <summary>Plays the story scene for a new area, if there is one. Releases all screen locks meanwhile, because the player must tap in the scene.</summary>
    static async Routine PlayStoryOfNewArea()
    {
        if (ScenarioEventManager.Current is not { } stories) return;
        var locks = ScreenLocker.Instance.ForceUnlock();
        try { await stories.CheckAndExecDrama("open_area", 0); }
        finally { ScreenLocker.Current?.RestoreForceUnlock(locks); }
    }

    /// <summary>Places a sign in the middle of each area, and beside it a point where the leader can stand. The road connects these points.</summary>
    void PlaceSigns()
    {
        AddSigns();
        KanbanSubScenario.Position = sideStoryPlace;
        Sun.Angles = sunlight;
        // FillNumber is the number of an area in the story. GetKanban returns the sign ("kanban") of the area with this number.
        areaPoints_ = [.. Areas.OrderBy(area => area.FillNumber).Select(area => GetKanban(area.FillNumber)!.Part("PlayerPosition").WorldPosition)];
        // The areas that are not enabled are the last ones of the story, so the road ends before them.
        int enabledAreas = Areas.Count(area => area.IsEnable);
        Road.Lay(areaPoints_[..enabledAreas]);
    }

    void AddSigns()
    {
        // FillNumber is the number of an area in the story.
        var signPositions = Areas.ToDictionary(area => area.FillNumber, area => MiddleOfTiles(area.AreaIndex));
        var visibleSigns = Areas.Where(area => area.IsEnable).Select(area => signPositions[area.FillNumber]).ToList();
        foreach (var (numberInStory, position) in signPositions)
        {
            // "Kanban" means "sign". GetKanban finds the sign by this name.
            var sign = new SceneObject($"KANBAN:{numberInStory}", Object) { Position = position };
            // The leader stands beside the sign, on the side where he does not cover the name of another area.
            _ = new SceneObject("PlayerPosition", sign) { Position = OffsetFromSignToLeader(position, visibleSigns) };
        }
    }

    /// <summary>Returns the middle of all tiles that belong to an area.</summary>
    Vector3 MiddleOfTiles(world.area.Index area)
    {
        var sum = Vector3.Zero;
        int tiles = 0;
        for (int y = 0; y < WorldHexMap.HEIGHT; y++)
            for (int x = 0; x < WorldHexMap.WIDTH; x++)
            {
                if (Map.GetCell(x, y) != area) continue;
                sum += MapMesh.PointToLocal(new(x, y));
                tiles++;
            }
        return sum / Math.Max(1, tiles);
    }

    /// <summary>Returns the offset from a sign to the leader. He stands towards the middle of the map, unless he covers another area's name there.</summary>
    static Vector3 OffsetFromSignToLeader(Vector3 sign, IEnumerable<Vector3> signs)
    {
        const float NameRoom = 1.6f;
        var inwards = fromSignToLeader with { X = sign.X > 0 ? -fromSignToLeader.X : fromSignToLeader.X };
        bool coversName = signs.Any(other => Vector3.Distance(sign + inwards + toFace, other + toName) < NameRoom);
        return coversName ? inwards with { X = -inwards.X } : inwards;
    }

    public SceneObject? SignOf(world.area.Index index) => Array.Find(Areas, area => area.AreaIndex == index) is { } area ? GetKanban(area.FillNumber) : null;
}
