using Quorlane.Client.Features.Dispatch;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>This part of the class draws the character as a small icon, in layers: the frame, the face and the marks.</summary>
public sealed partial class CharacterThumbnail
{
    const float FaceSize = 112;
    /// <summary>The lowest rank that is highlighted.</summary>
    const int HighRank = 5;

    CallbackGraphics? charRenderer_, topRenderer_;
    CharacterThumbnailImpl? card;
    SceneObject? terrainGlow;
    Sprite? face;

    /// <summary>Whether the rank is shown. New characters show the mark "new" in its place.</summary>
    internal bool ShowsRank => Available && PartyStatus!.Rank > 0 && !IsNew;
    /// <summary>Whether the terrain is shown. Characters that only serve as materials have no terrain.</summary>
    internal bool ShowsTerrain => EnableTerrain && Available && PartyStatus!.Terrain != dg.terrain.Index.NONE;
    /// <summary>The text for the rank. A high rank is highlighted with a colour.</summary>
    internal string RankText => PartyStatus!.Rank >= HighRank ? $"<color=#45f8ff>{PartyStatus.Rank}</color>" : $"{PartyStatus.Rank}";
    internal string StarsName => $"Ui_Icon_ItemIconStar_{(PartyStatus!.LimitBreak ? "Awakening" : "Normal")}_0{PartyStatus.GetRarity()}";
    internal bool ShowsLock => ShowLock && Available && PartyStatus!.Lock;
    internal Sprite? OverlayMark => OverlayState == OverlayStateType.None ? null : UiSprite($"Ui_Icon_Text_{OverlayState}");
    internal string? OverlayText => OverlayState switch
    {
        OverlayStateType.Rankupable => Words.Of(CHARACTER_THUMBNAIL__TEXT_RANKUPABLE),
        OverlayStateType.Unrankupable => Words.Of(CHARACTER_THUMBNAIL__TEXT_UNRANKUPABLE),
        _ => null,
    };
    internal bool GlowsWithTerrain => ShowTerrainMatchEffect_ && Available && PartyStatus!.IsBestMatchDungeon;

    protected override void MakeLayers()
    {
        if (Mode == ViewMode.Large) return;
        charRenderer_ = MakeLayer("Char", mesh => Add(mesh, face, 0, 0, Dimmed(Color), FaceSize / (face?.Size.X ?? FaceSize)));
        topRenderer_ = MakeLayer("Top", DrawMarks);
    }

    void ShowCard()
    {
        card ??= MenuTemplate.Place("CharcterThumbnailLarge", Object)?.Get<CharacterThumbnailImpl>();
        card?.Show(this);
    }

    void ShowIcon()
    {
        face = Available ? FindFace(PartyStatus!) : null;
        charRenderer_!.Source = face?.Texture;
        MarkDirty();
        charRenderer_.MarkDirty();
        topRenderer_!.MarkDirty();
        ShowTerrainGlow();
        WriteTexts();
    }

    static Sprite? FindFace(PartyStatus who) => IconManager.GetCharaIcon(who.FaceThumbnail ?? "") ?? IconManager.GetCharaIcon("debugicon");

    void WriteTexts()
    {
        var who = Available ? PartyStatus : null;
        // ViewMode.Easy is the simplest icon, which never shows a level.
        bool showsLevel = who != null && Mode != ViewMode.Easy && EnableLevel;
        Write("Level", showsLevel ? $"Lv{who!.GetLevel()}" : null);
        WriteCount(who != null && ShowNumber ? $"x{Count}" : null);
        Write("Rank", ShowsRank ? RankText : null);
        // The text "OnName" is a name that covers the icon.
        Write("OnName", who != null && ShowOnName ? ShortNameOf(who) : null);
        Write("Reason", ReasonText);
        Write("Overlay", who == null ? null : OverlayText);
    }

    /// <summary>Returns the name for the character's icon. Characters without a short name have their full name there.</summary>
    static string ShortNameOf(PartyStatus who) => who.IconName == "" ? who.Name : who.IconName;

    /// <summary>Shows or hides the glow for a matching terrain, which is only created when it is first needed.</summary>
    void ShowTerrainGlow()
    {
        if (terrainGlow == null && GlowsWithTerrain)
        {
            terrainGlow = MenuTemplate.PlacePart("ThumbnailTexts", "TerrainGlow", Object);
            // At this index, the glow lies over the face, but under the marks.
            if (terrainGlow != null) terrainGlow.SiblingIndex = 1;
            return;
        }
        if (terrainGlow != null) terrainGlow.Active = GlowsWithTerrain;
    }

    protected override void Populate(UiMesh mesh)
    {
        if (Available && Mode != ViewMode.Large) Add(mesh, UiSprite(Frame), 0, 0, FrameColor);
    }

    /// <summary>Returns the lowest bit flag that is set; None if no flag is set.</summary>
    static Stat LowestOf(Stat flags) => (Stat)((int)flags & -(int)flags);

    void DrawMarks(UiMesh mesh)
    {
        if (!Available || PartyStatus is not { } who) return;
        Show(who.Awaked, "Ui_ThumbnuilBg_Awakening", 0, 0, Dimmed(Color));
        Show(Checked, Plate, 0, 0, Theme.Color("thumb-chosen"));
        Show(ReasonText != null, "Ui_Thumbnail_Veil", 0, 0, Color);
        Show(EnableRarity, StarsName, -44, -42, Dimmed(Color));
        // Show the guest mark on icons with all details, unless Status also has a lower flag, such as Playing.
        bool hasAllDetails = Mode == ViewMode.Max;
        bool showsGuestMark = hasAllDetails && LowestOf(Status) == Stat.Guest;
        Show(showsGuestMark, "Ui_Icon_StatImage_guest", 46, -27, Color);
        Show(ShowsRank, "UI_StatusIconCrown", -48, 18, Color);
        Show(IsNew, "Ui_Icon_StatImage_new", -40, 20, Color);
        Show(ShowPublic && who.IsCharaPublic, "Ui_Icon_StatImage_public", 46, -27, Color);
        // Show whether the character can raise another one's rank, at a place where the mark hides neither the mouth nor the stars.
        Add(mesh, OverlayMark, 16, -62, Color);
        Show(ShowsTerrain, $"Ui_Icon_ItemAreaIcon_{who.Terrain}", 46, 6, Dimmed(Color));
        // Despite its name, EnableTerrain also decides whether the class is shown.
        if (EnableTerrain) Add(mesh, IconManager.GetClassIcon(who.classIndex), 44, 40, Dimmed(Color), 0.6f);
        Show(ShowsLock, "Ui_Icon_ItemIconLock", -49, -12, Color);

        void Show(bool isShown, string name, float x, float y, Color color)
        {
            if (isShown) Add(mesh, UiSprite(name), x, y, color);
        }
    }

    string? WordsFor(DisableStateType reason) => reason switch
    {
        DisableStateType.LevelShortage => Words.Of(CHARCTER_SELECT_BASE_BORAD__TEXT_LEVEL_SHORTAGE),
        DisableStateType.Impossible => Words.Of(CHARCTER_SELECT_BASE_BORAD__TEXT_IMPOSSIBLE),
        DisableStateType.Organization => Words.Of(CHARCTER_SELECT_BASE_BORAD__TEXT_ORGANIZATION),
        DisableStateType.Search => GroundDispatchUtil.CoverTextOf(PartyStatus!.GetPlayingStatus()),
        DisableStateType.Public => Words.Of(CHARCTER_SELECT_BASE_BORAD__TEXT_PUBLIC),
        _ => null,
    };
}
