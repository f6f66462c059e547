using Quorlane.Client.Assets;

namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>The card of a character: a large picture with the level, the attack, the defence and icons for the character's state.</summary>
public sealed class CharacterThumbnailImpl : Component, IUpdate
{
    /// <summary>Seconds for which a card shows each icon for the character's state. All cards switch to the next icon at the same time.</summary>
    const float AnimationDuration = 2;
    /// <summary>An icon fades in during this part of <see cref="AnimationDuration"/>, and fades out during an equally long part.</summary>
    const float FadePart = 0.125f;

    /// <summary>The names of the icons for the character's state, one for each bit of <see cref="CharacterThumbnail.Stat"/>.</summary>
    static readonly string[] stateIconNames =
        ["team1", "team2", "team3", "team4", "team5", "team6", "team7", "team8", "playing", "new", "guest", "friend", "guild", "public", "haken", "hospital"];

    readonly List<string> stateIcons = [];
    string? picture;

    /// <summary>The object with all parts of the card. Hidden if there is no character, or if its level is 0.</summary>
    public SceneObject Container { get; set; } = null!;
    public GradationImage BaseImage { get; set; } = null!;
    public Image RarityLine { get; set; } = null!;
    public Image FaceImage { get; set; } = null!;
    public Image RarityStarImage { get; set; } = null!;
    public Image TacticalZoneImage { get; set; } = null!;
    public Image TypeIcon { get; set; } = null!;
    public SceneObject TerrainMatchEffect { get; set; } = null!;
    public SceneObject RankImage { get; set; } = null!;
    public Label RankText { get; set; } = null!;
    /// <summary>Shows one icon for the character's state, for example the number of its team.</summary>
    public Image OrganizationIcon { get; set; } = null!;
    public SceneObject LockMark { get; set; } = null!;
    /// <summary>The mark that shows whether this character can raise the rank of another one.</summary>
    public Image OverlayMark { get; set; } = null!;
    public Label OverlayText { get; set; } = null!;

    /// <summary>The strip behind the level, the attack and the defence.</summary>
    public SceneObject LargeLevelBg { get; set; } = null!;
    /// <summary>The strip behind the level of a featured character, such as a main prize of a lottery.</summary>
    public SceneObject LargeLevelPickupBg { get; set; } = null!;
    public Label LevelText { get; set; } = null!;
    public Label StatusText { get; set; } = null!;
    public Label NumberText { get; set; } = null!;

    public SceneObject NotSelectFrame { get; set; } = null!;
    public Label ReasonText { get; set; } = null!;
    public SceneObject CharacterCheckMark { get; set; } = null!;
    public SceneObject CursorImage { get; set; } = null!;

    internal void Show(CharacterThumbnail icon)
    {
        Container.Active = icon.Available && icon.PartyStatus!.GetLevel() > 0;
        stateIcons.Clear();
        if (!Container.Active) return;
        var who = icon.PartyStatus!;
        BaseImage.GradationParam = ResourceCache.LoadSync<GradationImageParam>("shader", who.Awaked ? "ThumbnuilBg_Awakening" : "ThumbnuilBg_Normal");
        RarityLine.Sprite = IconManager.GetUiICon($"Frame{who.GetRarity()}");
        ShowPicture(who.Thumbnail);
        ShowMarks(icon, who);
        ShowLevelAndNumbers(icon, who);
        NotSelectFrame.Active = icon.IsOutOfReach;
        ReasonText.Text = icon.ReasonText ?? "";
        CharacterCheckMark.Active = icon.Checked;
        // Active means that the icon is marked as the selected one.
        CursorImage.Active = icon.Active;
        FindStateIcons(icon.Status);
        ShowStateIcon();
    }

    /// <summary>Shows the stars, the terrain, the class, the rank and other marks.</summary>
    void ShowMarks(CharacterThumbnail icon, PartyStatus who)
    {
        Set(RarityStarImage, icon.EnableRarity ? IconManager.GetUiICon(icon.StarsName) : null);
        Set(TacticalZoneImage, icon.ShowsTerrain ? IconManager.GetTerrainIcon(who.Terrain) : null);
        // Despite its name, EnableTerrain also decides whether the class is shown.
        Set(TypeIcon, icon.EnableTerrain ? IconManager.GetClassIcon(who.classIndex) : null);
        TerrainMatchEffect.Active = icon.GlowsWithTerrain;
        RankImage.Active = icon.ShowsRank;
        RankText.Text = icon.RankText;
        LockMark.Active = icon.ShowsLock;
        Set(OverlayMark, icon.OverlayMark);
        OverlayText.Text = icon.OverlayText ?? "";
    }

    void ShowLevelAndNumbers(CharacterThumbnail icon, PartyStatus who)
    {
        // Show the usual background of the level, or the special one for featured characters ("pickup", misspelled "Picjup").
        LargeLevelBg.Active = icon.ShowLevelBg && !icon.ShowPicjupLevelBg;
        LargeLevelPickupBg.Active = icon.ShowPicjupLevelBg;
        LevelText.Text = icon.EnableLevel ? $"Lv{who.GetLevel()}" : "";
        StatusText.Text = Words.Of(MESSAGE_MD_COMMON.CHARACTER_THUMBNAIL__TEXT_STATUS,
            ("attack", who.GetAllPhysicalAttack()), ("defence", who.GetAllPhysicalDefence()));
        NumberText.Text = icon.ShowNumber ? $"x{icon.Count}" : "";
    }

    /// <summary>Finds the icons for the character's state, one for each flag that is set.</summary>
    void FindStateIcons(CharacterThumbnail.Stat state)
    {
        for (int bit = 0; bit < stateIconNames.Length; bit++)
        {
            bool isSet = ((int)state >> bit & 1) != 0;
            if (isSet) stateIcons.Add(stateIconNames[bit]);
        }
        // Despite its name, OrganizationIcon shows all these icons, one after the other.
        OrganizationIcon.Object.Active = stateIcons.Count > 0;
    }

    public void Update()
    {
        if (stateIcons.Count > 1) ShowStateIcon();
    }

    /// <summary>Shows an icon for the character's state. Several icons take turns, and fade in and out.</summary>
    void ShowStateIcon()
    {
        if (stateIcons.Count == 0) return;
        double turns = Clock.Now / AnimationDuration;
        string icon = stateIcons[(int)turns % stateIcons.Count];
        float passedPart = (float)(turns % 1);
        float partToNearestSwitch = Math.Min(passedPart, 1 - passedPart);
        float opacity = stateIcons.Count == 1 ? 1 : Math.Clamp(partToNearestSwitch / FadePart, 0, 1);
        OrganizationIcon.Sprite = IconManager.GetUiICon("Ui_Icon_StatImage_" + icon);
        OrganizationIcon.Color = Color.White.WithAlpha(opacity);
    }

    void ShowPicture(string? name)
    {
        if (picture == name) return;
        picture = name;
        FaceImage.Object.Active = name != null;
        if (name != null) FaceImage.Show(ResourceCache.LoadAndRefCountEx<Sprite>(name, Object));
    }

    static void Set(Image image, Sprite? sprite)
    {
        image.Object.Active = sprite != null;
        image.Sprite = sprite;
    }
}
