using System.Numerics;

namespace Quorlane.Client.Story;

// The log to look back at.
public sealed partial class DramaLogManager
{
    internal bool backlogMode { get; set; }
    internal bool logEnable { get; set; }

    public bool IsBacklogMode => backlogMode;

    /// <summary>What the player has read and could look back at, the oldest first.</summary>
    IEnumerable<SceneObject> Read => Before.Children.Count > 0 ? [.. logbuffer, Before.Children[0]] : logbuffer;

    /// <summary>Where something covers the screen, what was read waits beside it.</summary>
    internal static void MoveAside(SceneObject read) => read.Position += new Vector3(Aside, 0, 0);
    internal static void MoveBack(SceneObject read) => read.Position -= new Vector3(Aside, 0, 0);
    internal static bool IsAside(SceneObject read) => read.Position.X >= Aside;

    [Pending] public void SetBacklogMode(bool toBaklogMode) { }
    [Pending] public bool IsBackLogModeValid() => default;
    [Pending] public void SetPlayButtonMode() { }
    [Pending] public void UpdateProgressBar(bool bUpdate, bool noCountup) { }
    [Pending] public void UpdateBackLogProgressPointer() { }
    [Pending] public void SetProgressNewMark(bool v) { }
}
