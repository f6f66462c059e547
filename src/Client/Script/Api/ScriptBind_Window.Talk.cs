using Quorlane.Client.Script.Values;
using Quorlane.Client.Story;

namespace Quorlane.Client.Script.Api;

// What is said and told in stories.
public sealed partial class ScriptBind_Window
{
    static DramaLogManager Player => DramaLogManager.Instance;

    [Pending] public Routine Talk_(int msgId) => ToCome.Nothing();
    [Pending] public Routine Talk_(string msg) => ToCome.Nothing();
    [Pending] public Routine Talk_(SymWord master, int msgId) => ToCome.Nothing();
    [Pending] public Routine Talk_(SymWord master, string msg) => ToCome.Nothing();
    [Pending] public Routine NormalTalkActor_(SymActor actor, int msgId) => ToCome.Nothing();
    [Pending] public Routine NormalTalkActor_(SymActor actor, string msg) => ToCome.Nothing();
    [Pending] public Routine TalkNarration_(TimeSec timeSec0, TimeSec timeSec1, int msgId) => ToCome.Nothing();
    [Pending] public Routine TalkNarration_(TimeSec timeSec0, TimeSec timeSec1, string msg) => ToCome.Nothing();
    public void TalkNarrationFont(int fontNo) => Player.SetNarrationFont(fontNo);
    public void SetTalkNarrationBg(string bgSymbol, bool stay) => Player.SetTalkNarrationBg(bgSymbol, stay);
    public void SetTalkNarrationBgClear() => Player.SetTalkNarrationBgClear();
    public void SetTalkNarrationLine(Color color) => Player.SetTalkNarrationLine(color);
    public void BeginTalk(SymActor symAct, int slot) => Player.BeginTalk(symAct, slot);
    public void EndTalk() => Player.EndTalk();

    public void CaptureTalk()
    {
        Player.ResetNextAppearInfo();
        Player.CaptureTalk();
    }

    public Routine SetNextAppearInfo_(string chara, string face, string shake) => Player.SetNextAppearInfo(chara, face, shake);
    public void SetTalkerPosition(SymActor actor, int pos) => Player.SetTalkerPosition(actor.GetSymbol(), pos);

    public void StartShake(float fSize, TimeSec sec)
    {
        if (!ScenarioScriptManager.Instance.IsFastMode()) Player.StartWindowShake(fSize, sec.GetSec());
    }

    public void StopShake() => Player.StopWindowShake();

    public void StartNarrationTextShake(float fSize, TimeSec sec)
    {
        if (!ScenarioScriptManager.Instance.IsFastMode()) Player.StartNarrationTextShake(fSize, sec.GetSec());
    }

    public void StopNarrationTextShake() => Player.StopNarrationTextShake();

    public void StartNarrationBgShake(float fSize, TimeSec sec)
    {
        if (!ScenarioScriptManager.Instance.IsFastMode()) Player.StartNarrationBgShake(fSize, sec.GetSec());
    }

    public void StopNarrationBgShake() => Player.StopNarrationBgShake();
}
