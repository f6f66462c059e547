namespace Quorlane.Client.Story;

// How the log goes on: by a tap, by itself, or by a drag.
public sealed partial class DramaLogManager
{
    public enum UpdateForwardSeq { Idle, Move, WaitTalk, Wipe, Bottom, Finish, Exit }

    internal UpdateForwardSeq forwardSeq { get; set; }
    internal UpdateForwardSeq prevSeq { get; set; } = UpdateForwardSeq.Finish;
    /// <summary>How far the log shall move, how far it has, and what is left over.</summary>
    internal float moveDistance { get; set; }
    internal float moveTotal { get; set; }
    internal float deltaRemain { get; set; }
    /// <summary>There is a window that has not moved up yet.</summary>
    internal bool windowCreated { get; set; }
    /// <summary>The words of the window all stand there.</summary>
    internal bool talkTrigger { get; set; }
    /// <summary>It goes on by itself, after this many frames.</summary>
    internal bool pushPlayButton { get; set; }
    internal int waitTimer { get; set; }
    /// <summary>Frames until taps count.</summary>
    internal int firstDelayFrame { get; set; }
    internal bool settingBusy { get; set; }

    /// <summary>Words stand there, so the player may go on.</summary>
    [Pending] public void SetTalkEndTrigger() { }
}
