using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>Everything about one character, as a screen of the hub or over another one.</summary>
public sealed partial class GroundCharacterDetailBase : FrameBase, ScreenLocker.IModalEventHandler
{
    const string Template = "menu/CharcterDetailBase";

    /// <summary>What the detail is opened with besides the character.</summary>
    public sealed record View
    {
        /// <summary>The characters of the player's through which it leads on.</summary>
        public List<int>? UniqueIds { get; init; }
        /// <summary>The player may lock the character here.</summary>
        public bool ShowsLock { get; init; } = true;
        /// <summary>Its terrain glows if it is that of the chosen dungeon.</summary>
        public bool ShowsTerrain { get; init; }
        /// <summary>It is shown as it can become.</summary>
        public bool IsLevelMax { get; init; }
        public bool IsGuest { get; init; }
        /// <summary>It belongs to nobody here, and there is nothing to say about its equipment.</summary>
        public bool IsStranger { get; init; }
        /// <summary>Behind it the world stands still.</summary>
        public bool StopsWorld { get; init; }
    }

    enum Tab { Values, Skills, Conditions, Profile }

    static GroundCharacterDetailBase? shown;

    PartyStatus who = new();
    View view = new();
    int place = -1;
    SkillExplanationSkillWindowUI window = null!;

    public GroundCharacterCommonParam Portrait { get; set; } = null!;
    /// <summary>All that is told of the character in words.</summary>
    public SceneObject Card { get; set; } = null!;
    public GrouhdCharacterNameParam Title { get; set; } = null!;
    public CommonTab Tabs { get; set; } = null!;
    /// <summary>What each tab shows.</summary>
    public SceneObject[] Pages { get; set; } = [];
    public StatusBaseUI Status { get; set; } = null!;
    public PartySkillParamRootUI Skills { get; set; } = null!;
    public PartyConditionParamRootUI Conditions { get; set; } = null!;
    public MyStoryWindowUI Profile { get; set; } = null!;
    public SceneObject EpisodeButton { get; set; } = null!;
    /// <summary>Where a skill is explained at a tap.</summary>
    public SceneObject ExplanationPos { get; set; } = null!;
    /// <summary>Lead to the characters before and after this one.</summary>
    public SceneObject[] Ways { get; set; } = [];
    public SceneObject PictureButton { get; set; } = null!;

    // The hub has a ground and a way back of its own.
    public SceneObject ModalBG { get; set; } = null!;
    public SceneObject BackButton { get; set; } = null!;

    /// <summary>Where the party is, or for which place the player is choosing somebody.</summary>
    dg.dungeon.Index DungeonInMind => view.StopsWorld ? (dg.dungeon.Index)GameData.Instance.viewData_.dungeon : GroundMain.Instance?.ChosenDungeon ?? dg.dungeon.Index.NONE;

    public static bool IsOpen => shown.IsAlive();

    /// <summary>Opens it over the present screen.</summary>
    /// <returns>Settles when the detail is closed.</returns>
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

    /// <summary>Opens it for a member of the party in a run, as that one is at the moment.</summary>
    /// <param name="uniqueIds">All members, through whom it leads on.</param>
    public static Promise<ScreenLocker.ModalInfo> OpenInDungeon(int uniqueId, List<int> uniqueIds) =>
        Open(ReadInDungeon(uniqueId), new() { StopsWorld = true, UniqueIds = uniqueIds });

    static PartyStatus ReadInDungeon(int uniqueId)
    {
        var member = new PartyStatus();
        member.readFromKorvoCreatureAttrParameterOnDungeon(GameData.Instance.GetCreatureAttrParameterInDungeon(uniqueId));
        return member;
    }

    /// <summary>Lists know less of those in them.</summary>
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
        // A link can name anybody. Whoever is not there is answered with the first of the party, or of all.
        var party = GameData.Instance.GetPartyUnitCurrent()!.GetMemberPartyList(false).Where(member => member.GetUniqueId() > 0).ToList();
        Show(GameData.Instance.GetPartyStatusFromUniqueId(opt.GetIntParam("UniqueId", 0)) ?? given ?? party.Concat(GameData.Instance.GetPartyWarehouse()).First(), new()
        {
            UniqueIds = opt.GetStringParam("oldFrameName", "") == "charaThumbnail" ? list : [.. party.Select(member => member.GetUniqueId())],
            ShowsTerrain = opt.GetStringParam("effect", "") == "True", IsLevelMax = state.EndsWith("max"), IsStranger = state.StartsWith("gacha") || state.StartsWith("other"),
        });
    }

    /// <summary>The way back leads to whoever was shown last.</summary>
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

    /// <summary>Gives the whole screen to the picture, which two fingers can then draw nearer.</summary>
    public void ShowPicture(bool isAlone)
    {
        Card.Active = PictureButton.Active = !isAlone;
        Equipment.Object.Active = !isAlone && !IsMaterial;
        Portrait.ShowPictureAlone(isAlone);
    }

    /// <summary>Goes on to a neighbour in the list, and from its end to its beginning.</summary>
    public void ShowNext(int dir)
    {
        if (!Card.Active || view.UniqueIds is not { Count: > 1 } ids || place < 0) return;
        place = (place + dir + ids.Count) % ids.Count;
        if ((view.StopsWorld ? ReadInDungeon(ids[place]) : Read(ids[place])) is { } next) Fill(next);
    }

    /// <summary>For another screen of the hub. The way back from there leads here again.</summary>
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
        // What was open is not told of everybody.
        if (!Tabs.IsTabVisible(Tabs.currentTab)) ShowFirstTab();
    }

    void ShowFirstTab()
    {
        Tabs.SetTabNumber((int)Tab.Values);
        OnTabClick((int)Tab.Values);
    }
}
