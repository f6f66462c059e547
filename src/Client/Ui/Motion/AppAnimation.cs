namespace Quorlane.Client.Ui.Motion;

/// <summary>Hears from a motion that it has come to its end.</summary>
public sealed class AppAnimation : Component
{
    public UiEvent OnFinishAnimation { get; set; } = new();
    public bool DestroyOnFinish { get; set; }

    /// <summary>Motions call it in their last picture.</summary>
    public void FinishAnimation()
    {
        OnFinishAnimation.Invoke();
        if (DestroyOnFinish) Object.Destroy();
    }
}
