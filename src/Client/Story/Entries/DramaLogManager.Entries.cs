namespace Quorlane.Client.Story;

// This part of the class owns the current entry. Its objects are reused, so the log keeps copies.
public sealed partial class DramaLogManager
{
    const float TALK_CURRENT_POS_Y = 280;

    internal TalkBase talk { get; private set; } = null!;
    internal NarrationBase narration { get; private set; } = null!;
    internal IllustBase illust { get; private set; } = null!;
    internal MovieBase movie { get; private set; } = null!;

    internal Font mainFont { get; } = Font.Find("medium") ?? Font.Default;
    internal Font divuFont { get; } = Font.Find("bold") ?? Font.Default;
    internal Font sabakiFont { get; } = Font.Find("bold") ?? Font.Default;
    internal Font narrationFont { get; set; } = Font.Find("bold") ?? Font.Default;

    /// <summary>The parent of all figures. <see cref="effects"/> is the parent of the 2D effects.</summary>
    internal SceneObject characters => talk.characters;
    internal SceneObject effects => talk.effects;

    /// <summary>Whether no entry of the scene has moved up into the log yet.</summary>
    bool IsFirstEntry => PlaceOfNewestLogEntry.Children.Count == 0 && logbuffer.Count == 0;

    void CreateEntries()
    {
        talk = Create<TalkBase>();
        narration = Create<NarrationBase>();
        illust = Create<IllustBase>();
        movie = Create<MovieBase>();
        narration.SetFont(narrationFont);

        T Create<T>() where T : BaseCommon
        {
            var entry = Layouts.Create("drama/" + typeof(T).Name, CurrentPlace);
            entry.Position = new(0, TALK_CURRENT_POS_Y, 0);
            entry.Active = false;
            return entry.Get<T>()!;
        }
    }

    /// <summary>Makes a narration, a picture or a film the current entry, and places it at this height.</summary>
    void BeginEntry(BaseCommon entry, BaseCommon.TALK_FACE_TYPE kind, float height)
    {
        CancelTalkVoice();
        // Other entries are counted when the entry before them moves into the log.
        if (IsFirstEntry) CountEntryInProgressBar();
        entry.Object.Position = new(0, height, 0);
        entry.Layer = BaseCommon.LAYER.LAYER_CURRENT;
        // Set the kind of the entry. Only speeches show the image of a face.
        entry.SetFaceType(kind, isInLog: false, face: null);
        StorePictureBeforeEntry(entry);
        ShowEntry(entry);
        entry.SetVisible(true);
        KeepEntryInPlaceUntilRead();
    }

    /// <summary>Called when a new entry has appeared. It moves up into the log when the player goes on.</summary>
    void KeepEntryInPlaceUntilRead()
    {
        HasEntryToMoveUp = true;
        moveDistance = 0;
    }

    /// <summary>Makes an entry the current one, and hides the entry before it.</summary>
    void ShowEntry(BaseCommon entry)
    {
        if (mainObject.IsAlive()) mainObject.Active = false;
        mainObject = entry.Object;
        mainObject.Active = true;
    }

    /// <summary>Stores which large picture has appeared before the entry, so that the log can show it there.</summary>
    void StorePictureBeforeEntry(BaseCommon entry)
    {
        entry.illustSymbol = newPictureSymbol;
        newPictureSymbol = null;
    }
}
