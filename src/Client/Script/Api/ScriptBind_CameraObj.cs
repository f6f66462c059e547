using System.Numerics;
using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

/// <summary>Controls the camera that shows the dungeon behind a story.</summary>
public sealed class ScriptBind_CameraObj
{
    /// <summary>Shakes the camera until the script calls this method with a time of 0, or the scene ends.</summary>
    /// <param name="time">The duration of one movement from side to side.</param>
    public void SetShakeDungeon(Vector2 size, TimeSec time)
    {
        MainCamera.Instance.SetShake(new(size, 0), time.GetSec());
        ScenarioScriptManager.Instance.UndoAtEnd("shaking", () => MainCamera.Current?.SetShake(default, 0));
    }

    public void SetZoom(float fZoomRate, TimeSec time)
    {
        MainCamera.Instance.SetZoomRate(fZoomRate, time.GetSec());
        ScenarioScriptManager.Instance.UndoAtEnd("zoom", () => MainCamera.Current?.SetZoomRate(1, 0));
    }

    public void SetZoomReturn(TimeSec time) => MainCamera.Instance.SetZoomRate(1, time.GetSec());
}
