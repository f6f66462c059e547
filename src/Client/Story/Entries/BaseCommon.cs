namespace Quorlane.Client.Story;

/// <summary>Something in the log of a story: a window, a narration, a picture or a film.</summary>
public abstract class BaseCommon : Component
{
    public enum LAYER { LAYER_CURRENT, LAYER_BACKLOG }

    /// <summary>Where whoever speaks stands.</summary>
    public enum TALK_FACE_TYPE { TALK_NOFACE, TALK_CENTER, TALK_LEFT, TALK_RIGHT }

    public SceneObject VisibleCtrl { get; set; } = null!;
    public Label? WindowsText { get; set; }

    protected string text = "";
    protected bool ready, logtype;
    protected TALK_FACE_TYPE faceType = TALK_FACE_TYPE.TALK_RIGHT;
    protected Sprite? sprite;

    public LAYER Layer { get; set; }
    public bool IsReady => ready;
    public bool IsVisible { get; private set; }

    /// <summary>How much room it takes in the log.</summary>
    public abstract float Height();
    public virtual Sprite? GetFaceSprite() => null;

    public virtual void SetVisible(bool v) => VisibleCtrl.Active = IsVisible = v;
    public virtual string GetText() => text;
    public virtual void SetText(string str, bool noEffect) => text = str;

    public TALK_FACE_TYPE GetFaceType() => faceType;
    public virtual void SetFaceType(TALK_FACE_TYPE fType, bool lt, Sprite? spr) => (faceType, logtype, sprite) = (fType, lt, spr);
}
