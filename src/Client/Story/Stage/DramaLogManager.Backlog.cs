using System.Numerics;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Story;

// The log in which the player can read everything again. All entries stand in one column, above the one that is playing. The story waits meanwhile.
public sealed partial class DramaLogManager
{
    /// <summary>The place that an object had before the log opened.</summary>
    sealed record Home(SceneObject What, SceneObject Parent, int Index, Vector3 Position);

    readonly List<Home> homes = [];
    readonly List<SceneObject> illustBacklogObjects = [];
    SparksType backupSparksType;

    internal bool backlogMode { get; private set; }
    /// <summary>Whether the present entry is complete, so that the player may open the log.</summary>
    internal bool logEnable { get; set; }

    public bool IsBacklogMode => backlogMode;

    /// <summary>Returns whether the player can open the log. It must not be empty, and automatic reading must be off.</summary>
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

    /// <summary>Shows everything that belongs to the running story, such as its buttons. While the log is open, hides all of this.</summary>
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
        // Hide the arrow. It appears again by itself when the player may go on.
        AdvanceArrow.Active = false;
        foreach (var picture in (ReadOnlySpan<Image>)[Bg2, NarrationBg, IllustImage]) picture.Object.Active = plays && picture.Sprite != null;
    }

    /// <summary>Puts all entries into one column, with the newest at the bottom. A large picture stands above the first entry that belongs to it.</summary>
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
