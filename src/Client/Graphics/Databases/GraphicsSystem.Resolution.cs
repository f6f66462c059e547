using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>What draws with the size of the 3D picture and once a frame.</summary>
public interface IGraphicsUpdater
{
    /// <summary>The size has changed.</summary>
    void UpdateFrameBuffer();
    void UpdateGraphics();
}

public sealed partial class GraphicsSystem
{
    public enum ResolutionPatternType { RP_9_16 }
    public enum FrameBuffer3dResolutionType { LOW, NORMAL, HIGH }

    /// <summary>Sizes of the 3D picture by <see cref="FrameBuffer3dResolutionType"/>; it is stretched over the screen.</summary>
    static readonly Vector2[] s_aFrameBuffer3dResolutionSize = [new(450, 800), new(540, 960), new(720, 1280)];

    readonly List<IGraphicsUpdater> aGraphicsUpdater_ = [];
    FrameBuffer3dResolutionType eFrameBuffer3dResolutionType_ = FrameBuffer3dResolutionType.HIGH;

    /// <summary>The game's picture always has the same shape, whatever the window's.</summary>
    public static void SetEnableResolution(float fAspect) { }
    public static ResolutionPatternType ResolutionPattern => ResolutionPatternType.RP_9_16;
    public static int BaseScreenW => 720;
    public static int BaseScreenH => 1280;

    /// <summary>How much higher the picture is than the usual one.</summary>
    public static float AspectYMag => 1;

    public Vector2 CurrentFrameBuffer3dResolutionSize => s_aFrameBuffer3dResolutionSize[(int)eFrameBuffer3dResolutionType_];

    public void SetFrameBuffer3dResolutionType(FrameBuffer3dResolutionType type, bool bForce)
    {
        if (type == eFrameBuffer3dResolutionType_ && !bForce) return;
        eFrameBuffer3dResolutionType_ = type;
        foreach (var updater in aGraphicsUpdater_.ToArray()) updater.UpdateFrameBuffer();
    }

    public void RegistFrameBuffer3dUpdater(IGraphicsUpdater updater)
    {
        if (!aGraphicsUpdater_.Contains(updater)) aGraphicsUpdater_.Add(updater);
    }

    public void UnregistFrameBuffer3dUpdater(IGraphicsUpdater updater) => aGraphicsUpdater_.Remove(updater);

    public void UpdateFromGameSystem()
    {
        for (int i = aGraphicsUpdater_.Count - 1; i >= 0; i--) aGraphicsUpdater_[i].UpdateGraphics();
    }
}
