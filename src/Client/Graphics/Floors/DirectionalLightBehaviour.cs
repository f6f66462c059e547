namespace Quorlane.Client.Graphics;

/// <summary>A light that shines in the same direction everywhere, like the sun. Its colour can change slowly.</summary>
public sealed class DirectionalLightBehaviour : Component, IUpdate
{
    public enum ShadowType { DISABLE, ENABLE }

    readonly MoveColor moveColor = new();
    DirectionalLight light = null!;

    public bool IsShadowEnable => light.CastsShadow;
    public bool IsMoveColor => moveColor.IsMove;
    /// <summary>Returns the current colour, also in the middle of a change.</summary>
    public Color GetColor() => light.Color;

    protected override void OnCreate() => light = Object.GetOrAdd<DirectionalLight>();

    public void SetShadowType(ShadowType type) => light.CastsShadow = type == ShadowType.ENABLE;
    public void SetLightEnable(bool enable) => Object.Active = enable;

    public void SetColor(Color color) => SetMoveColor(color, 0);

    /// <param name="fSec">How many seconds the change takes; 0 to change the colour at once.</param>
    public void SetMoveColor(Color color, float fSec)
    {
        moveColor.Linear(color.WithAlpha(1), fSec);
        light.Color = moveColor.Get();
    }

    public void Update()
    {
        if (!moveColor.IsMove) return;
        moveColor.Tick();
        light.Color = moveColor.Get();
    }
}
