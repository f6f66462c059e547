using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Dungeon;

/// <summary>Keeps something on the screen over a figure in the world, until its time is up or the figure is gone.</summary>
public sealed class OverModel : Component, IUpdate
{
    const float PopTime = 0.2f;

    ModelBase? target;
    double ends;

    /// <summary>It is only hidden when its time is up, and can be shown again.</summary>
    public bool IsKept { get; set; }

    /// <param name="seconds">None for as long as the figure is there.</param>
    public void Show(ModelBase model, float? seconds)
    {
        if (target == null || !Object.Active) Object.ScaleTo(1, PopTime, Ease.OutBack).From(0.6f);
        Object.Active = true;
        (target, ends) = (model, Clock.Now + seconds ?? double.PositiveInfinity);
        Follow();
    }

    public void Update()
    {
        if (target == null) return;
        if (target.IsEnable && Clock.Now <= ends) Follow();
        else if (IsKept && target.IsEnable) Object.Active = false;
        else Object.Destroy();
    }

    void Follow()
    {
        var pixel = MainCamera.Instance.GetMainCameraWorldToScreen(target!.GetPopupPoint());
        Object.Position = new(Engine.Screen.ToCanvas(new(pixel.X, pixel.Y)), 0);
    }
}
