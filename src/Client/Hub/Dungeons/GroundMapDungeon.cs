using Quorlane.Client.Characters;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The last screen before a run. Here the player can still change the party, the helper and the bag.</summary>
public sealed partial class GroundMapDungeon : FrameBase
{
    const int c_BagPresetMax = 8, MemberCount = 3, HelperPlace = 3;

    GroundMapDungeonHeader? header_;
    dg.dungeon.DataInfo dungeon_ = new();
    world.area.DataInfo area_ = new();
    Option opt_ = new();

    public SceneObject HeaderHolder { get; set; } = null!;
    public GradationImage BgLine { get; set; } = null!;

    /// <summary>The members of the party and, in the last place, the helper.</summary>
    public CharacterThumbnail[] CharacterThumbnails { get; set; } = [];
    public SceneObject RemoveFriendButton { get; set; } = null!;
    public SceneObject PartyPanel { get; set; } = null!;
    public Image PartyInfoBackground { get; set; } = null!;
    public Label TeamNameText { get; set; } = null!;
    public ItemThumbnail[] ItemThumbnails { get; set; } = [];
    public SceneObject BagPanel { get; set; } = null!;
    public Label BagNameText { get; set; } = null!;
    public DifficultyPlate DifficultyPanel { get; set; } = null!;
    public SceneObject JcostNotMatchText { get; set; } = null!;
    public SceneObject BabelRuleButton { get; set; } = null!;
    public EventPointPanel EventPointPanel { get; set; } = null!;
    public SceneObject NextButtonText { get; set; } = null!;

    /// <summary>The text on the start button when the player cannot enter the tower any more today.</summary>
    public SceneObject NextButtonTextBabel { get; set; } = null!;

    public dg.dungeon.DataInfo DungeonDataInfo => dungeon_;

    static GameData Data => GameData.Instance;

    protected override bool IsThere(FrameOption opt) => opt.NamesDungeon;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsWorldMap = true;

    public override void OnStartFrame(FrameOption opt)
    {
        // opt describes the screen. opt_ contains what the player has chosen for the run, such as a helper.
        opt_ = opt.Param as Option ?? new();
        Data.RefreshWarehouse();
        dungeon_ = Data.GetDungeonDataInfo((dg.dungeon.Index)opt.GetIntParam("Dungeon", 0));
        area_ = Data.GetWorldAreaDataInfo((world.area.Index)dungeon_.AreaId);
        var look = GroundMapMain.GetDifficultyDisplayInfo(dungeon_.Difficulty);
        opt.IsWorldMap = true;
        opt.ReuseFrame = true;
        opt.InfoButtonEntry = "LIST_WORLDMAP";
        opt.Background = look.BackgroundType;
        opt.Particle = FrameParticleType.Ash;
        opt.Caption = new XString.ID(MAP_DUNGEON__CAPTION).Get();
        opt.Subcaption = new XString.ID(MAP_DUNGEON__CAPTION_SECOND).Get();
        opt.HeaderItems = GroundMapDungeonList.HeaderItemsFor(area_);
        boostItems_ = ReadBoostItems(isRescue: opt_.RescueIndex >= 0);
        Redraw();
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        WorldMapController.Current?.ShowFirst(area_, dungeon_.DifficultyNumber);
        await Wait.NextFrame;
    }

    public override async Routine AfterActivate(FrameOption opt) => await HintManager.Instance.CheckAndExecuteDialogFromTrigger("WORLD_MAP_DUNGEON_ENTER_START");
    public override void OnNews() => HospitalLeave.DischargeRecovered().AsPromise().Finally(Redraw);
    public override void OnSaveState(FrameOption opt) => opt_.SavedBoostItems = boostItems_;

    public void OnEditPartyButtonClick() => GroundMain.Instance?.OnOldFrameMapOpenCharcterPartyMenu(dungeon_.Index);
    public void OnEditBagButtonClick() => GroundMain.SetFrame("menu/GroundItemList?mode=bag");
    public void OnBabelRuleButtonClick() => CommonDialogBabelRule.Open(confirm: false, unlock: false);

    public void OnRemoveFriendClick()
    {
        opt_.Guest = null;
        Redraw();
    }

    public void OnPartyChangeButtonClick(int dir)
    {
        StandIns.SelectNeighbour(dir);
        Redraw();
        PresetPage.Turn(PartyPanel, dir);
    }

    public void OnBagChangeButtonClick(int dir)
    {
        Data.currentBagNo = Step(Data.currentBagNo, dir, c_BagPresetMax);
        Redraw();
        PresetPage.Turn(BagPanel, dir);
    }

    public void OnGotoDungeonClick()
    {
        if (!Data.IsEnableStatusEnterDungeon()) return;
        // Despite its name, RentalCheck asks the player to confirm if a member has no weapon.
        var option = new DungeonEntering.EnterDungeonOption
        {
            UseItem = [.. boostItems_.Where(slot => slot is { Selected: true, Unusable: false }).Select(slot => slot.Item!.Id)], RentalCheck = true,
        };
        // First let all characters leave hospital whose time there is over.
        UiaData.Instance.UpdateHospitalizationStatus().Done(() =>
            DungeonEntering.EnterDungeon(dungeon_.DungeonIndex, partyIndex: Data.currentPrisetNo, helper: opt_.Guest, rescueId: opt_.RescueIndex,
                usePortal: opt_.UsePortal, opt: option));
    }

    static int Step(int current, int dir, int count) => (current + dir + count) % count;

    void Redraw()
    {
        GroundMapDungeonHeader.PlaceHeader(HeaderHolder, ref header_)
            .Init(dungeon_, area_, rescueId: opt_.RescueIndex, hasGuest: opt_.Guest != null, bgLine: BgLine);
        ShowParty();
        ShowBag();
        ShowBoosts();
        DifficultyPanel.Show(dungeon_.Difficulty, area_.ShowDifficultyPanel);
        // Jcost stands for the conditions for entering a dungeon.
        JcostNotMatchText.Active = Data.FailsEntryConditions(dungeon_, opt_.Guest != null);
        // "Babel" is the tower, which players can only enter a few times a day.
        bool isUsedUpToday = area_.IsBabel && UiaData.Instance.GetEnteringRestrictionStatus(dungeon_.DungeonIndex) == SkConst.EDungeonRestrictionState.UNAVAILABLE;
        NextButtonText.Active = !isUsedUpToday;
        NextButtonTextBabel.Active = isUsedUpToday;
        BabelRuleButton.Active = area_.IsBabel;
        EventPointPanel.Redraw(area_);
    }

    void ShowParty()
    {
        int selectedParty = Data.currentPrisetNo;
        var party = Data.GetPartyUnit(selectedParty)!;
        var members = party.GetMemberPartyList(updateStatus: true);
        // Set for each member whether his terrain matches that of the dungeon. The thumbnails show it.
        members.AllSetMatchDungeon(dungeon_.DungeonIndex);
        for (int i = 0; i < MemberCount; i++) ShowMember(CharacterThumbnails[i], members[i].IsCharacterEnable() ? members[i] : null);
        CharacterThumbnails[HelperPlace].Status = CharacterThumbnail.Stat.Guest;
        ShowMember(CharacterThumbnails[HelperPlace], opt_.Guest?.PartyStatus);
        RemoveFriendButton.Active = opt_.Guest != null;
        TeamNameText.Text = UiaData.Instance.Player.PlayerTeam.GetName(selectedParty);
        PartyInfoBackground.Color = GroundMapFriendSelect.ColorOf(party);
    }

    /// <param name="character">The member or helper in this place; null for none.</param>
    void ShowMember(CharacterThumbnail thumbnail, PartyStatus? character)
    {
        thumbnail.Object.Active = character != null;
        if (character == null) return;
        // Mark a character who cannot go now, because he is away or in hospital.
        thumbnail.ShowNotSelectFrame = true;
        // Do not mark characters for being in a party, because here all of them are.
        thumbnail.ShowNotSelectFrameButNotParty = true;
        // Closing the details of a character redraws all these thumbnails, because the character may have changed.
        thumbnail.CharacterThumbnailList = [.. CharacterThumbnails];
        thumbnail.PartyStatus = character;
    }

    /// <summary>Shows the items that the party will take along. Warns of those that are no longer in the player's warehouse.</summary>
    void ShowBag()
    {
        var bag = Data.GetCurrentItemBagSet();
        BagNameText.Text = bag.Name;
        for (int i = 0; i < ItemThumbnails.Length; i++)
        {
            var thumbnail = ItemThumbnails[i];
            var packed = i < bag.Count ? bag[i] : null;
            thumbnail.Object.Active = packed != null;
            if (packed == null) continue;
            var item = Data.GetItemWarehouse().GetItem(packed.XId);
            bool isMissing = item == null;
            bool isForbiddenToCompanions = packed.NoUse != 0;
            thumbnail.ShowOnAlert = isMissing;
            thumbnail.ShowAILock = isForbiddenToCompanions;
            thumbnail.Item = item ?? Item.FromIndex((int)packed.Index);
        }
    }
}
