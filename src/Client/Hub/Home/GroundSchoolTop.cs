using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Motion;
using static Quorlane.Client.Shell.GameOption;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The home screen. It shows the 3D room of the player's party, with buttons for all parts of the school.</summary>
public sealed partial class GroundSchoolTop : FrameBase, IUpdate, IMenuScreen
{
    const int MaxCounted = 99;
    const float NaviDelay = 0.5f;

    List<PartyStatus> partyStatusOld = [];
    bool DataUpdateForHome2Done;

    /// <summary>The parent of the buttons over the 3D room, except for the two that turn the camera back.</summary>
    public SceneObject UiRootObject_ { get; set; } = null!;
    public SceneObject infoTabObject_ { get; set; } = null!;
    public SceneObject DungeonButton_ { get; set; } = null!;
    public SceneObject gachaButton_ { get; set; } = null!;
    public SceneObject DeathPromenadeButton_ { get; set; } = null!;

    // Marks that warn the player of a full warehouse: one for items, and one for characters.
    public SceneObject fullMarkItem_ { get; set; } = null!;
    public SceneObject fullMarkMember_ { get; set; } = null!;
    public SceneObject boostIcon_ { get; set; } = null!;

    /// <summary>The picture of the school's guide, a living lantern that greets the player.</summary>
    public ScaleOnStart naviImage_ { get; set; } = null!;

    static GameData Data => GameData.Instance;
    static bool IsUnlocked(UiUnlock unlock) => GameOption.Instance.GetUiUnlock(unlock);

    protected override bool TakesLinks => true;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsSchoolTop3D = true;

    public override void OnStartFrame(FrameOption opt)
    {
        StartDataUpdate();
        bool hubHasJustOpened = opt.GetStringParam("SceneChange", "") == "true";
        if (hubHasJustOpened) Data.RefreshWarehouse();
        // Tell the game core how many event points the player has spent, and that the player is back in the hub.
        UiaData.Instance.SendUsedEventPointToNative();
        Data.CleanupGameDataOnGround();
        // Unlock the screens for limit breaks and awakenings, once a character or an item has reached its highest level.
        Limits.Open();
        ResetState(opt);
        DescribeScreen(opt);
        Data.IsHomeIn = true;
        ShowInterface();
    }

    void ShowInterface()
    {
        ShowArrows(SchoolSelectType.HOME);
        // Hide the signs about rescues and suspended runs until ShowRescuedButton knows which of them are needed.
        foreach (var sign in (SceneObject[])[rescueWaitButton_.Object, requestButton_.Object, breakMark_.Object]) sign.Active = false;
        UiRootObject_.Active = true;
        ShowErrand();
        GroundMain.Instance?.SetLeftSidePanelVisible(true);
        GameSystem.Instance.SetGroundShadowDistance(GetShadowDistance(schoolSelectType_), 0);
        ShowOptionalButtons();
    }

    void StartDataUpdate()
    {
        var members = Data.GetPartyUnitCurrent()?.GetMemberPartyList(updateStatus: false) ?? [];
        // Keep copies of the members, because the update below changes the originals.
        partyStatusOld = [.. members.Where(member => member.IsCharacterEnable()).Select(member => member.Copy())];
        DataUpdateForHome2Done = false;
        // Refresh the player's data, if necessary from the server.
        var update = UiaData.Instance.DataUpdateForHome2();
        // Set this even after a failure, so that the home screen does not wait for ever.
        update.Finally(() => DataUpdateForHome2Done = true);
    }

    void ResetState(FrameOption opt)
    {
        // schoolSelectType_ is the side of the room to which the camera turns. When the player comes back, it is the side that he has left.
        bool hasSavedSide = Enum.TryParse(opt.GetStringParam("stateType", ""), out SchoolSelectType savedSide) && Enum.IsDefined(savedSide);
        schoolSelectType_ = hasSavedSide ? savedSide : SchoolSelectType.HOME;
        homeClickNextTime_ = 0;
        // Accept taps on the gate and on the lottery machine again.
        enterDungeon_ = false;
        gachaCkick_ = false;
        ClearHomeClickFlg();
        naviImage_.Object.Active = false;
    }

    static void DescribeScreen(FrameOption opt)
    {
        opt.Caption = new(new XString.ID(HOME_TOP__CAPTION), []);
        opt.HeaderType = GameOption.Instance.IsInOpening ? GroundMainHeader.HeaderType.Hide : GroundMainHeader.HeaderType.Full;
        opt.Background = FrameBackgroundType.None;
        opt.Particle = FrameParticleType.None;
        opt.IsSchoolTop3D = true;
        // Allow links from outside the game, such as one to a call for rescue, to replace this screen.
        opt.IsMovableRescue = true;
        opt.InfoButtonEntry = "LIST_HOME";
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        Data.UpdateItemBagUsefulSize();
        // Let the list of items open at its top next time.
        Data.IsItemListResetFlag = true;
        ShowSelectedSide(opt);
        await Wait.NextFrame;
    }

    void ShowSelectedSide(FrameOption opt)
    {
        // The methods with "Force" in their names turn the camera at once.
        if (schoolSelectType_ == SchoolSelectType.ITEM && IsUnlocked(UiUnlock.Strengthing)) OnItemClickForce();
        else if (schoolSelectType_ == SchoolSelectType.MEMBER) OnMemberClickForce();
        else
        {
            // partyEdit means that the player comes from the workshop or the party screen. The camera still shows their side of the room.
            bool isOtherSideVisible = opt.GetStringParam("partyEdit", "") == "true";
            if (isOtherSideVisible) OnHomeClick();
            else TurnHome(seconds: 0);
        }
    }

    public override void OnActivateFrame() => PromiseFactory.StartDelay(NaviDelay).Done(() =>
    {
        if (!IsAlive || !Object.ActiveInTree) return;
        SayGreeting();
        naviImage_.Object.Active = true;
        naviImage_.Run(naviImage_.InAnimate());
    });

    /// <summary>Lets the lantern say another greeting when the player taps it.</summary>
    public void OnNaviClick()
    {
        SoundSystem.Instance.PlaySe("SE_SYS_HINT");
        naviImage_.Object.Part("Image").PunchScale(0.3f, NaviDelay);
        SayGreeting();
    }

    void SayGreeting()
    {
        var label = naviImage_.Object.Part<Label>("AppText");
        label.Text = Words.GetRandomLine(new(MESSAGE_MD_COMMON.HOME_TOP__GREETING), last: label.Text);
    }

    public override Routine? OnDeactivateFrame() => Leave();
    public override Routine? OnFinishFrame() => Leave();

    /// <summary>Saves which side of the room is visible, so that the home screen opens with this side when the player comes back.</summary>
    public override void OnSaveState(FrameOption opt) => opt.UriParam["stateType"] = schoolSelectType_.ToString();

    static async Routine Leave()
    {
        ClearHomeClickFlg();
        await Wait.NextFrame;
    }

    /// <summary>Updates the buttons and marks that are only visible under certain conditions, such as the bingo button.</summary>
    void ShowOptionalButtons()
    {
        InfoButton("Bingo").Active = Data.ReadMissionBingoStates().Count > 0;
        fullMarkItem_.Active = Data.IsFullSizeItemWarehouse();
        fullMarkMember_.Active = Data.IsFullSizeMemberWarehouse();
        boostIcon_.Active = Data.IsBoostEventInSession();
        DeathPromenadeButton_.Active = Data.ReadBabelDramaEnable() >= 1 && IsUnlocked(UiUnlock.DungeonBabel);
    }

    /// <summary>Returns the button for "Info", "Present", "Mission", "Bingo", "Friend" or "Guild".</summary>
    SceneObject InfoButton(string name) => infoTabObject_.Part(name + "Button");

    /// <summary>Shows the number of waiting presents on their button.</summary>
    public void SetPresentCount() => SetBadge("Present", UiaData.Instance.CacheInventory.GetPresentBatchCount());

    void SetBadge(string name, int count) => SetBadge(name, count > 0 ? UIUtility.GetBatchText(count, MaxCounted) : "");

    void SetBadge(string name, string text)
    {
        var badge = infoTabObject_.Part(name + "NumberBatchBg");
        badge.Active = text != "";
        badge.Part<Label>("Number").Text = text;
    }
}
