using Quorlane.Client.Characters;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The screen where the player chooses a helper for a run, or none. Helpers are characters of other players.</summary>
public sealed partial class GroundMapFriendSelect : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    const int MemberCount = 3, HelperPlace = 3, Alone = int.MinValue;

    static readonly Color readyColor = PresentationUtil.ColorFromString("1F526066"), busyColor = PresentationUtil.ColorFromString("77013E66");

    GroundMapDungeonHeader? header_;
    dg.dungeon.DataInfo dungeon_ = new();
    world.area.DataInfo area_ = new();

    /// <summary>The helpers in the list. The last entry is null, which stands for going without a helper.</summary>
    List<UiaOtherPlayer?> friends_ = [null];
    /// <summary>The index of the selected entry in <see cref="friends_"/>.</summary>
    int current_;
    int rescueIndex_, rescuePlayerId_;
    bool usePortal_;
    bool canAnyPartyGo = true;

    public CharacterThumbnail[] PartyCharacterThumbnails { get; set; } = [];
    public ScrollListBehaviour ScrollList { get; set; } = null!;
    public PoolBehaviour FriendItemBase { get; set; } = null!;
    public PoolBehaviour FriendItemEmptyBase { get; set; } = null!;
    public SceneObject RemoveFriendButton { get; set; } = null!;
    public Label TeamName { get; set; } = null!;
    public SceneObject HeaderHolder { get; set; } = null!;
    public GradationImage BgLine { get; set; } = null!;
    public DifficultyPlate DifficultyPanel { get; set; } = null!;
    public SceneObject PartyPanel { get; set; } = null!;
    public Image PartyInfoBackground { get; set; } = null!;
    public SceneObject JcostNotMatchText { get; set; } = null!;
    public SceneObject BabelRuleButton { get; set; } = null!;
    public EventPointPanel EventPointPanel { get; set; } = null!;

    static GameData Data => GameData.Instance;
    UiaOtherPlayer? Chosen => friends_[current_];

    protected override bool IsThere(FrameOption opt) => opt.NamesDungeon;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsWorldMap = true;

    public override void OnStartFrame(FrameOption opt)
    {
        dungeon_ = Data.GetDungeonDataInfo(dg.dungeon.DataInfo.NormalizeDungeonIndex((dg.dungeon.Index)opt.GetIntParam("Dungeon", 0)));
        area_ = Data.GetWorldAreaDataInfo((world.area.Index)dungeon_.AreaId);
        // "Suketto" is a helper. If the flag is set, helpers are forbidden in this dungeon.
        bool allowsHelpers = dungeon_.JCost.GetSukettoNGFlag() == DungeonJCostConst.SukettoNGFlag.False;
        // Select the first helper or, without helpers, the last entry. Its index is set when the list is loaded.
        current_ = allowsHelpers ? 0 : int.MaxValue;
        rescueIndex_ = opt.GetIntParam("Rescue", -1);
        rescuePlayerId_ = opt.GetIntParam("RescuePlayerId", -1);
        usePortal_ = opt.GetIntParam("UsePortal", 0) != 0;
        // Until the list is loaded, its only entry is null, which stands for going without a helper.
        friends_ = [null];
        SetUpFrame(opt);
        Data.RefreshWarehouse();
    }

    void SetUpFrame(FrameOption opt)
    {
        opt.IsWorldMap = true;
        opt.ReuseFrame = true;
        opt.InfoButtonEntry = "LIST_WORLDMAP";
        opt.Particle = FrameParticleType.Ash;
        opt.Caption = new XString.ID(MAP_FRIEND_SELECT_STATUS__CAPTION).Get();
        opt.Subcaption = new XString.ID(MAP_FRIEND_SELECT_STATUS__CAPTION_SECOND).Get();
        opt.Background = GroundMapMain.GetDifficultyDisplayInfo(dungeon_.Difficulty).BackgroundType;
        opt.HeaderItems = GroundMapDungeonList.HeaderItemsFor(area_);
        opt.UpperFrameUrl = $"menu/MapDungeonList?Dungeon={dungeon_.Index}&Area={dungeon_.AreaId}&Difficulty={dungeon_.DifficultyNumber}";
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        WorldMapController.Current?.ShowFirst(area_, dungeon_.DifficultyNumber);
        await FindParty();
        await refreshGuestList();
        // Select the same helper again. Search by the player's id, because the order of the list may have changed.
        if (opt.IsBack)
        {
            int savedPlayer = opt.GetIntParam("Helper", Alone);
            int index = friends_.FindIndex(player => (player?.PlayerId ?? Alone) == savedPlayer);
            if (index >= 0) Choose(index);
        }
        ScrollList.ScrollView.NormalizedPosition = new(0, opt.GetFloatParam("Scroll", 1));
    }

    public override async Routine AfterActivate(FrameOption opt)
    {
        await HintManager.Instance.CheckAndExecuteDialogFromTrigger("HELPER_SELECT");
        if (!opt.IsBack) await Advise();
    }

    public override void OnNews() => HospitalLeave.DischargeRecovered().AsPromise().Finally(Redraw);

    public override void OnSaveState(FrameOption opt)
    {
        opt.UriParam["Helper"] = $"{Chosen?.PlayerId ?? Alone}";
        opt.UriParam["Scroll"] = FormattableString.Invariant($"{ScrollList.ScrollView.NormalizedPosition.Y}");
    }

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var player = (UiaOtherPlayer?)item.Data;
        var row = (player != null ? FriendItemBase : FriendItemEmptyBase).Create(ScrollList.ScrollView.Content, active: true).Get<HelperRow>()!;
        if (player != null) row.Player!.SetUser(player);
        row.Show(item.Index == current_, () => Choose(item.Index));
        return row.Object;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => (item.Data != null ? FriendItemBase : FriendItemEmptyBase).Release(item.Obj!);

    public void OnRemoveFriendClick() => Choose(friends_.Count - 1);
    public void OnBabelRuleButtonClick() => CommonDialogBabelRule.Open(confirm: false, unlock: false);
    public void OnChangePartyButtonClick() => GroundMain.Instance?.OnOldFrameMapOpenCharcterPartyMenu(dungeon_.Index);

    public void OnPartyChangeButtonClick(int dir)
    {
        StandIns.SelectNeighbour(dir);
        Redraw();
        PresetPage.Turn(PartyPanel, dir);
    }

    /// <summary>Asks the server for other helpers.</summary>
    public void OnUpdateButtonClick()
    {
        UiaData.Instance.CacheHelper.Clear();
        Run(refreshGuestList());
    }

    public void OnNextButtonClick() => Run(GoOn());

    async Routine GoOn()
    {
        if (!canAnyPartyGo)
        {
            // Look for a party again. Characters may have left hospital since the screen has opened.
            await FindParty();
            Redraw();
        }
        if (!canAnyPartyGo)
        {
            await Advise();
            return;
        }
        var option = new GroundMapDungeon.Option { Guest = Chosen, UsePortal = usePortal_, RescueIndex = rescueIndex_, RescuePlayerId = rescuePlayerId_ };
        GroundMain.SetFrame($"/menu/MapDungeon?Dungeon={dungeon_.Index}", new() { NoFade = true, Param = option });
    }

    /// <summary>If no party can go now, offers ways to get one. If a party can go but is weak, suggests an easier dungeon.</summary>
    async Routine Advise()
    {
        if (canAnyPartyGo)
        {
            // Do not offer an easier dungeon during a rescue, because the party that needs help is in this dungeon.
            bool isRescue = rescueIndex_ >= 0;
            if (!isRescue) await StandIns.OfferEasierDungeonIfTooWeak(dungeon_);
            return;
        }
        if (!await StandIns.HelpToGetParty(dungeon_.DungeonIndex)) return;
        await FindParty();
        Redraw();
    }

    async Routine FindParty() => canAnyPartyGo = await StandIns.TrySelectReadyParty(dungeon_.DungeonIndex);

    /// <summary>Returns whether all members of the party are at home and healthy.</summary>
    public static bool IsPartyAvailable(PartyUnit partyUnit) =>
        partyUnit.PlayingStatus == PartyUnitPlayingStatus.OnGround && partyUnit.GetMemberPlayingStatus() == PartyUnitPlayingStatus.OnGround
        && !partyUnit.GetMemberPartyList(updateStatus: false).Any(member => member.IsInHospital());

    /// <summary>Returns the background colour for a party. The colour shows whether the party can go into a dungeon now.</summary>
    internal static Color ColorOf(PartyUnit party) => IsPartyAvailable(party) ? readyColor : busyColor;

    void Choose(int index)
    {
        current_ = index;
        Redraw();
    }

    void Redraw()
    {
        foreach (var item in ScrollList.Items) item.Obj?.Get<HelperRow>()!.Mark(item.Index == current_);
        int selectedParty = Data.currentPrisetNo;
        var party = Data.GetPartyUnit(selectedParty)!;
        var members = party.GetMemberPartyList(updateStatus: true);
        ShowParty(members);
        RemoveFriendButton.Active = Chosen != null;
        DifficultyPanel.Show(dungeon_.Difficulty, area_.ShowDifficultyPanel);
        TeamName.Text = UiaData.Instance.Player.PlayerTeam.GetName(selectedParty);
        PartyInfoBackground.Color = ColorOf(party);
        BabelRuleButton.Active = area_.IsBabel;
        EventPointPanel.Redraw(area_);
        // Jcost stands for the conditions for entering a dungeon.
        JcostNotMatchText.Active = Data.FailsEntryConditions(dungeon_, Chosen != null);
    }

    void ShowParty(PartyList members)
    {
        // The thumbnails show whether a member's terrain matches that of the dungeon.
        members.AllSetMatchDungeon(dungeon_.DungeonIndex);
        GroundMapDungeonHeader.PlaceHeader(HeaderHolder, ref header_).Init(dungeon_, area_, rescueId: rescueIndex_, hasGuest: Chosen != null, bgLine: BgLine);
        for (int i = 0; i < MemberCount; i++) Show(PartyCharacterThumbnails[i], members[i].IsCharacterEnable() ? members[i] : null);
        PartyCharacterThumbnails[HelperPlace].Status = CharacterThumbnail.Stat.Guest;
        Show(PartyCharacterThumbnails[HelperPlace], Chosen?.PartyStatus);
    }

    void Show(CharacterThumbnail thumbnail, PartyStatus? character)
    {
        thumbnail.Object.Active = character != null;
        if (character == null) return;
        // Mark a character who cannot go now, because he is away or in hospital.
        thumbnail.ShowNotSelectFrame = true;
        // Do not mark characters for being in a party, because here all of them are.
        thumbnail.ShowNotSelectFrameButNotParty = true;
        // Redraw all these thumbnails when the details of a character close, because the player may have changed him.
        thumbnail.CharacterThumbnailList = [.. PartyCharacterThumbnails];
        thumbnail.PartyStatus = character;
    }
}
