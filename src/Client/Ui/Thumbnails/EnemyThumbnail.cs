namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>The icon with the face of a monster or a character, for example in the list that shows who acts next.</summary>
public sealed class EnemyThumbnail : Component, ILateUpdate
{
    bool dirty_;
    string? thumbnail_;
    int xid_;

    /// <summary>The parts of the icon; null until it has been created.</summary>
    public EnemyThumbnailImpl? Impl { get; private set; }

    /// <summary>The part of the sprite's name after "UI_Face_", which stands for the monster or character.</summary>
    [NotAuthored]
    public string? Thumbnail
    {
        get => thumbnail_;
        set
        {
            thumbnail_ = value;
            dirty_ = true;
        }
    }

    /// <summary>The id that distinguishes monsters of the same kind.</summary>
    [NotAuthored]
    public int XID
    {
        get => xid_;
        set
        {
            xid_ = value;
            dirty_ = true;
        }
    }

    /// <summary>Redraws the icon if a property has changed. If several properties change in a frame, the icon is only redrawn once.</summary>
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
        Impl.Container.Active = true;
        Impl.FaceImage.Object.Active = true;
        if (thumbnail_ != null) Impl.FaceImage.Sprite = IconManager.GetCharaIcon($"UI_Face_{thumbnail_}") ?? IconManager.GetCharaIcon("debugicon");
    }
}

/// <summary>The parts of a monster's icon.</summary>
public sealed class EnemyThumbnailImpl : Component
{
    public SceneObject Container { get; set; } = null!;
    public Image FaceImage { get; set; } = null!;
}
