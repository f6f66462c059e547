namespace Quorlane.Client.Story;

/// <summary>Takes the taps on the log of a story. Whoever drags it does not tap.</summary>
public sealed class DramaLogTouch : Component, IPointerDown, IPointerUp
{
    public void OnPointerDown(PointerEvent e) => DramaLogManager.Instance.OnPointerDown(e.Position);

    public void OnPointerUp(PointerEvent e)
    {
        if (!e.IsDragging && !e.IsBrokenOff) Tap();
    }

    public void Tap() => DramaLogManager.Instance.OnPointerUp();
}
