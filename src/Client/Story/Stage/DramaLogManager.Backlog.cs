using System.Numerics;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Story;

// This part of the class opens the log, where the player can read everything again while the story waits.
public sealed partial class DramaLogManager
{
    /// <summary>The parent and the position that an object had before the log opened.</summary>
    sealed record OldPlace(SceneObject MovedObject, SceneObject Parent, int Index, Vector3 Position);

    readonly List<OldPlace> movedObjects = [];
    readonly List<SceneObject> illustBacklogObjects = [];
    SparksType sparksBeforeLog;

    internal bool backlogMode { get; private set; }
    /// <summary>Whether the current entry is complete, so that the player may open the log.</summary>
    internal bool mayOpenLog { get; set; }

    public bool IsBacklogMode => backlogMode;

    /// <summary>Returns whether the player can open the log. It must not be empty, and automatic reading must be off.</summary>
    public bool IsBackLogModeValid() => !IsReadingAutomatically && (LastReadEntry != null || logbuffer.Count > 0);

    IEnumerable<Shake> Shakes => new[] { bg1Shake, bg2Shake, windowShake, narrationBgShake }.OfType<Shake>();

    public void SetBacklogMode(bool toBaklogMode)
    {
        if (toBaklogMode == backlogMode) return;
        bool canOpen = Entry != null && IsBackLogModeValid();
        if (toBaklogMode && !canOpen) return;
        backlogMode = toBaklogMode;
        if (toBaklogMode) OpenLog();
        else CloseLog();
        ShowStage();
        SetPlayButtonMode();
        UpdateScrollRectHeight();
    }

    void OpenLog()
    {
        // While the log is open, both the back key and the play button close it.
        ScreenLocker.PushBackKeyHandler(OnClickPlayButton);
        sparksBeforeLog = currentSparksType;
        if (currentSparksType != SparksType.Off) SetSparks(SparksType.Ash, currentSparkSpeed);
        ColorBackground(BgFilterType.Log);
        foreach (var shake in Shakes) shake.Pause();
        narration.TextShakePause();
        ScrollRect2.SetScrollMode(ScrollRect2.ScrollMode.BackLogDramaScrollMode);
        ArrangeLogEntries();
    }

    void CloseLog()
    {
        ScreenLocker.PopBackKeyHandler(OnClickPlayButton);
        foreach (var picture in illustBacklogObjects) picture.DestroyNow();
        illustBacklogObjects.Clear();
        RestoreMovedObjects();
        // Stop the voice of an old entry if the player is replaying it. For all other entries, this method does nothing.
        foreach (var entry in ReadEntries) VoiceStopAndAnimStopIf(entry);
        ScrollRect2.SetScrollMode(ScrollRect2.ScrollMode.ForwardDramaScrollMode);
        Content.Position = Vector3.Zero;
        foreach (var shake in Shakes) shake.Resume();
        narration.TextShakeResume();
        // Restore the look of the story: the colours of the background, and the sparks that fly over it.
        ColorBackground(BackgroundColorsOfStory);
        SetSparks(sparksBeforeLog, currentSparkSpeed);
        RedrawProgressBar();
        // Play the sound for closing the log or, at the end of the scene, the sound that tells the player to tap.
        SoundSystem.Instance.PlaySe(showsEndOfScene ? "SE_EVE_TALK_END" : "SE_SYS_CANCEL");
    }

    /// <summary>Shows the buttons and images of the running story or, while the log is open, the button that closes it.</summary>
    void ShowStage()
    {
        bool isStoryShown = !backlogMode;
        SetModeDisplay(isStoryShown ? StoryMode : OldPagesMode);
        // While the log is open, mark on the progress bar where the story will go on.
        SetProgressNewMark(!isStoryShown);
        BackButton.Active = !isStoryShown;
        LowerfixedPanel.Active = isStoryShown;
        // Activate the area that the player taps to go on with the story.
        ForwardTouchSense.Active = isStoryShown;
        LogButton.Active = isStoryShown && IsBackLogModeValid();
        SkipButton.Active = isStoryShown && CanSkip;
        EndFilter.Active = isStoryShown && showsEndOfScene;
        // Hide the arrow. It appears again by itself when the player may go on.
        AdvanceArrow.Active = false;
        foreach (var picture in (ReadOnlySpan<Image>)[Bg2, NarrationBg, IllustImage]) picture.Object.Active = isStoryShown && picture.Sprite != null;
    }

    /// <summary>Puts all entries into one column, with the newest at the bottom.</summary>
    void ArrangeLogEntries()
    {
        var column = MoveEntriesIntoColumn();
        // Begin at the bottom with the current entry, and place each entry above the one that followed it.
        var entryBelow = Entry!;
        foreach (var entry in column.AsEnumerable().Reverse())
        {
            PlaceAbove(entry, entryBelow);
            entryBelow = entry;
        }
    }

    /// <summary>Moves all entries into the scrollable area. Returns the entries that the player has read, with the large pictures between them.</summary>
    List<BaseCommon> MoveEntriesIntoColumn()
    {
        BaseCommon[] readEntries = [.. ReadEntries.Select(window => window.Get<BaseCommon>()!)];
        // Move the current entry, with its parent CurrentPlace, into the area that the player can scroll.
        MoveUntilLogCloses(CurrentPlace, parent: Content);
        var column = new List<BaseCommon>();
        // Move the entries that the player has read into Backlog, the object for the column above the current entry.
        foreach (var entry in readEntries)
        {
            AddPictureBefore(entry);
            MoveUntilLogCloses(entry.Object, parent: Backlog);
            column.Add(entry);
        }
        var currentEntry = Entry!;
        AddPictureBefore(currentEntry);
        return column;

        void AddPictureBefore(BaseCommon entry)
        {
            if (!string.IsNullOrEmpty(entry.illustSymbol)) column.Add(MakePicture(entry.illustSymbol));
        }
    }

    static void PlaceAbove(BaseCommon entry, BaseCommon entryBelow)
    {
        var middleBelow = entryBelow.areaRect!.WorldPosition;
        // Calculate how far the middle of the entry's area is from the position of the entry.
        var offset = entry.areaRect!.WorldPosition - entry.Object.WorldPosition;
        float distance = (entryBelow.Height() + entry.Height()) / 2;
        entry.Object.WorldPosition = new(middleBelow.X - offset.X, middleBelow.Y + distance - offset.Y, middleBelow.Z);
    }

    /// <summary>Moves an object to another parent until the log closes.</summary>
    void MoveUntilLogCloses(SceneObject movedObject, SceneObject parent)
    {
        movedObjects.Add(new(movedObject, movedObject.Parent!, movedObject.SiblingIndex, movedObject.Position));
        movedObject.SetParent(parent, keepWorld: false);
        movedObject.Position = Vector3.Zero;
    }

    void RestoreMovedObjects()
    {
        foreach (var (movedObject, parent, index, position) in movedObjects.AsEnumerable().Reverse())
        {
            movedObject.SetParent(parent, keepWorld: false);
            movedObject.SiblingIndex = index;
            movedObject.Position = position;
        }
        movedObjects.Clear();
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

    /// <summary>Stops the voice of an old entry if the player has just replayed it.</summary>
    static void VoiceStopAndAnimStopIf(SceneObject entry)
    {
        if (entry.Get<TalkBase>() is not { bVoicePlay: true } talk) return;
        talk.StopVoiceIcon();
        SoundSystem.Instance.StopVoice(talk.voiceName!);
    }
}
