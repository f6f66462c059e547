using Quorlane.Client.Characters;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>
/// A character as a square icon: the face, stars, terrain and class, marks, and why it cannot be chosen. The large view, badges of several parties
/// and the signs for rank-ups are still to come.
/// </summary>
[Pending]
public sealed class CharacterThumbnail : Thumbnail, ILateUpdate
{
    /// <summary>Why a character cannot be chosen.</summary>
    public enum DisableStateType { None, Name, Unknown, LevelShortage, Impossible, Organization, Search, Public }

    PartyStatus? partyStatus_;
    CallbackGraphics? charRenderer_, topRenderer_;
    Sprite? face;
    DisableStateType reason;
    bool dirty_;

    /// <summary>Whom it shows, if anybody.</summary>
    [NotAuthored]
    public PartyStatus? PartyStatus
    {
        get => partyStatus_;
        set => (partyStatus_, dirty_) = (value, true);
    }

    public bool EnableRarity { get; set; } = true;
    /// <summary>The terrain and the class.</summary>
    public bool EnableTerrain { get; set; } = true;
    public bool EnableLevel { get; set; } = true;
    public bool ShowLock { get; set; } = true;
    public bool ShowPublic { get; set; } = true;
    public bool IsNew { get; set; }
    public int Count { get; set; }

    /// <summary>Looks for reasons why the character cannot be chosen: it is away, in hospital, or in a party.</summary>
    public bool ShowNotSelectFrame { get; set; }
    public bool ShowNotSelectFrameButNotParty { get; set; }
    public bool LevelDeficitView_ { get; set; }
    /// <summary>A reason that the screen knows.</summary>
    public DisableStateType DisableState { get; set; }
    public bool Checked { get; set; }

    public bool Available => partyStatus_?.IsCharacterEnable() == true;

    protected override bool HasDetail => Available;
    protected override bool IsNotSelectable => reason != DisableStateType.None;
    protected override bool IsMarked => Active || Checked;

    public void LateUpdate()
    {
        if (dirty_) Redraw();
    }

    /// <summary>Shows the character as it is now.</summary>
    public void Redraw()
    {
        dirty_ = false;
        Initialize();
        reason = Available ? FindReason(partyStatus_!) : DisableStateType.None;
        face = Available ? IconManager.GetCharaIcon(partyStatus_!.FaceThumbnail ?? "") ?? IconManager.GetCharaIcon("debugicon") : null;
        charRenderer_!.Source = face?.Texture;
        foreach (var graphic in new Graphic[] { this, charRenderer_, topRenderer_! }) graphic.MarkDirty();
        Write("Level", Available && EnableLevel, $"Lv{partyStatus_?.GetLevel()}");
        WriteCount(Available && ShowNumber, $"x{Count}");
        Write("Rank", partyStatus_?.Rank > 0, $"{partyStatus_?.Rank}");
        Write("OnName", Available && ShowOnName, partyStatus_ is { IconName: "" } ? partyStatus_.Name : partyStatus_?.IconName);
        Write("Reason", WordsFor(reason) != 0, Words.Of(WordsFor(reason)));
    }

    protected override void OpenDetail() => GroundCharacterDetailBase.Open(partyStatus_!);

    protected override void MakeLayers()
    {
        charRenderer_ = MakeLayer("Char", mesh => Add(mesh, face, 0, 0, Dimmed(Color), 112 / (face?.Size.X ?? 112)));
        topRenderer_ = MakeLayer("Top", DrawMarks);
    }

    protected override void Populate(UiMesh mesh)
    {
        if (Available) Add(mesh, Mark(Frame), 0, 0, FrameColor);
    }

    void DrawMarks(UiMesh mesh)
    {
        if (!Available || partyStatus_ is not { } who) return;
        Show(Checked, Plate, 0, 0, Theme.Color("thumb-chosen"));
        Show(WordsFor(reason) != 0, "Ui_Thumbnail_Veil", 0, 0, Color);
        Show(EnableRarity, $"Ui_Icon_ItemIconStar_{(who.LimitBreak ? "Awakening" : "Normal")}_0{who.GetRarity()}", -44, -42, Dimmed(Color));
        Show(who.Rank > 0, "UI_StatusIconCrown", -48, 24, Color);
        Show(IsNew, "Ui_Icon_StatImage_new", -48, 24, Color);
        Show(ShowPublic && who.IsCharaPublic, "Ui_Icon_StatImage_public", 14, -44, Color);
        Show(EnableTerrain, $"Ui_Icon_ItemAreaIcon_{who.Terrain}", 44, -42, Dimmed(Color));
        if (EnableTerrain) Add(mesh, IconManager.GetClassIcon(who.classIndex), 44, 40, Dimmed(Color), 0.6f);
        Show(ShowLock && who.Lock, "Ui_Icon_ItemIconLock", -49, -10, Color);

        void Show(bool holds, string name, float x, float y, Color color)
        {
            if (holds) Add(mesh, Mark(name), x, y, color);
        }
    }

    DisableStateType FindReason(PartyStatus who) =>
        DisableState != DisableStateType.None ? DisableState
        : ShowOnName ? DisableStateType.Name
        : !ShowNotSelectFrame ? DisableStateType.None
        : LevelDeficitView_ ? DisableStateType.LevelShortage
        : who.IsSearch() ? DisableStateType.Search
        : who.IsInHospital() ? DisableStateType.Impossible
        : who.GetUnitId() > 0 && !ShowNotSelectFrameButNotParty ? DisableStateType.Organization
        : DisableStateType.None;

    static MESSAGE_MD_COMMON WordsFor(DisableStateType reason) => reason switch
    {
        DisableStateType.LevelShortage => CHARCTER_SELECT_BASE_BORAD__TEXT_LEVEL_SHORTAGE,
        DisableStateType.Impossible => CHARCTER_SELECT_BASE_BORAD__TEXT_IMPOSSIBLE,
        DisableStateType.Organization => CHARCTER_SELECT_BASE_BORAD__TEXT_ORGANIZATION,
        DisableStateType.Search => CHARCTER_SELECT_BASE_BORAD__TEXT_EXPLORE,
        DisableStateType.Public => CHARCTER_SELECT_BASE_BORAD__TEXT_PUBLIC,
        _ => 0,
    };
}
