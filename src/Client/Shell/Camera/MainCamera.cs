using System.Numerics;
using Quorlane.Client.Assets;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Shell;

public sealed partial class MainCamera : IGraphicsUpdater, IUpdate
{
    /// <summary>What surrounds the party: it decides which presets the camera follows.</summary>
    public enum CameraMode { CAMERA_MODE_NORMAL, CAMERA_MODE_BOSS, CAMERA_MODE_BG_BOSS, MAX }

    /// <summary>Effects that hang on the camera are so much larger while it is far, and again on broad screens.</summary>
    public const float EffectCameraScale = 1.777778f, Effect4_3CameraScale = 1.333334f;

    readonly MoveFloat mfMainCameraZoomRate_ = new(1);
    Camera mainCamera_ = null!;
    SceneObject mainTransform = null!;
    CameraAnimationController cameraAnimationCtrl_ = null!;
    ResourceCache.Resource? shaderResource_;
    bool bStarted_;

    /// <summary>What effects turn to that always face the player.</summary>
    public SceneObject? billboardTarget { get; set; }

    /// <summary>Lays models that are half ghosts over the picture.</summary>
    public GhostBlendCamera? ghostBlendCamera { get; set; }

    public static bool IsValidCamera => IsValid && Instance.mainCamera_.IsAlive();

    public Camera GetMainCamera() => mainCamera_;
    public Camera Body => mainCamera_;
    public SceneObject GetMainCameraTransform() => mainTransform;
    public CameraAnimationController CameraAnimationCtrl => cameraAnimationCtrl_;
    public QelMotionBlur? GetMotionBlur() => Get<QelMotionBlur>();

    public bool IsZoom => mfMainCameraZoomRate_.IsMove;

    /// <summary>Brings the camera to a part of its distance, or moves it away.</summary>
    public void SetZoomRate(float fRate, float fSec) => mfMainCameraZoomRate_.Interpolation(fRate, fSec, MoveFloat.EaseType.OUT);

    /// <summary>Pixels from the lower left corner, and metres in front of the camera.</summary>
    public Vector3 GetMainCameraWorldToScreen(Vector3 position) => mainCamera_.WorldToScreen(position);

    /// <summary>Where the canvas shows a place of the world.</summary>
    public Vector2 OnCanvas(Vector3 place) => mainCamera_.OnCanvas(place);

    /// <summary>Hangs something in front of the camera.</summary>
    public void AttachObject(SceneObject node) => node.SetParent(Object, keepWorld: false);

    public Color GetBackgroundColor() => mainCamera_.Background ?? Color.Clear;
    public void SetBackgroundColor(Color color) => mainCamera_.Background = color;
    public void SetDefaultBackgroundColor() => SetBackgroundColor(new(0.5f, 0.5f, 0.5f));

    /// <summary>A material that everybody shares; none when there is none of that name.</summary>
    public Material? GetCommonMaterial(string name) => GetCommon<Material>(name);
    public Shader? GetCommonShader(string name) => GetCommon<Shader>(name);

    /// <summary>The scene brings the rig: the root, the node that shakes, and this object.</summary>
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

    /// <summary>A picture that stays is as fine as the screen.</summary>
    void SetResolution()
    {
        float height = GraphicsSystem.Instance.CurrentFrameBuffer3dResolutionSize.Y;
        // A smaller window gets more of its points, but not all: in the usual one those would take a sixth more time without a graphics card.
        mainCamera_.Resolution = IsRequestScreenShot ? 1 : Math.Min(1, height / GraphicsSystem.BaseScreenH * Math.Max(1, height / Screen.Pixels.Y));
    }

    void IGraphicsUpdater.UpdateFrameBuffer() { }
    void IGraphicsUpdater.UpdateGraphics() { }

    T? GetCommon<T>(string name) where T : class =>
        (shaderResource_ ?? throw new InvalidOperationException("shader asset bundle not load yet.")).FindObject<T>(name);
}
