/*
 * Hands titles, movies and sparks from a story script to DramaLogManager, and holds the script
 * until loading has ended. Titles given as a number are first turned into text by GetScriptText
 * and then take the same path as titles given as a string. AllLoadWait_ belongs after the Load
 * calls of the other script objects, because it waits for what they have requested.
 */
using Quorlane.Client.Script.Values;
using Quorlane.Client.Story;

namespace Quorlane.Client.Script.Api;

/// <summary>Sets the titles of a story, and waits until everything that the story needs has been loaded.</summary>
public sealed class ScriptBind_System
{
    static DramaLogManager Player => DramaLogManager.Instance;

    public bool IsLuaCancel() => ScenarioScriptManager.Instance.DebugCancel;

    public async Routine AllLoadWait_()
    {
        // The two waits run one after the other: the voice bank is loaded once the bundles are
        // ready.
        await SpriteResourceManager.Instance.AllWaitLoadBundle();
        await Player.LoadCharaVoiceBank();
    }

    public void SetDramaTitle(int titleId) => SetDramaTitle(Player.GetScriptText(titleId));
    public void SetDramaTitle(string title) => Player.SetDramaTitle(title);
    public void SetDramaSubTitle(int subtitleId) => SetDramaSubTitle(Player.GetScriptText(subtitleId));
    public void SetDramaSubTitle(string subtitle) => Player.SetDramaSubTitle(subtitle);
    public void SetDramaSubTime(int subtitleId) => SetDramaSubTime(Player.GetScriptText(subtitleId));
    public void SetDramaSubTime(string subtitle) => Player.SetDramaSubTime(subtitle);
    public void SetSectionCount(int count) => Player.SetSectionCount(count);

    public async Routine PlayMovie_(string filename, TimeSec foutTime, TimeSec finTime)
    {
        // Fast mode skips the whole movie, together with its fades.
        if (!ScenarioScriptManager.Instance.IsFastMode()) await Player.PlayMovie(filename, foutTime.GetSec(), finTime.GetSec());
    }

    public Routine StartSceneAnime_(TimeSec sec) => Player.StartSceneAnime(sec.GetSec());

    public void SetSparks(int type, float speed)
    {
        // A cast from int to an enum accepts any number, so this check drops undefined types and
        // leaves the current sparks unchanged.
        if (Enum.IsDefined((DramaLogManager.SparksType)type)) Player.SetSparks((DramaLogManager.SparksType)type, speed);
    }
}
