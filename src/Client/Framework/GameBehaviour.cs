namespace Quorlane.Client.Framework;

/// <summary>A component whose end others can hear of.</summary>
public abstract class GameBehaviour : Component
{
    public event Action<GameBehaviour>? DestroyEvent;

    protected override void OnDestroy()
    {
        DestroyEvent?.Invoke(this);
        DestroyEvent = null;
    }
}
