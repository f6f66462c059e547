using System.Numerics;
using Quorlane.Client.Script;

namespace Quorlane.Client.Story;

// This part of the class moves entries into the log when the player has read them.
public sealed partial class DramaLogManager
{
    /// <summary>Entries and figures are hidden by moving them this far to the right.</summary>
    internal const float OutOfSight = 1000;
    const int HideLogOption = 1;
    const float SlideTime = 0.132f;
    const float GapBetweenEntries = 20;

    /// <summary>The older entries: all that the player has read, except the last one. They are in the order of the story.</summary>
    internal List<SceneObject> logbuffer { get; } = [];
    /// <summary>Whether the figure of the last speaker is moving aside for the next speaker.</summary>
    internal bool isFigureMovingAside { get; set; }
    /// <summary>The bit flags that the script has set for the next entry. With <see cref="HideLogOption"/>, the older entries stay hidden.</summary>
    internal int nextEntryOptions { get; private set; }

    /// <summary>The object that contains the newest entry of the log. This entry stands just above the current one.</summary>
    SceneObject PlaceOfNewestLogEntry => Before;

    /// <summary>The entry that the player has read most recently; null if there is none.</summary>
    BaseCommon? LastReadEntry => PlaceOfNewestLogEntry.GetBelow<BaseCommon>(includeInactive: false).FirstOrDefault();

    /// <summary>All entries that the player has read, in the order of the story.</summary>
    SceneObject[] ReadEntries => LastReadEntry is { } lastReadEntry ? [.. logbuffer, lastReadEntry.Object] : [.. logbuffer];

    public void SetNextOption(int option) => nextEntryOptions = option;

    /// <summary>Copies the current entry into the log. The next entry then appears just below the copy.</summary>
    /// <returns>The copy; null if there is no current entry.</returns>
    public SceneObject? CreateTalkLog()
    {
        if (Entry is not { } currentEntry) return null;
        FinishMovements(currentEntry);
        bool hidesOlderEntries = (nextEntryOptions & HideLogOption) != 0;
        // Move the newest entry of the log up to the older entries, because the current entry now takes its place.
        if (LastReadEntry is { } lastReadEntry) MoveToOlderEntries(lastReadEntry, hidesOlderEntries);
        if (!hidesOlderEntries) UnhideOlderEntries();
        var newestLogEntry = CopyIntoLog(currentEntry);
        currentEntry.voiceName = "";
        MakeRoomFor(newestLogEntry);
        // The option only counts for one entry.
        nextEntryOptions &= ~HideLogOption;
        return newestLogEntry.Object;
    }

    /// <summary>Copies an entry into the log, because its own object is used again for the next entry.</summary>
    BaseCommon CopyIntoLog(BaseCommon entry)
    {
        var copy = entry.Object.Copy(parent: PlaceOfNewestLogEntry);
        copy.Position = entry.Object.Position;
        copy.Scale = entry.Object.Scale;
        copy.Active = true;
        // BaseCommon is the base class of all entries, such as speeches and pictures.
        var newestLogEntry = copy.Get<BaseCommon>()!;
        newestLogEntry.SetVisible(true);
        newestLogEntry.illustSymbol = entry.illustSymbol;
        newestLogEntry.voiceName = entry.voiceName;
        newestLogEntry.CopyFrom(entry, wasAlreadyInLog: false);
        return newestLogEntry;
    }

    /// <summary>Ends all movements of the entry, and stores its voice, so that the player can hear it in the log.</summary>
    void FinishMovements(BaseCommon entry)
    {
        StopWindowShake();
        EndMood();
        talk.window.FinishTweens();
        entry.voiceName = Voices.TakeNext() ?? entry.voiceName;
    }

    internal void ClearLog()
    {
        foreach (var window in PlaceOfNewestLogEntry.Children.Concat(logbuffer).ToArray()) window.Destroy();
        logbuffer.Clear();
        backlogMode = false;
    }

    /// <summary>Moves the older entries that were hidden back onto the screen.</summary>
    void UnhideOlderEntries()
    {
        foreach (var window in logbuffer)
            if (window.Position.X >= OutOfSight) window.Position -= new Vector3(OutOfSight, 0, 0);
    }

    static void Hide(SceneObject window)
    {
        if (window.Position.X < OutOfSight) window.Position += new Vector3(OutOfSight, 0, 0);
    }

    /// <summary>Moves all older entries up if the newest entry of the log would cover them.</summary>
    void MakeRoomFor(BaseCommon newestLogEntry)
    {
        if (logbuffer is not [.., var entryAbove]) return;
        float missingSpace = UpperEdge(newestLogEntry) + GapBetweenEntries - LowerEdge(entryAbove.Get<BaseCommon>()!);
        if (missingSpace <= 0) return;
        foreach (var window in logbuffer) window.Position += new Vector3(0, missingSpace, 0);

        static float UpperEdge(BaseCommon entry) => entry.SolidPart.WorldPosition.Y + BaseCommon.GetRealHeight(entry.SolidPart) / 2;
        static float LowerEdge(BaseCommon entry) => entry.SolidPart.WorldPosition.Y - BaseCommon.GetRealHeight(entry.SolidPart) / 2;
    }

    /// <summary>Copies the newest entry of the log to the older entries, and deletes the original. This makes room for a newer entry.</summary>
    void MoveToOlderEntries(BaseCommon previous, bool isHidden)
    {
        var window = Layouts.Create("drama/" + previous.GetType().Name, null);
        DramaBackLogCanvas.Instance.AtachCanvasChild(window);
        var copy = window.Get<BaseCommon>()!;
        copy.Layer = BaseCommon.LAYER.LAYER_BACKLOG;
        copy.SetVisible(true);
        copy.voiceName = previous.voiceName;
        copy.CopyFrom(previous, wasAlreadyInLog: true);
        window.Position = previous.Object.Position;
        copy.illustSymbol = previous.illustSymbol;
        logbuffer.Add(window);
        if (isHidden) Hide(window);
        previous.Object.DestroyNow();
    }

    /// <summary>Hides the copy of a picture in the log while the picture itself is still visible behind the log.</summary>
    internal void HideCopyOfPictureBehindLog(IllustBase copy)
    {
        bool isPictureBehindLog = entryOfPictureBehindLog != null;
        if (!isPictureBehindLog) return;
        entryOfPictureBehindLog = copy.Object;
        copy.VisibleCtrl.Active = false;
    }

    /// <summary>Moves the figure of the last speaker to the right, to make room for the next speaker.</summary>
    /// <param name="lastSpeech">The newest speech in the log, which still shows the figure of its speaker.</param>
    internal void MoveFigureAside(TalkBase lastSpeech)
    {
        string symbol = lastSpeech.GetActorSymbol();
        var speaker = ScenarioScriptManager.Instance.FindProductionDramaCharacter(symbol);
        if (speaker == null) return;
        var placeOnRight = GetTalkerPositionVector(symbol, speaker, BaseCommon.TALK_FACE_TYPE.TALK_RIGHT, lastSpeech);
        // Find the figure of the speaker. All other figures are inactive, or outside the screen.
        var visibleFigures = lastSpeech.characters.Children.Where(figure => figure.ActiveInTree && figure.Position.X < OutOfSight);
        foreach (var figure in visibleFigures)
        {
            lastSpeech.SetVisibleNamePanel(false);
            SlideFigureAside(figure, placeOnRight);
        }
    }

    void SlideFigureAside(SceneObject figure, Vector2 target)
    {
        if (ScenarioScriptManager.Instance.IsFastMode())
        {
            figure.Position = new(target, 0);
            return;
        }
        isFigureMovingAside = true;
        figure.MoveTo(target.X, target.Y, SlideTime, Ease.OutQuint).Ended.Finally(() => isFigureMovingAside = false);
    }
}
