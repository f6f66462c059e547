using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>Draws half-transparent models ("ghosts") into a texture that is then blended over the world. So their inner parts do not shine through.</summary>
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

    /// <summary>Enables this camera only if there are half-transparent models ("ghosts"). Gives it the same view as the main camera.</summary>
    public void LateUpdate()
    {
        camera.Enabled = ModelBase.GhostRenderCount > 0;
        if (!camera.Enabled) return;
        Object.LocalTransform = parentMainCamera.Object.LocalTransform;
        camera.FieldOfView = parentMainCamera.FieldOfView;
        camera.Near = parentMainCamera.Near;
        camera.Far = parentMainCamera.Far;
    }

    /// <summary>Replaces the render texture by one with the current resolution of the 3D world.</summary>
    public void UpdateFrameBuffer()
    {
        picture?.Dispose();
        var size = GraphicsSystem.Current?.CurrentFrameBuffer3dResolutionSize ?? Screen.Pixels;
        camera.Target = picture = new("GhostRenderTexture", (int)size.X, (int)size.Y);
    }

    public void UpdateGraphics() { }
}
