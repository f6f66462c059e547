using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>An object that is told when the resolution of the 3D world changes, and is updated once a frame.</summary>
public interface IGraphicsUpdater
{
    /// <summary>Called when the resolution has changed.</summary>
    void UpdateFrameBuffer();
    void UpdateGraphics();
}

public sealed partial class GraphicsSystem
{
    public enum ResolutionPatternType { RP_9_16 }
    public enum FrameBuffer3dResolutionType { LOW, NORMAL, HIGH }

    /// <summary>
    /// The resolutions in which the 3D world can be drawn, indexed by <see cref="FrameBuffer3dResolutionType"/>. The result is scaled to the size of the
    /// screen.
    /// </summary>
    static readonly Vector2[] resolutions = [new(450, 800), new(540, 960), new(720, 1280)];

    readonly List<IGraphicsUpdater> updaters = [];
    FrameBuffer3dResolutionType resolutionType = FrameBuffer3dResolutionType.HIGH;

    /// <summary>Does nothing, because the game has the same aspect ratio in every window.</summary>
    public static void SetEnableResolution(float fAspect) { }
    public static ResolutionPatternType ResolutionPattern => ResolutionPatternType.RP_9_16;
    public static int BaseScreenW => 720;
    public static int BaseScreenH => 1280;

    /// <summary>The height of the screen relative to its normal height. Always 1, because the aspect ratio is fixed.</summary>
    public static float AspectYMag => 1;

    public Vector2 CurrentFrameBuffer3dResolutionSize => resolutions[(int)resolutionType];

    public void SetFrameBuffer3dResolutionType(FrameBuffer3dResolutionType type, bool bForce)
    {
        if (type == resolutionType && !bForce) return;
        resolutionType = type;
        foreach (var updater in updaters.ToArray()) updater.UpdateFrameBuffer();
    }

    public void RegistFrameBuffer3dUpdater(IGraphicsUpdater updater)
    {
        if (!updaters.Contains(updater)) updaters.Add(updater);
    }

    public void UnregistFrameBuffer3dUpdater(IGraphicsUpdater updater) => updaters.Remove(updater);

    public void UpdateFromGameSystem()
    {
        for (int i = updaters.Count - 1; i >= 0; i--) updaters[i].UpdateGraphics();
    }
}
