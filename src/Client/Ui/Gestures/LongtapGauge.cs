namespace Quorlane.Client.Ui.Gestures;

/// <summary>A ring around the finger that fills while the player holds a control.</summary>
public sealed class LongtapGauge : SingletonComponent<LongtapGauge>, ILateUpdate
{
    /// <summary>Whether <see cref="SetGauge"/> has shown the ring in this frame.</summary>
    bool isRequested;

    public SceneObject objectCtrl_ { get; set; } = null!;
    public Image gaugeImage_ { get; set; } = null!;

    /// <summary>Whether the ring is visible.</summary>
    public bool IsTap => objectCtrl_.Active;

    /// <summary>Shows the ring, filled from 0 to 1. Must be called in each frame, because the ring disappears otherwise.</summary>
    public void SetGauge(float gauge)
    {
        isRequested = gauge > 0;
        objectCtrl_.Active = isRequested;
        if (!isRequested) return;
        gaugeImage_.Fill = gauge;
        if (Input.Touches is [var finger, ..]) objectCtrl_.Position = new(Screen.ToCanvas(finger.Position), 0);
    }

    public void LateUpdate()
    {
        if (!isRequested) objectCtrl_.Active = false;
        isRequested = false;
    }
}
