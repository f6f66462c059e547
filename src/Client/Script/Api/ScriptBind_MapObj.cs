using Quorlane.Client.Graphics;
using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

/// <summary>Script functions that change the colours of the dungeon while it is the background of a story scene.</summary>
public sealed class ScriptBind_MapObj
{
    static Color previousSunColor = Color.White, previousSkyColor = Color.White;

    /// <summary>Whether a script has changed the colour of the light and has not restored it yet.</summary>
    public static bool IsChangeColor { get; private set; }

    /// <param name="symbol">Ignored. The functions always change the colours of the dungeon in which the party is.</param>
    public ScriptBind_MapObj(string symbol) { }

    static DirectionalLightBehaviour Sun => GlobalDirectionalLight.Instance.MainDirectionalLight;
    static DirectionalLightBehaviour Sky => GlobalDirectionalLight.Instance.GhostBlendDirectionalLight;

    public void ChangeDungeonColor(Color target, TimeSec time)
    {
        ScenarioScriptManager.Instance.AllColorChange(target, time.GetSec());
        ScenarioScriptManager.Instance.UndoAtEnd("colours", () => ReturnDungeonColor(new(0)));
    }

    public void ReturnDungeonColor(TimeSec time) => ScenarioScriptManager.Instance.AllColorChange(Color.White, time.GetSec());

    /// <summary>Does not wait for the change of the colour, only for the next frame.</summary>
    public async Routine WaitChangeColor_() => await Wait.NextFrame;

    /// <summary>Changes the colour of the light until <see cref="ReturnLightColor"/> is called or the scene ends.</summary>
    public void ChangeLightColor(Color target, TimeSec time)
    {
        var sun = Sun.GetColor();
        var sky = Sky.GetColor();
        IsChangeColor = true;
        previousSunColor = sun;
        previousSkyColor = sky;
        Shine(sun: target, sky: target, time);
        ScenarioScriptManager.Instance.UndoAtEnd("light", () =>
        {
            Shine(sun, sky, time: new(0));
            IsChangeColor = false;
        });
    }

    public void ReturnLightColor(TimeSec time) => ReturnLightColorCore(time);
    public async Routine WaitLightColor_() => await Wait.NextFrame;

    public static void ReturnLightColorCore(TimeSec time)
    {
        Shine(previousSunColor, previousSkyColor, time);
        IsChangeColor = false;
    }

    static void Shine(Color sun, Color sky, TimeSec time)
    {
        Sun.SetMoveColor(sun, time.GetSec());
        Sky.SetMoveColor(sky, time.GetSec());
    }
}
