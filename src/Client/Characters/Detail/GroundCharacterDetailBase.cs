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
        /// <summary>Whether the terrain of the character glows if the chosen dungeon has the same terrain.</summary>
        public bool ShowsTerrain { get; init; }
        /// <summary>Whether the detail window says that it shows the character at its highest level.</summary>
        public bool IsLevelMax { get; init; }
        public bool IsGuest { get; init; }
        /// <summary>Whether the player does not own the character, for example because it is a prize of a lottery.</summary>
        public bool IsStranger { get; init; }
        /// <summary>Whether the detail window is opened in a dungeon. The dungeon then stands still behind it.</summary>
        public bool StopsWorld { get; init; }
    }

    enum Tab { Values, Skills, Conditions, Profile }

    static GroundCharacterDetailBase? shown;

    PartyStatus who = new();
    View view = new();
    int place = -1;
    SkillExplanationSkillWindowUI window = null!;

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
    /// <summary>The place of the window that explains a skill when the player taps it.</summary>
    public SceneObject ExplanationPos { get; set; } = null!;
    /// <summary>The buttons that lead to the previous and to the next character.</summary>
    public SceneObject[] Ways { get; set; } = [];
    public SceneObject PictureButton { get; set; } = null!;

    // The background and the back button of the window. If it is shown as a screen of the hub, it uses those of the hub instead.
    public SceneObject ModalBG { get; set; } = null!;
    public SceneObject BackButton { get; set; } = null!;

    /// <summary>The dungeon where the party is, or for which the player is choosing characters; NONE if there is none.</summary>
    dg.dungeon.Index DungeonInMind => view.StopsWorld ? (dg.dungeon.Index)GameData.Instance.viewData_.dungeon : GroundMain.Instance?.ChosenDungeon ?? dg.dungeon.Index.NONE;

    public static bool IsOpen => shown.IsAlive();

    /// <summary>Opens the detail window of a character over the present screen.</summary>
    /// <returns>A promise that settles when the window is closed.</returns>
    public static Promise<ScreenLocker.ModalInfo> Open(PartyStatus who, View? view = null)
    {
        var closed = Modal.Open<GroundCharacterDetailBase>(Template, detail =>
        {
            detail.Show(who, view ?? new());
            if (detail.view.StopsWorld) detail.Object.Add<Object3dStopScreen>();
            shown = detail;
        });
        closed.Done(_ => GroundMain.TellNews());
        return closed;
    }

    /// <summary>Opens the detail window of a party member during a run, with the present values.</summary>
    /// <param name="uniqueIds">The ids of all members. The player can switch between them in the window.</param>
    public static Promise<ScreenLocker.ModalInfo> OpenInDungeon(int uniqueId, List<int> uniqueIds) =>
        Open(ReadInDungeon(uniqueId), new() { StopsWorld = true, UniqueIds = uniqueIds });

    static PartyStatus ReadInDungeon(int uniqueId)
    {
        var member = new PartyStatus();
        member.readFromKorvoCreatureAttrParameterOnDungeon(GameData.Instance.GetCreatureAttrParameterInDungeon(uniqueId));
        return member;
    }

    /// <summary>Returns one of the player's characters with all its data, which lists do not need; null if the player does not have this character.</summary>
    static PartyStatus? Read(int uniqueId)
    {
        var owned = GameData.Instance.GetPartyStatusFromUniqueId(uniqueId);
        owned?.readStatusByUniqueId(uniqueId, PartyStatus.EXTRACT_TYPE.DETAIL);
        return owned;
    }

    protected override void OnCreate()
    {
        window = SkillExplanationSkillWindowUI.CreateUI(ExplanationPos, "Explanation", chaseTocuhPointEnable: false)!;
        window.CloseButton.Click.Add(() =>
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
        string state = opt.GetStringParam("viewState", "");
        if (state.StartsWith("gacha")) opt.BGM = "BGM_GACHA";
        ModalBG.Active = BackButton.Active = Portrait.CommonHeader.Active = false;
        ShowPicture(false);
        var (given, list) = opt.Param is object?[] param ? (param[0] as PartyStatus, param[1] as List<int>) : default;
        // A link can name a character that the player does not have. Then show the given character, or else the first one in the party or in the
        // whole list.
        var party = GameData.Instance.GetPartyUnitCurrent()!.GetMemberPartyList(false).Where(member => member.GetUniqueId() > 0).ToList();
        Show(GameData.Instance.GetPartyStatusFromUniqueId(opt.GetIntParam("UniqueId", 0)) ?? given ?? party.Concat(GameData.Instance.GetPartyWarehouse()).First(), new()
        {
            UniqueIds = opt.GetStringParam("oldFrameName", "") == "charaThumbnail" ? list : [.. party.Select(member => member.GetUniqueId())],
            ShowsTerrain = opt.GetStringParam("effect", "") == "True", IsLevelMax = state.EndsWith("max"), IsStranger = state.StartsWith("gacha") || state.StartsWith("other"),
        });
    }

    /// <summary>Saves which character was shown last, so that the player finds it again when he comes back.</summary>
    public override void OnSaveState(FrameOption opt)
    {
        if (who.GetUniqueId() > 0) opt.UriParam["UniqueId"] = $"{who.GetUniqueId()}";
    }

    public override Routine? OnBackKeyPushed(FrameOption opt)
    {
        if (Card.Active) return null;
        opt.CancelBack = true;
        ShowPicture(false);
        return null;
    }

    public void OnModalBackKeyPushed() => OnButtonBack();

    public void OnButtonBack()
    {
        if (!Card.Active)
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
        MakeWay();
        GroundMain.Instance?.OnOpenCharacterDetailSenarioMission((int)who.GetCreatureIndex());
    }

    /// <summary>Shows only the picture on the whole screen, where the player can zoom it with two fingers. Or shows all parts again.</summary>
    /// <param name="isAlone">Whether to show only the picture.</param>
    public void ShowPicture(bool isAlone)
    {
        Card.Active = PictureButton.Active = !isAlone;
        Equipment.Object.Active = !isAlone && !IsMaterial;
        Portrait.ShowPictureAlone(isAlone);
    }

    /// <summary>Shows the next or the previous character of the list. After the last character comes the first one.</summary>
    public void ShowNext(int dir)
    {
        if (!Card.Active || view.UniqueIds is not { Count: > 1 } ids || place < 0) return;
        place = (place + dir + ids.Count) % ids.Count;
        if ((view.StopsWorld ? ReadInDungeon(ids[place]) : Read(ids[place])) is { } next) Fill(next);
    }

    /// <summary>Closes the window, because another screen of the hub will open. When the player comes back from there, the window opens again.</summary>
    void MakeWay()
    {
        if (shown != this || GroundMain.Instance is not { } hub) return;
        hub.SetModalOption(new(who.GetUniqueId(), view.UniqueIds ?? [], who, view.ShowsLock));
        ScreenLocker.Close(this);
    }

    void Show(PartyStatus first, View how)
    {
        view = how;
        place = view.UniqueIds?.IndexOf(first.GetUniqueId()) ?? -1;
        ShowFirstTab();
        Fill(IsOwn(first) && !view.StopsWorld ? Read(first.GetUniqueId()) ?? first : first);
        foreach (var way in Ways) way.Active = place >= 0 && view.UniqueIds!.Count > 1;
    }

    void Fill(PartyStatus next)
    {
        who = next;
        Title.ValueSet(who);
        Portrait.SetCharacter(who);
        Portrait.SetCharaCount(who.GetUniqueId(), place < 0 ? null : view.UniqueIds);
        Portrait.SetFriendText(who is { Guest: true, UserName: { Length: > 0 } owner } ? Words.Of(MEMBER_DETAILS__TEXT_OWNER, ("name", owner))
            : view.IsLevelMax ? Words.Of(MEMBER_DETAILS__TEXT_LEVEL_MAX) : "");
        Status.SetParameters(who);
        if (DungeonInMind is not dg.dungeon.Index.NONE and var dungeon) who.SetMatchDungeon(GameData.Instance.GetDungeonDataInfo(dungeon).TerrainIndex);
        Status.SetTerrainUIVisible((view.ShowsTerrain || DungeonInMind != dg.dungeon.Index.NONE) && who.IsBestMatchDungeon);
        Skills.SetParameters(who, window);
        Conditions.SetParameters(who.GetBadStatus(), window);
        Profile.SetExplanation(who);
        EpisodeButton.Active = IsOwn(who) && !IsMaterial && !view.StopsWorld;
        OfferEquipment();
        OfferTabs();
        Portrait.SetLockVisible(IsOwn(who) && view is { ShowsLock: true, StopsWorld: false } && !who.IsSearch());
    }

    void OfferTabs()
    {
        Tabs.SetTabVisible((int)Tab.Skills, !IsMaterial);
        Tabs.SetTabVisible((int)Tab.Conditions, view.StopsWorld && who.GetUniqueId() > 0);
        GameData.Instance.UpdateBookState();
        Tabs.SetTabVisible((int)Tab.Profile, (GameData.Instance.ReadPartyBookState([who.GetCreatureIndex()])[0] & GameData.UNLOCK_MASK) != 0);
        // If this character does not have the tab that was open, show the first tab.
        if (!Tabs.IsTabVisible(Tabs.currentTab)) ShowFirstTab();
    }

    void ShowFirstTab()
    {
        Tabs.SetTabNumber((int)Tab.Values);
        OnTabClick((int)Tab.Values);
    }
}
