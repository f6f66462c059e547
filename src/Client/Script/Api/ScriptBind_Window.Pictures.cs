using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

// What stories show large, and how one place follows another.
public sealed partial class ScriptBind_Window
{
    [Pending] public Routine TalkIllust_(string bgSymbol, int option) => ToCome.Nothing();
    [Pending] public Routine CloseIllust_(TimeSec fadeoutTime) => ToCome.Nothing();
    [Pending] public Routine TalkMovie_(string filename, int frametype) => ToCome.Nothing();
    [Pending] public Routine BeginSceneChange_(int type, TimeSec time) => ToCome.Nothing();
    [Pending] public Routine EndSceneChange_() => ToCome.Nothing();
    [Pending] public Routine WipeMessage_(float param) => ToCome.Nothing();
}
