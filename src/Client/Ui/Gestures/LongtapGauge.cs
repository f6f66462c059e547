namespace Quorlane.Client.Ui.Gestures;

/// <summary>A ring around the finger that fills up while it rests on something.</summary>
public sealed class LongtapGauge : SingletonComponent<LongtapGauge>, ILateUpdate
{
    bool isAsked;

    public SceneObject objectCtrl_ { get; set; } = null!;
    public Image gaugeImage_ { get; set; } = null!;

    /// <summary>The gauge is to be seen.</summary>
    public bool IsTap => objectCtrl_.Active;

    /// <summary>Shows the gauge in this frame. Whoever is held says so in each.</summary>
    public void SetGauge(float gauge)
    {
        isAsked = gauge > 0;
        objectCtrl_.Active = isAsked;
        if (!isAsked) return;
        gaugeImage_.Fill = gauge;
        if (Input.Touches is [var finger, ..]) objectCtrl_.Position = new(Screen.ToCanvas(finger.Position), 0);
    }

    public void LateUpdate()
    {
        if (!isAsked) objectCtrl_.Active = false;
        isAsked = false;
    }
}
