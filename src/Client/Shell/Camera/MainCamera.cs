using System.Numerics;
using Quorlane.Client.Assets;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Shell;

public sealed partial class MainCamera : IGraphicsUpdater, IUpdate
{
    /// <summary>The situation of the party. The camera has other settings for each of them.</summary>
    public enum CameraMode { CAMERA_MODE_NORMAL, CAMERA_MODE_BOSS, CAMERA_MODE_BG_BOSS, MAX }

    /// <summary>
    /// The size of effects that are attached to the camera, while the camera is far away. The second number, for screens with a ratio of 4:3, is not
    /// used.
    /// </summary>
    public const float EffectCameraScale = 1.777778f, Effect4_3CameraScale = 1.333334f;

    readonly MoveFloat mfMainCameraZoomRate_ = new(1);
    Camera mainCamera_ = null!;
    SceneObject mainTransform = null!;
    CameraAnimationController cameraAnimationCtrl_ = null!;
    ResourceCache.Resource? shaderResource_;
    bool bStarted_;

    /// <summary>The object towards which effects turn, so that the player sees them from the front; null for the camera itself.</summary>
    public SceneObject? billboardTarget { get; set; }

    /// <summary>Draws transparent models over the picture; null for none.</summary>
    public GhostBlendCamera? ghostBlendCamera { get; set; }

    public static bool IsValidCamera => IsValid && Instance.mainCamera_.IsAlive();

    public Camera GetMainCamera() => mainCamera_;
    public Camera Body => mainCamera_;
    public SceneObject GetMainCameraTransform() => mainTransform;
    public CameraAnimationController CameraAnimationCtrl => cameraAnimationCtrl_;
    public QelMotionBlur? GetMotionBlur() => Get<QelMotionBlur>();

    public bool IsZoom => mfMainCameraZoomRate_.IsMove;

    /// <summary>Moves the camera to a part of its normal distance: 1 for the normal distance, less for nearer, more for farther away.</summary>
    public void SetZoomRate(float fRate, float fSec) => mfMainCameraZoomRate_.Interpolation(fRate, fSec, MoveFloat.EaseType.OUT);

    /// <summary>
    /// Returns where a point of the world is on the screen: in pixels from the lower left corner, and as Z in metres in front of the camera.
    /// </summary>
    public Vector3 GetMainCameraWorldToScreen(Vector3 position) => mainCamera_.WorldToScreen(position);

    /// <summary>Returns where a point of the world appears on the canvas.</summary>
    public Vector2 OnCanvas(Vector3 place) => mainCamera_.OnCanvas(place);

    /// <summary>Attaches an object to the camera, so that it always stays in the picture.</summary>
    public void AttachObject(SceneObject node) => node.SetParent(Object, keepWorld: false);

    public Color GetBackgroundColor() => mainCamera_.Background ?? Color.Clear;
    public void SetBackgroundColor(Color color) => mainCamera_.Background = color;
    public void SetDefaultBackgroundColor() => SetBackgroundColor(new(0.5f, 0.5f, 0.5f));

    /// <summary>Returns a material that all parts of the game share; null if there is none with this name.</summary>
    public Material? GetCommonMaterial(string name) => GetCommon<Material>(name);
    public Shader? GetCommonShader(string name) => GetCommon<Shader>(name);

    /// <summary>Finds the three objects of the camera, which come with the scene: the root, the object that shakes, and this one.</summary>
    protected override void OnCreate()
    {
        mainTransform = Object.Parent!.Parent!;
        mainCamera_ = Object.GetOrAdd<Camera>();
        cameraAnimationCtrl_ = new SceneObject("CameraAnimation", mainTransform.Parent).Add<CameraAnimationController>();
        cameraAnimationCtrl_.Attach(Object, mainTransform);
        mainCamera_.BeforeCull += SendFrustum;
        mainCamera_.BeforeBlur += DrawGhosts;
        mainCamera_.AfterRender += DrawOverlays;
    }

    protected override void OnStart()
    {
        LoadPresets();
        shaderResource_ = ResourceCache.GetBundle("shader");
        shaderResource_.IncRef();
        SetLens(DefaultCameraParameter);
        GraphicsSystem.Current?.RegistFrameBuffer3dUpdater(this);
        bStarted_ = true;
    }

    protected override void OnDestroy()
    {
        AllDestroyScreenShotTexture();
        shaderResource_?.DecRef();
        GraphicsSystem.Current?.UnregistFrameBuffer3dUpdater(this);
    }

    public void Update()
    {
        mfMainCameraZoomRate_.Tick();
        SetResolution();
        if (IsShake) shake.Update();
        SpotView.Current?.UpdateFromGameSystem(mainCamera_, vMainCameraEye_, vMainCameraAt_);
    }

    /// <summary>Sets the resolution of the 3D picture. A screenshot is taken in the full resolution, because it stays on the screen.</summary>
    void SetResolution()
    {
        float height = GraphicsSystem.Instance.CurrentFrameBuffer3dResolutionSize.Y;
        // A smaller window can use more of its pixels, but not all. In a window of the usual size, all pixels would need a sixth more time on computers
        // without a graphics card.
        float resolution = height / GraphicsSystem.BaseScreenH * Math.Max(1, height / Screen.Pixels.Y);
        mainCamera_.Resolution = IsRequestScreenShot ? 1 : Math.Min(1, resolution);
    }

    void IGraphicsUpdater.UpdateFrameBuffer() { }
    void IGraphicsUpdater.UpdateGraphics() { }

    T? GetCommon<T>(string name) where T : class =>
        (shaderResource_ ?? throw new InvalidOperationException("shader asset bundle not load yet.")).FindObject<T>(name);
}
