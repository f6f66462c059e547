using System.Numerics;

namespace Quorlane.Client.Story;

/// <summary>An entry in the log of a story: a speech, a narration, a picture or a film.</summary>
public abstract class BaseCommon : Component
{
    /// <summary>Whether an entry is playing, or is a copy in the log that the player can read again.</summary>
    public enum LAYER { LAYER_CURRENT, LAYER_BACKLOG }

    /// <summary>Where the speaker stands, or what the entry has in place of a speech.</summary>
    public enum TALK_FACE_TYPE { TALK_NOFACE, TALK_CENTER, TALK_LEFT, TALK_RIGHT, TALK_NARRATION, TALK_MOVIE, TALK_ILLUST, TALK_BOSS }

    /// <summary>How much less the log moves than half the height of a picture.</summary>
    const float PictureMargin = 120;

    static readonly Vector3 outOfSight = new(1000, 0, 0);

    protected string text = "";
    protected bool ready;
    /// <summary>Whether the entry is a copy in the log that the player has read.</summary>
    protected bool isInLog;
    [Authored] protected TALK_FACE_TYPE faceType = TALK_FACE_TYPE.TALK_RIGHT;
    protected Sprite? sprite;

    public SceneObject VisibleCtrl { get; set; } = null!;
    public Label? WindowsText { get; set; }
    /// <summary>The part whose size and position say how much space the entry takes in the log.</summary>
    public SceneObject? areaRect { get; set; }

    [NotAuthored] public LAYER Layer { get; set; }
    public string? voiceName { get; set; }
    public string? illustSymbol { get; set; }
    /// <summary>The picture that lay over the place when the player read the entry.</summary>
    public Sprite? bg2Sprite { get; set; }

    /// <summary>The part that other entries must not cover: the card with its words, or the picture.</summary>
    public abstract SceneObject Paper { get; }

    /// <summary>Whether the words or the picture of the entry are there, so that the story can go on.</summary>
    public virtual bool IsReady => ready;
    public bool IsVisible { get; private set; } = true;
    public bool IsTalkType => faceType <= TALK_FACE_TYPE.TALK_RIGHT;

    /// <summary>Whether the story goes on without a tap when the entry is ready. That is so for pictures and films.</summary>
    public virtual bool GoesOnByItself => false;

    /// <summary>Returns the height that the entry takes in the log.</summary>
    public abstract float Height();
    /// <summary>How far the log moves up when the player has read the entry.</summary>
    public virtual float Way => MathF.Max(Height() / 2 - PictureMargin, 1);

    /// <summary>Makes this entry a copy of another one that the player has read.</summary>
    /// <param name="isOld">Whether the copy scrolls away with the older entries. Otherwise it stands just above the next entry.</param>
    public abstract void CopyFrom(BaseCommon read, bool isOld);
    public virtual Sprite? GetFaceSprite() => sprite;

    public virtual void SetVisible(bool v)
    {
        IsVisible = v;
        VisibleCtrl.Active = v;
    }

    public virtual string GetText() => text;
    /// <param name="noEffect">Whether all words appear at once.</param>
    public virtual void SetText(string str, bool noEffect) => text = str;

    public TALK_FACE_TYPE GetFaceType() => faceType;

    /// <param name="isInLog">Whether the entry is a copy in the log, which appears without effects.</param>
    public virtual void SetFaceType(TALK_FACE_TYPE ft, bool isInLog, Sprite? spr)
    {
        faceType = ft;
        this.isInLog = isInLog;
        sprite = spr;
    }

    public void SetLogType(bool isCopyInLog) => isInLog = isCopyInLog;

    /// <summary>Returns the height of an object as the player sees it, which depends on its scale.</summary>
    public static float GetRealHeight(SceneObject? obj) => obj?.Rect is { } rect ? rect.Size.Y * obj.Scale.Y : 0;
    public void SetOutofDispArea() => Object.Position = outOfSight;
}
