using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

// What stories show large, and how one place follows another.
public sealed partial class ScriptBind_Window
{
    public Routine TalkIllust_(string bgSymbol, int option) => Player.SetFixedIllust(bgSymbol, option);
    public Routine CloseIllust_(TimeSec fadeoutTime) => Player.CloseFixedIllust(fadeoutTime.GetSec());
    [Pending] public Routine TalkMovie_(string filename, int frametype) => ToCome.Nothing();
    public Routine BeginSceneChange_(int type, TimeSec time) => Player.BeginSceneChange(type, time.GetSec());
    public Routine EndSceneChange_() => Player.EndSceneChange();
    public Routine WipeMessage_(float param) => Player.WipeMessage(param);
}
