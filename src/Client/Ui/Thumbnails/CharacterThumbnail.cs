using Quorlane.Client.Features.Tutorial;

namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>
/// A character as a square icon or, in the mode <see cref="ViewMode.Large"/>, as a card with its picture: who it is, its marks, and why it cannot be
/// chosen. Screens set what shall show and then the character, or call <see cref="Redraw"/>.
/// </summary>
public sealed partial class CharacterThumbnail : Thumbnail, ILateUpdate
{
    /// <summary>How much shows: all but the level, the level too, also what the character is to the player, or a card with its picture.</summary>
    public enum ViewMode { Easy, Normal, Max, Large }

    /// <summary>What a character is to the player. On cards these signs take turns.</summary>
    [Flags]
    public enum Stat
    {
        None = 0, Team1 = 1, Team2 = 2, Team3 = 4, Team4 = 8, Team5 = 16, Team6 = 32, Team7 = 64, Team8 = 128,
        Playing = 256, New = 512, Guest = 1024, Friend = 2048, Guide = 4096, Public = 8192, Delivery = 16384, Hospital = 32768,
    }

    /// <summary>Why a character cannot be chosen.</summary>
    public enum DisableStateType { None, Name, Unknown, LevelShortage, Impossible, Organization, Search, Public }

    /// <summary>Whether a character of the same kind can raise another one's rank.</summary>
    public enum OverlayStateType { None, Rankupable, Unrankupable }

    bool dirty_;
    DisableStateType reason;

    /// <summary>Whom it shows, if anybody.</summary>
    [NotAuthored]
    public PartyStatus? PartyStatus
    {
        get;
        set { field = value; dirty_ = true; }
    }

    /// <summary>Is chosen before the character.</summary>
    public ViewMode Mode { get; set; } = ViewMode.Normal;
    [NotAuthored] public Stat Status { get; set; }
    public bool EnableRarity { get; set; } = true;
    /// <summary>The terrain and the class.</summary>
    public bool EnableTerrain { get; set; } = true;
    public bool EnableLevel { get; set; } = true;
    public bool ShowLock { get; set; } = true;
    public bool ShowPublic { get; set; } = true;
    public bool IsNew { get; set; }
    public int Count { get; set; }
    /// <summary>The terrain glows when it is that of the dungeon that the player has chosen.</summary>
    public bool ShowTerrainMatchEffect_ { get; set; }

    /// <summary>A card has a strip under its level; the other one says that the character is made much of.</summary>
    public bool ShowLevelBg { get; set => Change(ref field, value); } = true;
    public bool ShowPicjupLevelBg { get; set => Change(ref field, value); }

    /// <summary>Looks for reasons why the character cannot be chosen: it is away, in hospital, or in a party.</summary>
    public bool ShowNotSelectFrame { get; set => Change(ref field, value); }
    public bool ShowNotSelectFrameButNotParty { get; set; }
    public bool LevelDeficitView_ { get; set; }
    /// <summary>A reason that the screen knows.</summary>
    public DisableStateType DisableState { get; set => Change(ref field, value); }
    public OverlayStateType OverlayState { get; set => Change(ref field, value); }
    public bool Checked { get; set => Change(ref field, value); }

    /// <summary>Says why the character cannot be chosen, if there is anything to say.</summary>
    internal string? ReasonText { get; private set; }

    /// <summary>It cannot be chosen, also when there is nothing to say about it.</summary>
    internal bool IsOutOfReach => reason is not (DisableStateType.None or DisableStateType.Name);

    public bool Available => PartyStatus?.IsCharacterEnable() == true;

    protected override bool HasDetail => Available;
    protected override bool IsNotSelectable => reason != DisableStateType.None;
    protected override bool IsMarked => Active || Checked;

    /// <summary>Only somebody alike raises another one's rank, until it is the highest.</summary>
    public static OverlayStateType RankSignOf(PartyStatus teacher, PartyStatus learner) =>
        teacher.DegenerateCreatureIndex != learner.DegenerateCreatureIndex ? OverlayStateType.None
        : learner.Rank < PartyStatus.SYNTH_RANK_MAX ? OverlayStateType.Rankupable : OverlayStateType.Unrankupable;

    public void SetButtonSound(AppButton.SoundType sound) => soundType_ = sound;

    /// <summary>However much has changed in a frame, it is drawn once.</summary>
    public void LateUpdate()
    {
        if (dirty_) Redraw();
    }

    /// <summary>Shows the character as it is now.</summary>
    public void Redraw()
    {
        dirty_ = false;
        Initialize();
        reason = Available ? FindReason(PartyStatus!) : DisableStateType.None;
        ReasonText = WordsFor(reason);
        Get<AppButton>()?.SetClickSound(IsSilent ? AppButton.SoundType.None : AppButton.SoundType.Decide);
        Object.GetOrAdd<GuideMaskMarker>().MarkerName = Available && PartyStatus!.GetLevel() > 0 ? $"Char{(int)PartyStatus.GetCreatureIndex()}" : "CharEmpty";
        if (Mode == ViewMode.Large) ShowCard();
        else ShowIcon();
    }

    bool IsSilent => soundType_ == AppButton.SoundType.None || IsOutOfReach;

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        dirty_ = true;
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
}
