using System.Numerics;
using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

/// <summary>The camera that looks at the dungeon behind a story.</summary>
[Pending]
public sealed class ScriptBind_CameraObj
{
    public void SetShakeDungeon(Vector2 size, TimeSec time) { }
    public void SetZoom(float fZoomRate, TimeSec time) { }
    public void SetZoomReturn(TimeSec time) { }
}
