using System.Numerics;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Story;

// The log to look back at: all that was read stands in one column above what plays, and the story waits below it.
public sealed partial class DramaLogManager
{
    /// <summary>Where something was before the log opened.</summary>
    sealed record Home(SceneObject What, SceneObject Parent, int Index, Vector3 Position);

    readonly List<Home> homes = [];
    readonly List<SceneObject> illustBacklogObjects = [];
    SparksType backupSparksType;

    internal bool backlogMode { get; private set; }
    /// <summary>The window stands there, so the player may look back.</summary>
    internal bool logEnable { get; set; }

    public bool IsBacklogMode => backlogMode;

    /// <summary>There is something to look back at, and nothing moves by itself.</summary>
    public bool IsBackLogModeValid() => !pushPlayButton && (Previous != null || logbuffer.Count > 0);

    IEnumerable<Shake> Shakes => new[] { bg1Shake, bg2Shake, windowShake, narrationBgShake }.OfType<Shake>();

    public void SetBacklogMode(bool toBaklogMode)
    {
        if (toBaklogMode == backlogMode || toBaklogMode && (Entry == null || !IsBackLogModeValid())) return;
        backlogMode = toBaklogMode;
        if (toBaklogMode) OpenLog();
        else CloseLog();
        ShowStage();
        SetPlayButtonMode();
        UpdateScrollRectHeight();
    }

    void OpenLog()
    {
        ScreenLocker.PushBackKeyHandler(OnClickPlayButton);
        backupSparksType = currentSparksType;
        if (currentSparksType != SparksType.Off) SetSparks(SparksType.Ash, currentSparkSpeed);
        if (IsCurrentBgCommonMode) SetBg1BeforeBg(BgFilterType.Log, 0);
        else SetBg1Filter(BgFilterType.Log, 0);
        foreach (var shake in Shakes) shake.Pause();
        narration.TextShakePause();
        ScrollRect2.SetScrollMode(ScrollRect2.ScrollMode.BackLogDramaScrollMode);
        StackLog();
    }

    void CloseLog()
    {
        ScreenLocker.PopBackKeyHandler(OnClickPlayButton);
        foreach (var picture in illustBacklogObjects) picture.DestroyNow();
        illustBacklogObjects.Clear();
        foreach (var (what, parent, index, position) in homes.AsEnumerable().Reverse())
        {
            what.SetParent(parent, keepWorld: false);
            what.SiblingIndex = index;
            what.Position = position;
        }
        homes.Clear();
        foreach (var window in logbuffer.Append(Previous?.Object)) VoiceStopAndAnimStopIf(window);
        ScrollRect2.SetScrollMode(ScrollRect2.ScrollMode.ForwardDramaScrollMode);
        Content.Position = Vector3.Zero;
        foreach (var shake in Shakes) shake.Resume();
        narration.TextShakeResume();
        if (IsCurrentBgCommonMode) SetBg1BeforeBg(currentCommonBgType, 0);
        else SetBg1Filter(currentBgFilterType, 0);
        SetSparks(backupSparksType, currentSparkSpeed);
        UpdateProgressBar(true, true);
        SoundSystem.Instance.PlaySe(endFilterState ? "SE_EVE_TALK_END" : "SE_SYS_CANCEL");
    }

    /// <summary>Pictures over the place, and buttons of the story, are for whoever reads on.</summary>
    void ShowStage()
    {
        bool plays = !backlogMode;
        SetModeDisplay(plays ? 1 : 3);
        SetProgressNewMark(!plays);
        BackButton.Active = !plays;
        ForwardTouchSense.Active = LowerfixedPanel.Active = plays;
        LogButton.Active = plays && IsBackLogModeValid();
        SkipButton.Active = plays && !pushPlayButton && forwardSeq is UpdateForwardSeq.Idle or UpdateForwardSeq.WaitTalk;
        EndFilter.Active = plays && endFilterState;
        // It comes back by itself when the player may go on.
        AdvanceArrow.Active = false;
        foreach (var picture in (ReadOnlySpan<Image>)[Bg2, NarrationBg, IllustImage]) picture.Object.Active = plays && picture.Sprite != null;
    }

    /// <summary>Puts each window on top of the one that was read after it, and each picture above the first that was read under it.</summary>
    void StackLog()
    {
        BaseCommon[] read = [.. logbuffer.Append(Previous?.Object).OfType<SceneObject>().Select(window => window.Get<BaseCommon>()!)];
        Lend(CurrentPlace, Content);
        var column = new List<BaseCommon>();
        foreach (var entry in read)
        {
            if (entry.illustSymbol is { Length: > 0 } symbol) column.Add(MakePicture(symbol));
            Lend(entry.Object, Backlog);
            column.Add(entry);
        }
        if (Entry!.illustSymbol is { Length: > 0 } last) column.Add(MakePicture(last));

        var below = Entry;
        foreach (var entry in column.AsEnumerable().Reverse())
        {
            var under = below.areaRect!.WorldPosition;
            var own = entry.areaRect!.WorldPosition - entry.Object.WorldPosition;
            entry.Object.WorldPosition = new(under.X - own.X, under.Y + (below.Height() + entry.Height()) / 2 - own.Y, under.Z);
            below = entry;
        }
    }

    void Lend(SceneObject what, SceneObject place)
    {
        homes.Add(new(what, what.Parent!, what.SiblingIndex, what.Position));
        what.SetParent(place, keepWorld: false);
        what.Position = Vector3.Zero;
    }

    IllustBase MakePicture(string symbol)
    {
        var picture = Layouts.Create("drama/IllustBase", Backlog);
        illustBacklogObjects.Add(picture);
        var entry = picture.Get<IllustBase>()!;
        entry.SetVisible(true);
        entry.SetIllust(ScenarioScriptManager.Instance.FindProductionDramaBg(symbol), (int)IllustBase.Option.NOMOVE);
        return entry;
    }

    static void VoiceStopAndAnimStopIf(SceneObject? obj)
    {
        if (obj?.Get<TalkBase>() is not { bVoicePlay: true } talk) return;
        talk.StopVoiceIcon();
        SoundSystem.Instance.StopVoice(talk.voiceName!);
    }
}
