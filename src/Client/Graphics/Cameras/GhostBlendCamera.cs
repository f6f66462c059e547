using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>
/// Draws only the ghosts, into a picture of its own, which the main camera lays
/// over the world. This way no inner parts of a transparent ghost shine through.
/// </summary>
public sealed class GhostBlendCamera : Component, ILateUpdate, IGraphicsUpdater
{
    const uint Ghosts = 1u << (int)GraphicsSystem.LayerId.GHOST_BLEND_MESH;

    Camera camera = null!;
    RenderTarget? picture;

    public Camera parentMainCamera { get; set; } = null!;

    public bool IsValid => IsRunning && camera.Enabled;
    public RenderTarget? GetMainRenderTexture() => picture;

    protected override void OnCreate()
    {
        camera = Object.GetOrAdd<Camera>();
        camera.Enabled = false;
        camera.Layers = Ghosts;
        camera.Background = null;
    }

    protected override void OnStart()
    {
        parentMainCamera.Layers &= ~Ghosts;
        MainCamera.Instance.ghostBlendCamera = this;
        GraphicsSystem.Current?.RegistFrameBuffer3dUpdater(this);
        UpdateFrameBuffer();
    }

    protected override void OnDestroy()
    {
        GraphicsSystem.Current?.UnregistFrameBuffer3dUpdater(this);
        picture?.Dispose();
    }

    /// <summary>Turns the camera on only while there are ghosts, and lets it look exactly as the main camera does.</summary>
    public void LateUpdate()
    {
        camera.Enabled = ModelBase.GhostRenderCount > 0;
        if (!camera.Enabled) return;
        Object.LocalTransform = parentMainCamera.Object.LocalTransform;
        camera.FieldOfView = parentMainCamera.FieldOfView;
        camera.Near = parentMainCamera.Near;
        camera.Far = parentMainCamera.Far;
    }

    /// <summary>Makes a new picture with as many pixels as the 3D picture of the world.</summary>
    public void UpdateFrameBuffer()
    {
        picture?.Dispose();
        var size = GraphicsSystem.Current?.CurrentFrameBuffer3dResolutionSize ?? Screen.Pixels;
        camera.Target = picture = new("GhostRenderTexture", (int)size.X, (int)size.Y);
    }

    public void UpdateGraphics() { }
}
