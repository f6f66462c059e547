using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>The two lights of a floor: the main light, and a faint one from the sky. Both are off while there is no floor.</summary>
public sealed class GlobalDirectionalLight : SingletonComponent<GlobalDirectionalLight>
{
    const int AlarmFlashes = 3;
    /// <summary>How many seconds the main light takes to turn red, and to turn back.</summary>
    const float AlarmFadeTime = 0.3f;

    static readonly Color sky = new(0.05f, 0.075f, 0.1f), alarmRed = new(0.85f, 0.16f, 0.14f);
    static readonly Vector3 skyAngles = new(30, 60, 0);

    Color usualColor;
    RoutineBase? runningAlarm;

    public DirectionalLightBehaviour MainDirectionalLight { get; private set; } = null!;
    /// <summary>The faint light from the sky. It also falls on ghosts, which would look flat without it.</summary>
    public DirectionalLightBehaviour GhostBlendDirectionalLight { get; private set; } = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        MainDirectionalLight = new SceneObject("Sun", Object).Add<DirectionalLightBehaviour>();
        GhostBlendDirectionalLight = new SceneObject("Sky", Object) { Angles = skyAngles }.Add<DirectionalLightBehaviour>();
        TurnOff();
    }

    /// <summary>Turns shadows off with 0, and on with 1.</summary>
    public void SetShadowType(int type) => MainDirectionalLight.SetShadowType((DirectionalLightBehaviour.ShadowType)type);

    /// <param name="angles">The direction of the main light, in degrees.</param>
    /// <param name="color">The colour of the main light.</param>
    public void SetLight(Vector3 angles, Color color)
    {
        MainDirectionalLight.Object.Angles = angles;
        SetColors(color, sky);
    }

    /// <summary>Turns both lights off. Called when the floor is gone.</summary>
    public void TurnOff() => SetColors(Color.Black, Color.Black);

    /// <summary>Turns the main light red a few times, to warn the player.</summary>
    public void Alarm()
    {
        runningAlarm?.Stop();
        runningAlarm = Run(Flash());

        async Routine Flash()
        {
            for (int i = 0; i < AlarmFlashes; i++)
                foreach (var color in new[] { alarmRed, usualColor })
                {
                    MainDirectionalLight.SetMoveColor(color, AlarmFadeTime);
                    await Wait.Seconds(AlarmFadeTime);
                }
        }
    }

    void SetColors(Color main, Color faint)
    {
        runningAlarm?.Stop();
        usualColor = main;
        MainDirectionalLight.SetColor(main);
        GhostBlendDirectionalLight.SetColor(faint);
    }
}
