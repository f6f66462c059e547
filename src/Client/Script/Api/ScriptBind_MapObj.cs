using Quorlane.Client.Graphics;
using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

/// <summary>The light in the dungeon behind a story.</summary>
public sealed class ScriptBind_MapObj
{
    static Color prevMainLightColor_ = Color.White, prevGhostLightColor_ = Color.White;

    /// <summary>A script has changed the light, and not given it back.</summary>
    public static bool IsChangeColor { get; private set; }

    /// <param name="symbol">There is only one dungeon, whatever a script calls it.</param>
    public ScriptBind_MapObj(string symbol) { }

    static DirectionalLightBehaviour Sun => GlobalDirectionalLight.Instance.MainDirectionalLight;
    static DirectionalLightBehaviour Sky => GlobalDirectionalLight.Instance.GhostBlendDirectionalLight;

    public void ChangeDungeonColor(Color target, TimeSec time)
    {
        ScenarioScriptManager.Instance.AllColorChange(target, time.GetSec());
        ScenarioScriptManager.Instance.GiveBackAtEnd("colours", () => ReturnDungeonColor(new(0)));
    }

    public void ReturnDungeonColor(TimeSec time) => ScenarioScriptManager.Instance.AllColorChange(Color.White, time.GetSec());

    /// <summary>Takes a frame, however slowly the colour changes.</summary>
    public async Routine WaitChangeColor_() => await Wait.NextFrame;

    /// <summary>The way back leads to the light before the last change; the end of the scene, to the one before the first.</summary>
    public void ChangeLightColor(Color target, TimeSec time)
    {
        var sun = Sun.GetColor();
        var sky = Sky.GetColor();
        IsChangeColor = true;
        prevMainLightColor_ = sun;
        prevGhostLightColor_ = sky;
        Shine(target, target, time);
        ScenarioScriptManager.Instance.GiveBackAtEnd("light", () =>
        {
            Shine(sun, sky, new(0));
            IsChangeColor = false;
        });
    }

    public void ReturnLightColor(TimeSec time) => ReturnLightColorCore(time);
    public async Routine WaitLightColor_() => await Wait.NextFrame;

    public static void ReturnLightColorCore(TimeSec time)
    {
        Shine(prevMainLightColor_, prevGhostLightColor_, time);
        IsChangeColor = false;
    }

    static void Shine(Color sun, Color sky, TimeSec time)
    {
        Sun.SetMoveColor(sun, time.GetSec());
        Sky.SetMoveColor(sky, time.GetSec());
    }
}
