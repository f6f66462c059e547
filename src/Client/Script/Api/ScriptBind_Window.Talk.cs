/*
 * Passes the talk commands of scripts to ScriptFunc_Window, which shows the lines, and to
 * DramaLogManager, which supplies texts by id and handles narration settings and shakes. Dialogue
 * first sets the active talker in ScenarioScriptManager, whose Update then fades the characters
 * frame by frame. Narration leaves the talker unchanged, so the last one set still decides who is
 * bright.
 */
using Quorlane.Client.Script.Values;
using Quorlane.Client.Story;

namespace Quorlane.Client.Script.Api;

// Functions for the texts of stories: dialogue and narration.
public sealed partial class ScriptBind_Window
{
    /// <summary>The symbol for "no speaker". While this symbol is set as the speaker, all visible characters are darker, like listeners.</summary>
    const string Nobody = "none";

    static DramaLogManager Player => DramaLogManager.Instance;

    static ScriptFunc_Window Window => ScriptFunc_Window.Instance;

    /// <summary>Returns the text with this id from the scene's script.</summary>
    static string Text(int msgId) => Player.GetScriptText(msgId);

    public Routine Talk_(int msgId) => Talk_(Text(msgId));

    public Routine Talk_(string msg)
    {
        // An empty string would not do here, because Update then skips its fades. "none" matches
        // no registered character, so one at brightness 1 fades to 0.5 if its TalkerBrightnessMode
        // is on.
        ScenarioScriptManager.Instance.SetActiveTalker(Nobody);
        return Window.Talk(msg);
    }

    public Routine Talk_(SymWord master, int msgId) => Talk_(master, Text(msgId));

    public Routine Talk_(SymWord master, string msg)
    {
        ScenarioScriptManager.Instance.SetActiveTalker(Nobody);
        return Window.Talk(master.Get(), msg);
    }

    public Routine NormalTalkActor_(SymActor actor, int msgId) => NormalTalkActor_(actor, Text(msgId));

    public Routine NormalTalkActor_(SymActor actor, string msg)
    {
        // Update compares this symbol with the keys of the registered characters. If none matches,
        // all are treated as listeners. The name only goes to the window.
        ScenarioScriptManager.Instance.SetActiveTalker(actor.GetSymbol());
        return Window.TalkNormal(actor.GetName(), msg);
    }

    public Routine TalkNarration_(TimeSec timeSec0, TimeSec timeSec1, int msgId) => TalkNarration_(timeSec0, timeSec1, Text(msgId));
    public Routine TalkNarration_(TimeSec timeSec0, TimeSec timeSec1, string msg) => Window.TalkNarration(timeSec0, timeSec1, msg);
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
        // Only the start depends on fast mode. StopShake has no such check, so it also reaches a
        // shake that began before fast mode.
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
        // The background and the text of a narration shake independently. To end both early, a
        // script must call both stop methods.
        if (!ScenarioScriptManager.Instance.IsFastMode()) Player.StartNarrationBgShake(fSize, sec.GetSec());
    }

    public void StopNarrationBgShake() => Player.StopNarrationBgShake();
}
