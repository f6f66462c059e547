using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>The light that falls on every floor, and a faint one from the sky. Without a floor there is none.</summary>
public sealed class GlobalDirectionalLight : SingletonComponent<GlobalDirectionalLight>
{
    const int Alarms = 3;
    const float AlarmBeat = 0.3f;

    static readonly Color sky = new(0.05f, 0.075f, 0.1f), alarm = new(0.85f, 0.16f, 0.14f);
    static readonly Vector3 skyAngles = new(30, 60, 0);

    Color usual;
    RoutineBase? alarming;

    public DirectionalLightBehaviour MainDirectionalLight { get; private set; } = null!;
    /// <summary>Ghosts are lit by it, too, and would be flat without it.</summary>
    public DirectionalLightBehaviour GhostBlendDirectionalLight { get; private set; } = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        MainDirectionalLight = new SceneObject("Sun", Object).Add<DirectionalLightBehaviour>();
        GhostBlendDirectionalLight = new SceneObject("Sky", Object) { Angles = skyAngles }.Add<DirectionalLightBehaviour>();
        GoOut();
    }

    /// <summary>0 for none.</summary>
    public void SetShadowType(int type) => MainDirectionalLight.SetShadowType((DirectionalLightBehaviour.ShadowType)type);

    /// <param name="angles">In degrees.</param>
    public void Shine(Vector3 angles, Color color)
    {
        MainDirectionalLight.Object.Angles = angles;
        Become(color, sky);
    }

    /// <summary>The floor is gone.</summary>
    public void GoOut() => Become(Color.Black, Color.Black);

    /// <summary>Something is wrong here: the light turns red a few times.</summary>
    public void Alarm()
    {
        alarming?.Stop();
        alarming = Run(Flash());

        async Routine Flash()
        {
            for (int i = 0; i < Alarms; i++)
                foreach (var color in new[] { alarm, usual })
                {
                    MainDirectionalLight.SetMoveColor(color, AlarmBeat);
                    await Wait.Seconds(AlarmBeat);
                }
        }
    }

    void Become(Color color, Color faint)
    {
        alarming?.Stop();
        usual = color;
        MainDirectionalLight.SetColor(color);
        GhostBlendDirectionalLight.SetColor(faint);
    }
}
