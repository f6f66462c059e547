using System.Numerics;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.Graphics;

/// <summary>The light that falls on every floor, and a faint one from the sky. Without a floor there is none.</summary>
public sealed class GlobalDirectionalLight : SingletonComponent<GlobalDirectionalLight>
{
    static readonly Color sky = new(0.05f, 0.075f, 0.1f);
    static readonly Vector3 skyAngles = new(30, 60, 0);

    DirectionalLight main = null!, faint = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        main = new SceneObject("Sun", Object).Add<DirectionalLight>();
        faint = new SceneObject("Sky", Object) { Angles = skyAngles }.Add<DirectionalLight>();
        GoOut();
    }

    /// <summary>0 for none.</summary>
    public void SetShadowType(int type) => main.CastsShadow = type != 0;

    /// <param name="angles">In degrees.</param>
    public void Shine(Vector3 angles, Color color) => (main.Object.Angles, main.Color, faint.Color) = (angles, color, sky);

    /// <summary>The floor is gone.</summary>
    public void GoOut() => (main.Color, faint.Color) = (Color.Black, Color.Black);
}
