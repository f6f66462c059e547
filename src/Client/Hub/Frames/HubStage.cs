using Quorlane.Client.Shell;

namespace Quorlane.Client.Hub;

/// <summary>A 3D scene behind the hub's screens. The hub creates it from the layout of its name for the first screen that asks for it, and ends it with the last.</summary>
public abstract class HubStage<T> : SingletonComponent<T> where T : HubStage<T>, new()
{
    /// <summary>Screens wait for this.</summary>
    public abstract bool Ready { get; }

    /// <summary>Notes where the player looks, for a later way back.</summary>
    public virtual void SaveState() { }
    public virtual void LoadState() { }
}
