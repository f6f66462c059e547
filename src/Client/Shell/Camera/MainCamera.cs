using System.Numerics;
using Quorlane.Client.Assets;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Shell;

public sealed partial class MainCamera : IGraphicsUpdater, IUpdate
{
    /// <summary>The situation of the party: a normal floor, a boss fight, or a fight with a boss in the background.</summary>
    public enum CameraMode { CAMERA_MODE_NORMAL, CAMERA_MODE_BOSS, CAMERA_MODE_BG_BOSS, MAX }

    /// <summary>Effects at the point that the camera looks at are enlarged by this factor while <see cref="IsCameraFar"/> is true.</summary>
    public const float EffectCameraScale = 1.777778f;

    /// <summary>The scale of effects on screens with an aspect ratio of 4:3. No code reads this value.</summary>
    public const float Effect4_3CameraScale = 1.333334f;

    readonly MoveFloat mfMainCameraZoomRate_ = new(1);
    Camera mainCamera_ = null!;
    SceneObject mainTransform = null!;
    CameraAnimationController cameraAnimationCtrl_ = null!;
    ResourceCache.Resource? shaderResource_;
    bool bStarted_;

    /// <summary>The object that billboard effects turn towards; null for the camera itself.</summary>
    public SceneObject? billboardTarget { get; set; }

    /// <summary>The camera that draws ghosts into a texture, which is then blended over the world; null for none.</summary>
    public GhostBlendCamera? ghostBlendCamera { get; set; }

    public static bool IsValidCamera => IsValid && Instance.mainCamera_.IsAlive();

    public Camera GetMainCamera() => mainCamera_;
    public Camera Body => mainCamera_;
    public SceneObject GetMainCameraTransform() => mainTransform;
    public CameraAnimationController CameraAnimationCtrl => cameraAnimationCtrl_;
    public QelMotionBlur? GetMotionBlur() => Get<QelMotionBlur>();

    public bool IsZoom => mfMainCameraZoomRate_.IsMove;

    /// <summary>Moves the camera to a multiple of its normal distance: 1 for the normal distance, 0.5 for half of it.</summary>
    public void SetZoomRate(float fRate, float fSec) => mfMainCameraZoomRate_.Interpolation(fRate, fSec, MoveFloat.EaseType.OUT);

    /// <summary>Converts a world position to pixels from the lower left corner. Z is the distance from the camera in metres.</summary>
    public Vector3 GetMainCameraWorldToScreen(Vector3 position) => mainCamera_.WorldToScreen(position);

    /// <summary>Converts a world position to canvas coordinates.</summary>
    public Vector2 OnCanvas(Vector3 place) => mainCamera_.OnCanvas(place);

    /// <summary>Attaches an object to the camera, so that it always stays visible.</summary>
    public void AttachObject(SceneObject node) => node.SetParent(Object, keepWorld: false);

    public Color GetBackgroundColor() => mainCamera_.Background ?? Color.Clear;
    public void SetBackgroundColor(Color color) => mainCamera_.Background = color;
    public void SetDefaultBackgroundColor() => SetBackgroundColor(new(0.5f, 0.5f, 0.5f));

    /// <summary>Returns a material of the bundle "shader", which the whole game shares; null if there is none with this name.</summary>
    public Material? GetCommonMaterial(string name) => GetCommon<Material>(name);
    public Shader? GetCommonShader(string name) => GetCommon<Shader>(name);

    /// <summary>Finds the three objects of the camera, which come with the scene: the root, the object that shakes, and this one.</summary>
    protected override void OnCreate()
    {
        var shakingObject = Object.Parent!;
        mainTransform = shakingObject.Parent!;
        mainCamera_ = Object.GetOrAdd<Camera>();
        cameraAnimationCtrl_ = new SceneObject("CameraAnimation", mainTransform.Parent).Add<CameraAnimationController>();
        cameraAnimationCtrl_.Attach(Object, mainTransform);
        mainCamera_.BeforeCull += SendViewToGameCore;
        mainCamera_.BeforeBlur += DrawGhostCharacters;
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

    /// <summary>Sets the resolution of the 3D world. Screenshots get the full one, because they stay on the screen for a while.</summary>
    void SetResolution()
    {
        // The resolution is relative to the window. At 0.5, the world is drawn at half the width and height, and then enlarged.
        const float FullResolution = 1;
        // The chosen height in pixels is meant for a window of the normal height, BaseScreenH.
        float chosenHeight = GraphicsSystem.Instance.CurrentFrameBuffer3dResolutionSize.Y;
        float chosenResolution = chosenHeight / GraphicsSystem.BaseScreenH;
        // Raise the resolution in a window that is lower than the chosen height. Otherwise, the picture would be too coarse.
        float factorForSmallWindow = Math.Max(1, chosenHeight / Screen.Pixels.Y);
        float resolution = Math.Min(FullResolution, chosenResolution * factorForSmallWindow);
        mainCamera_.Resolution = IsRequestScreenShot ? FullResolution : resolution;
    }

    void IGraphicsUpdater.UpdateFrameBuffer() { }
    void IGraphicsUpdater.UpdateGraphics() { }

    T? GetCommon<T>(string name) where T : class =>
        (shaderResource_ ?? throw new InvalidOperationException("shader asset bundle not load yet.")).FindObject<T>(name);
}
