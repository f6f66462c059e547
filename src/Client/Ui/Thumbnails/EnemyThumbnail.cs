namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>The face of a monster, or of a character when no monster has that name.</summary>
public sealed class EnemyThumbnail : Component, ILateUpdate
{
    bool dirty_;
    string? thumbnail_;
    int xid_;

    /// <summary>The look, once the object has come to life.</summary>
    public EnemyThumbnailImpl? Impl { get; private set; }

    /// <summary>The creature's name in files.</summary>
    [NotAuthored]
    public string? Thumbnail
    {
        get => thumbnail_;
        set { thumbnail_ = value; dirty_ = true; }
    }

    /// <summary>Which one of several alike it is.</summary>
    [NotAuthored]
    public int XID
    {
        get => xid_;
        set { xid_ = value; dirty_ = true; }
    }

    /// <summary>Turn panels change names often; only the last one of a frame is drawn.</summary>
    public void LateUpdate()
    {
        if (!dirty_) return;
        dirty_ = false;
        Redraw();
    }

    protected override void OnCreate() => Impl = MenuTemplate.Place("EnemyThumbnail", Object)?.Get<EnemyThumbnailImpl>();

    void Redraw()
    {
        if (Impl == null) return;
        Impl.Container.Active = Impl.FaceImage.Object.Active = true;
        if (thumbnail_ != null) Impl.FaceImage.Sprite = IconManager.GetCharaIcon($"UI_Face_{thumbnail_}") ?? IconManager.GetCharaIcon("debugicon");
    }
}

/// <summary>The parts of a monster's icon.</summary>
public sealed class EnemyThumbnailImpl : Component
{
    public SceneObject Container { get; set; } = null!;
    public Image FaceImage { get; set; } = null!;
}
