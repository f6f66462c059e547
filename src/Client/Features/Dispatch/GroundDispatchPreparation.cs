using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>The screen where the player sends a party on an errand, and then sees its remaining time.</summary>
public sealed partial class GroundDispatchPreparation : HomecomingScreen, IUpdate
{
    public enum Mode
    {
        /// <summary>The player chooses a party.</summary>
        Preparation,
        /// <summary>The party has just left.</summary>
        Dispatching0,
        /// <summary>The player looks at a party that left earlier.</summary>
        Dispatching
    }

    Mode mode_;
    world.area.DataInfo area_ = new();
    dg.dungeon.DataInfo dungeon_ = new();
    int unitIndex_, shownMinutes_;

    public GroundDispatchDungeonListContent Dungeon { get; set; } = null!;
    public Label TimeText { get; set; } = null!;
    public Label TimeNumberText { get; set; } = null!;

    /// <summary>The parts that are visible before the party leaves.</summary>
    public SceneObject[] Preparation { get; set; } = [];
    /// <summary>The part that is visible while the party is away.</summary>
    public SceneObject Dispatching { get; set; } = null!;
    /// <summary>The part that is visible when the party has finished its errand.</summary>
    public SceneObject DispatchEnd { get; set; } = null!;

    static GameData Data => GameData.Instance;
    bool IsPreparing => mode_ == Mode.Preparation;
    bool IsAway => !IsPreparing && Data.GetPartyUnit(unitIndex_)!.PlayingStatus == Const.PartyUnitPlayingStatus.Delivery;
    int SecondsLeft => GroundDispatchUtil.CalcRemainingTimeAsSeconds(dungeon_, Data.GetPartyUnit(unitIndex_)!, GameData.GetNow());

    protected override bool IsThere(FrameOption opt)
    {
        if (ModeOf(opt) != Mode.Preparation) return GroundDispatchUtil.IsAway(opt.GetIntParam("Unit", 0));
        return opt.NamesDungeon && GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)opt.GetIntParam("Dungeon", 0)).DeliveryMinute > 0;
    }

    public override void OnStartFrame(FrameOption opt)
    {
        opt.IsWorldMap = true;
        opt.Background = FrameBackgroundType.None;
        opt.Particle = FrameParticleType.Ash;
        opt.InfoButtonEntry = "talkhelp_dispatch";
        mode_ = ModeOf(opt);
        Data.UpdatePartyUnitAll();
        // "currentPrisetNo" is the party that the player has chosen. If a party is already away, the link to the screen names it.
        unitIndex_ = IsPreparing ? Data.currentPrisetNo : opt.GetIntParam("Unit", 0);
        var dungeonIndex = IsPreparing ? (dg.dungeon.Index)opt.GetIntParam("Dungeon", 0) : Data.GetPartyUnit(unitIndex_)!.DungeonIndex;
        dungeon_ = Data.GetDungeonDataInfo(dungeonIndex);
        area_ = Data.GetWorldAreaDataInfo((world.area.Index)dungeon_.AreaId);
        opt.Caption = new XString.ID(IsPreparing ? QUEST_CONFIRMATION__CAPSTION : QUEST_CONFIRMATION__CAPSTION_CONFIRMATION).Get();
        if (IsPreparing) opt.Subcaption = new XString.ID(QUEST_DUNGEON__CAPTION_SECOND).Get();
        Init();
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        WorldMapController.Current?.ShowFirst(area_, dungeon_.DifficultyNumber);
        await Wait.NextFrame;
    }

    public override async Routine AfterActivate(FrameOption opt) => await TellHindrance();
    public override void OnNews() => Run(DischargeRecovered());

    /// <summary>Called when the player goes back. While the party is away, opens the home screen instead of the previous screen.</summary>
    public override Routine? OnBackKeyPushed(FrameOption opt)
    {
        if (!IsAway) return null;
        opt.CancelBack = true;
        GoHome();
        return null;
    }

    /// <summary>Updates the remaining time each minute.</summary>
    public void Update()
    {
        if (!IsAway || SecondsLeft / 60 == shownMinutes_) return;
        ShowTime();
        ShowComment();
    }

    internal static Mode ModeOf(FrameOption opt)
    {
        bool isKnown = Enum.TryParse(opt.GetStringParam("Mode", ""), true, out Mode mode) && Enum.IsDefined(mode);
        return isKnown ? mode : Mode.Preparation;
    }

    void Init()
    {
        Dungeon.Show(area_, dungeon_);
        ShowTime();
        for (int i = 0; i < PageRoot.Children.Count; i++) PageRoot.Children[i].Active = i < PARTY_PRESET_MAX;
        UpdatePartyMember(unitIndex_);
    }

    void ShowTime()
    {
        shownMinutes_ = IsPreparing ? dungeon_.DeliveryMinute : SecondsLeft / 60;
        // SecondsLeft is at least 60 while the party is away, and then 0. So 0 minutes mean that the party is back.
        bool isBack = shownMinutes_ == 0;
        foreach (var part in Preparation) part.Active = IsPreparing;
        Dispatching.Active = !IsPreparing && !isBack;
        DispatchEnd.Active = !IsPreparing && isBack;
        TimeText.Object.Parent!.Active = !isBack;
        TimeText.Text = Words.Of(IsPreparing ? QUEST_CONFIRMATION__TEXT_TIME_1 : QUEST_TOP_HALFWAY__TEXT_TIME_1);
        TimeNumberText.Text = GroundDispatchUtil.CreateDeliveryMinuteString(shownMinutes_);
    }

    static void GoHome() => GroundMain.SetFrame("menu/SchoolTop", new() { ClearHistory = true });
}
