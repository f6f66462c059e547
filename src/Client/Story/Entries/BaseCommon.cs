using System.Numerics;

namespace Quorlane.Client.Story;

/// <summary>An entry in the log of a story: a speech, a narration, a picture or a film.</summary>
public abstract class BaseCommon : Component
{
    /// <summary>LAYER_BACKLOG: an entry in the log that does not show the speaker's figure. LAYER_CURRENT: all other entries.</summary>
    public enum LAYER { LAYER_CURRENT, LAYER_BACKLOG }

    /// <summary>The kind of an entry, or the side of a speaker's figure. TALK_CENTER: an older speech in the log, with only a small face.</summary>
    public enum TALK_FACE_TYPE { TALK_NOFACE, TALK_CENTER, TALK_LEFT, TALK_RIGHT, TALK_NARRATION, TALK_MOVIE, TALK_ILLUST, TALK_BOSS }

    /// <summary>After a picture, the log moves up by half of the picture's height minus this margin. So a part of the picture stays visible.</summary>
    const float PictureMargin = 120;

    static readonly Vector3 outOfSight = new(1000, 0, 0);

    protected string text = "";
    protected bool ready;
    /// <summary>Whether this entry is in the log, because the player has already read it.</summary>
    protected bool isInLog;
    [Authored] protected TALK_FACE_TYPE faceType = TALK_FACE_TYPE.TALK_RIGHT;
    protected Sprite? sprite;

    public SceneObject VisibleCtrl { get; set; } = null!;
    public Label? WindowsText { get; set; }
    /// <summary>The object whose size and position define the space that the entry takes in the log.</summary>
    public SceneObject? areaRect { get; set; }

    [NotAuthored] public LAYER Layer { get; set; }
    public string? voiceName { get; set; }
    public string? illustSymbol { get; set; }
    /// <summary>Not used. The log does not show the picture that was over the background.</summary>
    public Sprite? bg2Sprite { get; set; }

    /// <summary>The visible part that other entries must not cover: the text box with the words, or the picture.</summary>
    public abstract SceneObject SolidPart { get; }

    /// <summary>Whether the entry is complete, so that the story can go on.</summary>
    public virtual bool IsReady => ready;
    public bool IsVisible { get; private set; } = true;
    public bool IsTalkType => faceType <= TALK_FACE_TYPE.TALK_RIGHT;

    /// <summary>Whether the story goes on without a tap as soon as the entry is complete. This is true for pictures and films.</summary>
    public virtual bool GoesOnByItself => false;

    /// <summary>Returns the height that the entry takes in the log.</summary>
    public abstract float Height();
    /// <summary>How far the log moves up when the player has read the entry.</summary>
    public virtual float AdvanceDistance => MathF.Max(Height() / 2 - PictureMargin, 1);

    /// <summary>Copies the content of an entry that the player has read into this entry of the log.</summary>
    /// <param name="wasAlreadyInLog">Whether the source was already in the log. False for the current entry, which becomes the newest one in the log.</param>
    public abstract void CopyFrom(BaseCommon source, bool wasAlreadyInLog);
    public virtual Sprite? GetFaceSprite() => sprite;

    public virtual void SetVisible(bool v)
    {
        IsVisible = v;
        VisibleCtrl.Active = v;
    }

    public virtual string GetText() => text;
    /// <param name="noEffect">Not used, because the words of an entry always appear together.</param>
    public virtual void SetText(string str, bool noEffect) => text = str;

    public TALK_FACE_TYPE GetFaceType() => faceType;

    /// <param name="isInLog">Whether the entry is a copy in the log, which appears without effects.</param>
    public virtual void SetFaceType(TALK_FACE_TYPE ft, bool isInLog, Sprite? face)
    {
        faceType = ft;
        this.isInLog = isInLog;
        sprite = face;
    }

    public void SetLogType(bool isCopyInLog) => isInLog = isCopyInLog;

    /// <summary>Returns the height of an object multiplied by its own scale; 0 if the object is null.</summary>
    public static float GetRealHeight(SceneObject? obj) => obj?.Rect is { } rect ? rect.Size.Y * obj.Scale.Y : 0;
    public void SetOutofDispArea() => Object.Position = outOfSight;
}
