namespace Quorlane.Client.Story;

/// <summary>Receives taps on the log of a story. If the player drags the log, that does not count as a tap.</summary>
public sealed class DramaLogTouch : Component, IPointerDown, IPointerUp
{
    public void OnPointerDown(PointerEvent e) => DramaLogManager.Instance.OnPointerDown(e.Position);

    public void OnPointerUp(PointerEvent e)
    {
        if (!e.IsDragging && !e.IsBrokenOff) Tap();
    }

    public void Tap() => DramaLogManager.Instance.OnPointerUp();
}
