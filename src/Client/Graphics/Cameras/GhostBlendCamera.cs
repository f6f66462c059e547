using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>
/// Draws only the ghosts, into a picture of its own, which the main camera lays
/// over the world. This way no inner parts of a transparent ghost shine through.
/// </summary>
public sealed class GhostBlendCamera : Component, ILateUpdate, IGraphicsUpdater
{
    const uint Ghosts = 1u << (int)GraphicsSystem.LayerId.GHOST_BLEND_MESH;

    Camera m_camera = null!;
    RenderTarget? m_renderTexture;

    public Camera parentMainCamera { get; set; } = null!;

    public bool IsValid => IsRunning && m_camera.Enabled;
    public RenderTarget? GetMainRenderTexture() => m_renderTexture;

    protected override void OnCreate()
    {
        m_camera = Object.GetOrAdd<Camera>();
        m_camera.Enabled = false;
        m_camera.Layers = Ghosts;
        m_camera.Background = null;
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
        m_renderTexture?.Dispose();
    }

    /// <summary>Turns the camera on only while there are ghosts, and lets it look exactly as the main camera does.</summary>
    public void LateUpdate()
    {
        m_camera.Enabled = ModelBase.GhostRenderCount > 0;
        if (!m_camera.Enabled) return;
        Object.Place = parentMainCamera.Object.Place;
        m_camera.FieldOfView = parentMainCamera.FieldOfView;
        m_camera.Near = parentMainCamera.Near;
        m_camera.Far = parentMainCamera.Far;
    }

    /// <summary>Makes a new picture with as many pixels as the 3D picture of the world.</summary>
    public void UpdateFrameBuffer()
    {
        m_renderTexture?.Dispose();
        var size = GraphicsSystem.Current?.CurrentFrameBuffer3dResolutionSize ?? Screen.Pixels;
        m_camera.Target = m_renderTexture = new("GhostRenderTexture", (int)size.X, (int)size.Y);
    }

    public void UpdateGraphics() { }
}
