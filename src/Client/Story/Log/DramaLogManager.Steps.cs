namespace Quorlane.Client.Story;

// How a window that was read becomes part of the log.
public sealed partial class DramaLogManager
{
    /// <summary>What the player has read, the oldest first.</summary>
    internal List<SceneObject> logbuffer { get; } = [];
    internal bool motionBacklog { get; set; }
    internal bool motionBacklog1 { get; set; }
    /// <summary>What a script asks of the next one.</summary>
    internal int nextOption { get; private set; }

    public void SetNextOption(int option) => nextOption = option;
}
