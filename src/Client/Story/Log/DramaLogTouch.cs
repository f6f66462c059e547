namespace Quorlane.Client.Story;

/// <summary>Receives touches of the story log. If the player drags the log, this does not count as a tap.</summary>
public sealed class DramaLogTouch : Component, IPointerDown, IPointerUp
{
    public void OnPointerDown(PointerEvent e) => DramaLogManager.Instance.OnPointerDown(e.Position);

    public void OnPointerUp(PointerEvent e)
    {
        if (!e.IsDragging && !e.IsBrokenOff) Tap();
    }

    public void Tap() => DramaLogManager.Instance.OnPointerUp();
}
