namespace Quorlane.Client.Story;

// The log to look back at.
public sealed partial class DramaLogManager
{
    internal bool backlogMode { get; set; }
    internal bool logEnable { get; set; }

    public bool IsBacklogMode => backlogMode;

    [Pending] public void SetBacklogMode(bool toBaklogMode) { }
    [Pending] public bool IsBackLogModeValid() => default;
    [Pending] public void SetPlayButtonMode() { }
    [Pending] public void UpdateProgressBar(bool bUpdate, bool noCountup) { }
    [Pending] public void UpdateBackLogProgressPointer() { }
    [Pending] public void SetProgressNewMark(bool v) { }
}
