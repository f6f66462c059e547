using System.Numerics;

namespace Quorlane.Client.Story;

/// <summary>Something in the log of a story: a window, a narration, a picture or a film.</summary>
public abstract class BaseCommon : Component
{
    /// <summary>It plays, or it is a copy to look back at.</summary>
    public enum LAYER { LAYER_CURRENT, LAYER_BACKLOG }

    /// <summary>Where whoever speaks stands, or what there is in place of words.</summary>
    public enum TALK_FACE_TYPE { TALK_NOFACE, TALK_CENTER, TALK_LEFT, TALK_RIGHT, TALK_NARRATION, TALK_MOVIE, TALK_ILLUST, TALK_BOSS }

    /// <summary>What a picture's height has that the log does not move by.</summary>
    const float PictureMargin = 120;

    static readonly Vector3 outOfSight = new(1000, 0, 0);

    protected string text = "";
    protected bool ready, logtype;
    [Authored] protected TALK_FACE_TYPE faceType = TALK_FACE_TYPE.TALK_RIGHT;
    protected Sprite? sprite;

    public SceneObject VisibleCtrl { get; set; } = null!;
    public Label? WindowsText { get; set; }
    /// <summary>The part whose size and place count in the log.</summary>
    public SceneObject? areaRect { get; set; }

    [NotAuthored] public LAYER Layer { get; set; }
    public string? voiceName { get; set; }
    public string? illustSymbol { get; set; }
    /// <summary>What lay over the place when the window was read.</summary>
    public Sprite? bg2Sprite { get; set; }

    /// <summary>What others may not cover: the paper with its words, or its picture.</summary>
    public abstract SceneObject Paper { get; }

    /// <summary>It has its words or its picture, and may be shown.</summary>
    public virtual bool IsReady => ready;
    public bool IsVisible { get; private set; } = true;
    public bool IsTalkType => faceType <= TALK_FACE_TYPE.TALK_RIGHT;

    /// <summary>A picture has been looked at when it is ready, and needs no tap.</summary>
    public virtual bool GoesOnByItself => false;

    /// <summary>How much room it takes in the log.</summary>
    public abstract float Height();
    /// <summary>How far the log moves when it has been read.</summary>
    public virtual float Way => MathF.Max(Height() / 2 - PictureMargin, 1);

    /// <summary>Becomes a copy of another of its kind that was read.</summary>
    /// <param name="isOld">It scrolls away with the others. Else it is the last one, just above the next.</param>
    public abstract void CopyFrom(BaseCommon read, bool isOld);
    public virtual Sprite? GetFaceSprite() => sprite;

    public virtual void SetVisible(bool v) => VisibleCtrl.Active = IsVisible = v;
    public virtual string GetText() => text;
    /// <param name="noEffect">The words stand there at once.</param>
    public virtual void SetText(string str, bool noEffect) => text = str;

    public TALK_FACE_TYPE GetFaceType() => faceType;

    /// <param name="lt">It is a copy to look back at, which shows without any effects.</param>
    public virtual void SetFaceType(TALK_FACE_TYPE fType, bool lt, Sprite? spr)
    {
        faceType = fType;
        logtype = lt;
        sprite = spr;
    }

    public void SetLogType(bool bl) => logtype = bl;

    /// <summary>The height that is seen.</summary>
    public static float GetRealHeight(SceneObject? obj) => obj?.Rect is { } rect ? rect.Size.Y * obj.Scale.Y : 0;
    public void SetOutofDispArea() => Object.Position = outOfSight;
}
