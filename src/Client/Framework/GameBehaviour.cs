namespace Quorlane.Client.Framework;

/// <summary>A component that raises an event when it is destroyed.</summary>
public abstract class GameBehaviour : Component
{
    public event Action<GameBehaviour>? DestroyEvent;

    protected override void OnDestroy()
    {
        DestroyEvent?.Invoke(this);
        DestroyEvent = null;
    }
}
