using Quorlane.Client.Features.Tutorial;

namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>Shows a character as a square icon or a large card. Set the options first; after later changes, call <see cref="Redraw"/>.</summary>
public sealed partial class CharacterThumbnail : Thumbnail, ILateUpdate
{
    /// <summary>How much the icon shows. Normal adds the level, and Max also a mark for guests. Large is a card instead of an icon.</summary>
    public enum ViewMode { Easy, Normal, Max, Large }

    /// <summary>Bit flags for the state of a character, such as its team. A card shows an icon for each flag, one after the other.</summary>
    [Flags]
    public enum Stat
    {
        None = 0, Team1 = 1, Team2 = 2, Team3 = 4, Team4 = 8, Team5 = 16, Team6 = 32, Team7 = 64, Team8 = 128,
        Playing = 256, New = 512, Guest = 1024, Friend = 2048, Guide = 4096, Public = 8192, Delivery = 16384, Hospital = 32768,
    }

    /// <summary>Why an icon is dimmed. With all values except None and Name, the character cannot be chosen.</summary>
    public enum DisableStateType
    {
        None,
        /// <summary>The icon is dimmed so that the short name on it is readable. The character can still be chosen.</summary>
        Name,
        /// <summary>The character cannot be chosen, but the icon does not say why.</summary>
        Unknown,
        LevelShortage,
        /// <summary>The character is in hospital.</summary>
        Impossible,
        /// <summary>The character is in a party.</summary>
        Organization,
        /// <summary>The character is away with its party, for example in a dungeon.</summary>
        Search,
        /// <summary>Other players can borrow the character.</summary>
        Public,
    }

    /// <summary>The mark that tells whether this character can raise the rank of another character.</summary>
    public enum OverlayStateType
    {
        /// <summary>No mark, for example because this character cannot raise the rank of a character of another kind.</summary>
        None,
        Rankupable,
        /// <summary>This character cannot raise the rank of the other character, who already has the highest rank.</summary>
        Unrankupable,
    }

    bool dirty_;
    DisableStateType reason;

    /// <summary>The character that is shown; null for an empty place.</summary>
    [NotAuthored]
    public PartyStatus? PartyStatus
    {
        get;
        set
        {
            field = value;
            dirty_ = true;
        }
    }

    /// <summary>How much the icon shows. Must be set before the character is drawn for the first time.</summary>
    public ViewMode Mode { get; set; } = ViewMode.Normal;
    [NotAuthored] public Stat Status { get; set; }
    public bool EnableRarity { get; set; } = true;
    /// <summary>Whether the terrain and the class are shown.</summary>
    public bool EnableTerrain { get; set; } = true;
    public bool EnableLevel { get; set; } = true;
    public bool ShowLock { get; set; } = true;
    public bool ShowPublic { get; set; } = true;
    public bool IsNew { get; set; }
    public int Count { get; set; }
    /// <summary>Whether the terrain mark glows if the chosen dungeon has the same terrain.</summary>
    public bool ShowTerrainMatchEffect_ { get; set; }

    /// <summary>Whether there is a strip behind the level. Only used if the character is shown as a card (<see cref="ViewMode.Large"/>).</summary>
    public bool ShowLevelBg { get; set => Change(ref field, value); } = true;
    /// <summary>Whether the strip behind the level of a card has the look for featured characters, such as the main prizes of a lottery.</summary>
    public bool ShowPicjupLevelBg { get; set => Change(ref field, value); }

    /// <summary>Whether to mark characters that cannot be chosen, for example because they are away or in hospital.</summary>
    public bool ShowNotSelectFrame { get; set => Change(ref field, value); }
    /// <summary>Whether characters can be chosen even if they are in a party.</summary>
    public bool ShowNotSelectFrameButNotParty { get; set; }
    /// <summary>Whether the character cannot be chosen because its level is too low, for example for a dungeon. The screen decides this.</summary>
    public bool LevelDeficitView_ { get; set; }
    /// <summary>The reason why the character cannot be chosen, if the screen sets one. It overrides all other reasons.</summary>
    public DisableStateType DisableState { get; set => Change(ref field, value); }
    public OverlayStateType OverlayState { get; set => Change(ref field, value); }
    public bool Checked { get; set => Change(ref field, value); }

    /// <summary>The text that says why the character cannot be chosen; null if there is none.</summary>
    internal string? ReasonText { get; private set; }

    /// <summary>Whether the icon shows that the character cannot be chosen. False if it is only dimmed to make a name readable.</summary>
    internal bool IsOutOfReach => reason is not (DisableStateType.None or DisableStateType.Name);

    public bool Available => PartyStatus?.IsCharacterEnable() == true;

    protected override bool HasDetail => Available;
    protected override bool IsNotSelectable => reason != DisableStateType.None;
    protected override bool IsMarked => Active || Checked;

    /// <summary>Returns the mark that says whether <c>teacher</c> can raise the rank of <c>learner</c>. Characters of different kinds get no mark.</summary>
    public static OverlayStateType RankSignOf(PartyStatus teacher, PartyStatus learner)
    {
        if (teacher.DegenerateCreatureIndex != learner.DegenerateCreatureIndex) return OverlayStateType.None;
        return learner.Rank < PartyStatus.SYNTH_RANK_MAX ? OverlayStateType.Rankupable : OverlayStateType.Unrankupable;
    }

    public void SetButtonSound(AppButton.SoundType sound) => soundType_ = sound;

    /// <summary>Redraws the icon if a property has changed. If several properties change in a frame, the icon is only redrawn once.</summary>
    public void LateUpdate()
    {
        if (dirty_) Redraw();
    }

    /// <summary>Shows the character with its current values.</summary>
    public void Redraw()
    {
        dirty_ = false;
        Initialize();
        reason = Available ? FindReason(PartyStatus!) : DisableStateType.None;
        ReasonText = WordsFor(reason);
        Get<AppButton>()?.SetClickSound(IsSilent ? AppButton.SoundType.None : AppButton.SoundType.Decide);
        // A character with level 0 counts as an empty place.
        bool showsCharacter = Available && PartyStatus!.GetLevel() > 0;
        // The tutorial finds the icon by its marker name.
        Object.GetOrAdd<GuideMaskMarker>().MarkerName = showsCharacter ? $"Char{(int)PartyStatus!.GetCreatureIndex()}" : "CharEmpty";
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

    DisableStateType FindReason(PartyStatus who)
    {
        if (DisableState != DisableStateType.None) return DisableState;
        // ShowOnName dims the icon, and writes the short name of the character on it.
        if (ShowOnName) return DisableStateType.Name;
        if (!MarksUnavailable) return DisableStateType.None;
        if (IsLevelTooLow) return DisableStateType.LevelShortage;
        // Search means that the character is away with its party, and Impossible that it is in hospital.
        if (who.IsSearch()) return DisableStateType.Search;
        if (who.IsInHospital()) return DisableStateType.Impossible;
        bool isInParty = who.GetUnitId() > 0;
        return isInParty && !AllowsPartyMembers ? DisableStateType.Organization : DisableStateType.None;
    }

    // Clearer names for three options.
    bool MarksUnavailable => ShowNotSelectFrame;
    bool AllowsPartyMembers => ShowNotSelectFrameButNotParty;
    bool IsLevelTooLow => LevelDeficitView_;
}
