using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

// What is said and told in stories.
public sealed partial class ScriptBind_Window
{
    [Pending] public Routine Talk_(int msgId) => ToCome.Nothing();
    [Pending] public Routine Talk_(string msg) => ToCome.Nothing();
    [Pending] public Routine Talk_(SymWord master, int msgId) => ToCome.Nothing();
    [Pending] public Routine Talk_(SymWord master, string msg) => ToCome.Nothing();
    [Pending] public Routine NormalTalkActor_(SymActor actor, int msgId) => ToCome.Nothing();
    [Pending] public Routine NormalTalkActor_(SymActor actor, string msg) => ToCome.Nothing();
    [Pending] public Routine TalkNarration_(TimeSec timeSec0, TimeSec timeSec1, int msgId) => ToCome.Nothing();
    [Pending] public Routine TalkNarration_(TimeSec timeSec0, TimeSec timeSec1, string msg) => ToCome.Nothing();
    [Pending] public void TalkNarrationFont(int fontNo) { }
    [Pending] public void SetTalkNarrationBg(string bgSymbol, bool stay) { }
    [Pending] public void SetTalkNarrationBgClear() { }
    [Pending] public void SetTalkNarrationLine(Color color) { }
    [Pending] public void BeginTalk(SymActor symAct, int slot) { }
    [Pending] public void EndTalk() { }
    [Pending] public void CaptureTalk() { }
    [Pending] public Routine SetNextAppearInfo_(string chara, string face, string shake) => ToCome.Nothing();
    [Pending] public void SetTalkerPosition(SymActor actor, int pos) { }
    [Pending] public void StartShake(float fSize, TimeSec sec) { }
    [Pending] public void StopShake() { }
    [Pending] public void StartNarrationTextShake(float fSize, TimeSec sec) { }
    [Pending] public void StopNarrationTextShake() { }
    [Pending] public void StartNarrationBgShake(float fSize, TimeSec sec) { }
    [Pending] public void StopNarrationBgShake() { }
}
