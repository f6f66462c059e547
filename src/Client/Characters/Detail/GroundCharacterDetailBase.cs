using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>Shows everything about one character, as a screen of the hub or as a window over another screen.</summary>
public sealed partial class GroundCharacterDetailBase : FrameBase, ScreenLocker.IModalEventHandler
{
    const string Template = "menu/CharcterDetailBase";

    /// <summary>The options with which the detail window of a character is opened.</summary>
    public sealed record View
    {
        /// <summary>The ids of the characters that the player can look at one after the other; null if he can only see this one.</summary>
        public List<int>? UniqueIds { get; init; }
        /// <summary>Whether the player can lock the character in the detail window.</summary>
        public bool ShowsLock { get; init; } = true;
        /// <summary>Whether the terrain icon may glow although no dungeon is chosen, because the previous screen has already compared the terrains.</summary>
        public bool ShowsTerrainGlow { get; init; }
        /// <summary>Whether the window shows a preview of the character at its highest level. A note in the window says so.</summary>
        public bool IsLevelMax { get; init; }
        public bool IsGuest { get; init; }
        /// <summary>Whether the player does not own the character, for example because it is a prize of a lottery.</summary>
        public bool IsUnowned { get; init; }
        /// <summary>Whether the detail window is opened in a dungeon. A screenshot then replaces the 3D world behind it.</summary>
        public bool IsInDungeon { get; init; }
    }

    enum Tab { Values, Skills, Conditions, Profile }

    static GroundCharacterDetailBase? openWindow;

    PartyStatus character = new();
    View view = new();
    int positionInList = -1;
    SkillExplanationSkillWindowUI skillWindow = null!;

    public GroundCharacterCommonParam Portrait { get; set; } = null!;
    /// <summary>The panel with all texts about the character.</summary>
    public SceneObject Card { get; set; } = null!;
    public GrouhdCharacterNameParam Title { get; set; } = null!;
    public CommonTab Tabs { get; set; } = null!;
    /// <summary>The pages with the content of the tabs, in the order of the tabs.</summary>
    public SceneObject[] Pages { get; set; } = [];
    public StatusBaseUI Status { get; set; } = null!;
    public PartySkillParamRootUI Skills { get; set; } = null!;
    public PartyConditionParamRootUI Conditions { get; set; } = null!;
    public MyStoryWindowUI Profile { get; set; } = null!;
    public SceneObject EpisodeButton { get; set; } = null!;
    /// <summary>Contains the window that explains a skill after a tap.</summary>
    public SceneObject ExplanationPos { get; set; } = null!;
    /// <summary>The buttons that lead to the previous and to the next character.</summary>
    public SceneObject[] Ways { get; set; } = [];
    public SceneObject PictureButton { get; set; } = null!;

    // The background and the back button of the window. They are hidden in the screen of the hub, which has its own.
    public SceneObject ModalBG { get; set; } = null!;
    public SceneObject BackButton { get; set; } = null!;

    /// <summary>The dungeon where the party is, or for which the player is choosing characters; NONE if there is none.</summary>
    dg.dungeon.Index ChosenDungeon => view.IsInDungeon ? (dg.dungeon.Index)GameData.Instance.viewData_.dungeon
        : GroundMain.Instance?.ChosenDungeon ?? dg.dungeon.Index.NONE;

    public static bool IsOpen => openWindow.IsAlive();

    /// <summary>Opens the detail window of a character over the present screen.</summary>
    /// <returns>A promise that settles when the window is closed.</returns>
    public static Promise<ScreenLocker.ModalInfo> Open(PartyStatus character, View? view = null)
    {
        var closed = Modal.Open<GroundCharacterDetailBase>(Template, detail =>
        {
            detail.ShowFirst(character, view ?? new());
            if (detail.view.IsInDungeon) detail.Object.Add<Object3dStopScreen>();
            openWindow = detail;
        });
        closed.Done(_ => GroundMain.TellNews());
        return closed;
    }

    /// <summary>Opens the detail window of a party member during a run, with the present values.</summary>
    /// <param name="uniqueIds">The ids of all members. The player can switch between them.</param>
    public static Promise<ScreenLocker.ModalInfo> OpenInDungeon(int uniqueId, List<int> uniqueIds) =>
        Open(ReadInDungeon(uniqueId), new() { IsInDungeon = true, UniqueIds = uniqueIds });

    static PartyStatus ReadInDungeon(int uniqueId)
    {
        var member = new PartyStatus();
        member.readFromKorvoCreatureAttrParameterOnDungeon(GameData.Instance.GetCreatureAttrParameterInDungeon(uniqueId));
        return member;
    }

    /// <summary>Returns one of the player's characters with all its data; null if the player does not have this character.</summary>
    static PartyStatus? ReadOwned(int uniqueId)
    {
        var owned = GameData.Instance.GetPartyStatusFromUniqueId(uniqueId);
        owned?.readStatusByUniqueId(uniqueId, PartyStatus.EXTRACT_TYPE.DETAIL);
        return owned;
    }

    protected override void OnCreate()
    {
        skillWindow = SkillExplanationSkillWindowUI.CreateUI(ExplanationPos, "Explanation", chaseTocuhPointEnable: false)!;
        skillWindow.CloseButton.Click.Add(() =>
        {
            Skills.SetCursorActive(false);
            Conditions.SetCursorActive(false);
        });
    }

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(MEMBER_DETAILS__CAPTION).Get();
        opt.Particle = FrameParticleType.Fire;
        opt.InfoButtonEntry = "LIST_TIPS_CHAR";
        if (opt.GetStringParam("viewState", "").StartsWith("gacha")) opt.BGM = "BGM_GACHA";
        Portrait.CommonHeader.Active = false;
        BackButton.Active = false;
        ModalBG.Active = false;
        ShowPicture(false);
        ShowRequested(opt);
    }

    /// <summary>Shows the character for which the screen was opened.</summary>
    void ShowRequested(FrameOption opt)
    {
        // The previous screen can pass the character, and the ids of all characters in its list.
        object?[] passedThings = opt.Param as object?[] ?? [null, null];
        var passedCharacter = passedThings[0] as PartyStatus;
        var passedIds = passedThings[1] as List<int>;
        var slots = GameData.Instance.GetPartyUnitCurrent()!.GetMemberPartyList(updateStatus: false);
        var party = slots.Where(member => member.GetUniqueId() > 0).ToList();
        int requestedId = opt.GetIntParam("UniqueId", 0);
        // A link can name a character that the player does not have. Then show another one.
        var requested = GameData.Instance.GetPartyStatusFromUniqueId(requestedId) ?? passedCharacter ?? FirstCharacter(party);
        bool comesFromIcon = opt.GetStringParam("oldFrameName", "") == "charaThumbnail";
        // The player can leaf through the characters with these ids.
        List<int>? idsToBrowse = comesFromIcon ? passedIds : [.. party.Select(member => member.GetUniqueId())];
        var displayOptions = ReadView(opt, idsToBrowse);
        ShowFirst(requested, displayOptions);
    }

    /// <summary>Returns the first party member or, without a party, the player's first character.</summary>
    static PartyStatus FirstCharacter(List<PartyStatus> party) => party.Concat(GameData.Instance.GetPartyWarehouse()).First();

    /// <summary>Reads from the parameters of the screen how to show the character.</summary>
    static View ReadView(FrameOption opt, List<int>? uniqueIds)
    {
        // "gacha" or "other" for characters that the player does not own, followed by "max" for the highest level.
        string state = opt.GetStringParam("viewState", "");
        bool isPrizeOfLottery = state.StartsWith("gacha");
        bool isOfOtherPlayer = state.StartsWith("other");
        return new()
        {
            UniqueIds = uniqueIds,
            ShowsTerrainGlow = opt.GetStringParam("effect", "") == "True",
            IsLevelMax = state.EndsWith("max"),
            IsUnowned = isPrizeOfLottery || isOfOtherPlayer,
        };
    }

    /// <summary>Saves which character was shown last, so that the player finds it again when he comes back.</summary>
    public override void OnSaveState(FrameOption opt)
    {
        if (character.GetUniqueId() > 0) opt.UriParam["UniqueId"] = $"{character.GetUniqueId()}";
    }

    /// <summary>Whether only the picture of the character is visible, without the card with the texts.</summary>
    bool IsPictureAlone => !Card.Active;

    public override Routine? OnBackKeyPushed(FrameOption opt)
    {
        if (!IsPictureAlone) return null;
        // Do not leave the screen. Only show the parts again that were hidden while the player looked at the picture.
        opt.CancelBack = true;
        ShowPicture(false);
        return null;
    }

    public void OnModalBackKeyPushed() => OnButtonBack();

    public void OnButtonBack()
    {
        if (IsPictureAlone)
        {
            ShowPicture(false);
            return;
        }
        GroundMain.Instance?.ClearModalOption();
        ScreenLocker.Close(this);
    }

    public void OnTabClick(int tab)
    {
        foreach (var (i, page) in Pages.Index()) page.Active = i == tab;
    }

    public void OnEpisodes()
    {
        CloseForOtherScreen();
        GroundMain.Instance?.OnOpenCharacterDetailSenarioMission((int)character.GetCreatureIndex());
    }

    /// <summary>Shows only the picture, which the player can then zoom, or all parts of the window.</summary>
    /// <param name="isAlone">Whether to show only the picture.</param>
    public void ShowPicture(bool isAlone)
    {
        PictureButton.Active = !isAlone;
        Card.Active = !isAlone;
        Equipment.Object.Active = !isAlone && !IsMaterial;
        Portrait.ShowPictureAlone(isAlone);
    }

    /// <summary>Shows the next or the previous character of the list. After the last character comes the first one.</summary>
    public void ShowNext(int dir)
    {
        if (IsPictureAlone || positionInList < 0) return;
        if (view.UniqueIds is not { Count: > 1 } ids) return;
        positionInList = (positionInList + dir + ids.Count) % ids.Count;
        int id = ids[positionInList];
        var next = view.IsInDungeon ? ReadInDungeon(id) : ReadOwned(id);
        if (next != null) ShowCharacter(next);
    }

    /// <summary>Closes the window for another screen of the hub. It opens again when the player comes back.</summary>
    void CloseForOtherScreen()
    {
        if (openWindow != this || GroundMain.Instance is not { } hub) return;
        hub.SetModalOption(new(character.GetUniqueId(), view.UniqueIds ?? [], character, view.ShowsLock));
        ScreenLocker.Close(this);
    }

    /// <summary>Shows the character with which the window opens.</summary>
    void ShowFirst(PartyStatus first, View options)
    {
        view = options;
        positionInList = view.UniqueIds?.IndexOf(first.GetUniqueId()) ?? -1;
        ShowFirstTab();
        bool isOwnAtHome = IsOwn(first) && !view.IsInDungeon;
        var withAllData = isOwnAtHome ? ReadOwned(first.GetUniqueId()) : null;
        ShowCharacter(withAllData ?? first);
        bool hasNeighbours = positionInList >= 0 && view.UniqueIds!.Count > 1;
        var neighbourButtons = Ways;
        foreach (var button in neighbourButtons) button.Active = hasNeighbours;
    }

    void ShowCharacter(PartyStatus next)
    {
        character = next;
        Title.ValueSet(character);
        Portrait.SetCharacter(character);
        // Without these ids, the portrait does not show the character's position in the list, such as "3/8".
        var idsInList = positionInList < 0 ? null : view.UniqueIds;
        Portrait.SetCharaCount(character.GetUniqueId(), idsInList);
        Portrait.SetFriendText(NoteAboutCharacter());
        Status.SetParameters(character);
        ShowTerrainGlow();
        Skills.SetParameters(character, skillWindow);
        Conditions.SetParameters(character.GetBadStatus(), skillWindow);
        Profile.SetExplanation(character);
        bool isOwnAtHome = IsOwn(character) && !view.IsInDungeon;
        EpisodeButton.Active = isOwnAtHome && !IsMaterial;
        ShowEquipment();
        UpdateTabs();
        bool isAwayWithParty = character.IsSearch();
        Portrait.SetLockVisible(isOwnAtHome && view.ShowsLock && !isAwayWithParty);
    }

    /// <summary>Returns a note: who owns a borrowed character, or that the window shows a character at its highest level; empty for none.</summary>
    string NoteAboutCharacter()
    {
        bool hasOtherOwner = character.Guest && !string.IsNullOrEmpty(character.UserName);
        if (hasOtherOwner) return Words.Of(MEMBER_DETAILS__TEXT_OWNER, ("name", character.UserName!));
        return view.IsLevelMax ? Words.Of(MEMBER_DETAILS__TEXT_LEVEL_MAX) : "";
    }

    /// <summary>Lets the icon of the character's terrain glow if the dungeon has the same terrain.</summary>
    void ShowTerrainGlow()
    {
        var dungeon = ChosenDungeon;
        bool hasDungeon = dungeon != dg.dungeon.Index.NONE;
        if (hasDungeon) character.SetMatchDungeon(GameData.Instance.GetDungeonDataInfo(dungeon).TerrainIndex);
        bool mayGlow = hasDungeon || view.ShowsTerrainGlow;
        Status.SetTerrainUIVisible(mayGlow && character.IsBestMatchDungeon);
    }

    void UpdateTabs()
    {
        Tabs.SetTabVisible((int)Tab.Skills, !IsMaterial);
        // Every party member has an id above 0. The id is 0 if the game core does not know the character.
        bool isRealCharacter = character.GetUniqueId() > 0;
        Tabs.SetTabVisible((int)Tab.Conditions, view.IsInDungeon && isRealCharacter);
        GameData.Instance.UpdateBookState();
        var bookState = GameData.Instance.ReadPartyBookState([character.GetCreatureIndex()])[0];
        bool isProfileUnlocked = (bookState & GameData.UNLOCK_MASK) != 0;
        Tabs.SetTabVisible((int)Tab.Profile, isProfileUnlocked);
        // If this character does not have the tab that was open, show the first tab.
        if (!Tabs.IsTabVisible(Tabs.currentTab)) ShowFirstTab();
    }

    void ShowFirstTab()
    {
        Tabs.SetTabNumber((int)Tab.Values);
        OnTabClick((int)Tab.Values);
    }
}
