using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>Sees the models that are ghosts, and nothing else. The main camera lays its picture over its own, so that a ghost has no insides.</summary>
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

    /// <summary>It only runs while there are ghosts.</summary>
    public void LateUpdate()
    {
        m_camera.Enabled = ModelBase.GhostRenderCount > 0;
        if (!m_camera.Enabled) return;
        Object.Place = parentMainCamera.Object.Place;
        m_camera.FieldOfView = parentMainCamera.FieldOfView;
        m_camera.Near = parentMainCamera.Near;
        m_camera.Far = parentMainCamera.Far;
    }

    /// <summary>As many pixels as the world's own picture has.</summary>
    public void UpdateFrameBuffer()
    {
        m_renderTexture?.Dispose();
        var size = GraphicsSystem.Current?.CurrentFrameBuffer3dResolutionSize ?? Screen.Pixels;
        m_camera.Target = m_renderTexture = new("GhostRenderTexture", (int)size.X, (int)size.Y);
    }

    public void UpdateGraphics() { }
}
