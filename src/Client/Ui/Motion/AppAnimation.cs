namespace Quorlane.Client.Ui.Motion;

/// <summary>Raises an event when an animation has ended.</summary>
public sealed class AppAnimation : Component
{
    public UiEvent OnFinishAnimation { get; set; } = new();
    public bool DestroyOnFinish { get; set; }

    /// <summary>Raises the event that the animation has ended. The animation itself calls this method in its last frame.</summary>
    public void FinishAnimation()
    {
        OnFinishAnimation.Invoke();
        if (DestroyOnFinish) Object.Destroy();
    }
}
