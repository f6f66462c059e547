using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>The screen that shows what a party has brought home from its errand. The party's leader walks in from the side.</summary>
public sealed class GroundDispatchResult : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    const string Map = "menu/MapMain?Mode=Dispatch", SkipAnimation = "IsSkipAnimation";
    const int UsualPercent = 100;
    const float SecondsBeforeWalk = 1, WalkSeconds = 2.4f, EndOfWalk = 240, AngleToTheRight = -110, SecondsBeforeSound = 0.5f;

    world.area.DataInfo area_ = new();
    Routine? walk_;
    Vector3 startOfWalk_;

    public ScrollListBehaviour ScrollList { get; set; } = null!;
    public PoolBehaviour Pool { get; set; } = null!;
    public Label KozeniText { get; set; } = null!;
    public Label KozeniMultiplyText { get; set; } = null!;
    public Label DungeonNameText { get; set; } = null!;
    public TempRenderImage PlayerImage { get; set; } = null!;
    public Image TitleCaptureImage { get; set; } = null!;
    public DifficultyPlate DifficultyPanel { get; set; } = null!;

    static GameData Data => GameData.Instance;

    protected override bool IsThere(FrameOption opt) => GameData.Instance.GetPartyUnit(opt.GetIntParam("UnitIndex", -1)) is { DungeonIndex: not 0 };

    public override void OnInitializeFrame(FrameOption opt) => startOfWalk_ = PlayerImage.Object.Position;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.HeaderItems = [HeaderItem.Gold];
        opt.UpperFrameUrl = Map;
        Init(opt.GetIntParam("UnitIndex", 0));
        walk_ = Run(WalkIn());
        ShowSurroundings(false);
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        await TitleCaptureImage.Show(IconManager.GetLargeImage(area_.AreaImageString, Object));
        Run(PlaySound());
    }

    public override void OnSaveState(FrameOption opt)
    {
        PlayerImage.Object.Active = false;
        opt.UriParam[SkipAnimation] = "1";
    }

    public override void OnChangeState(FrameOption opt)
    {
        if (opt.GetIntParam(SkipAnimation, 0) != 1) return;
        walk_?.Stop();
        Stand(startOfWalk_ with { X = EndOfWalk });
    }

    public override Routine? OnDeactivateFrame()
    {
        walk_?.Stop();
        ShowSurroundings(true);
        return null;
    }

    public void OnClickGotoHome() => GroundMain.SetFrame(Map, new() { ClearHistory = true });

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = Pool.Create(ScrollList.ScrollView.Content, active: true);
        row.Get<GroundDispatchItemListContent>()!.Thumbnail.Reward = (KorvoRewardParameter)item.Data!;
        return row;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => Pool.Release(item.Obj!);

    void Init(int unitIndex)
    {
        var unit = Data.GetPartyUnit(unitIndex)!;
        var dungeon = Data.GetDungeonDataInfo(unit.DungeonIndex);
        area_ = Data.GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId);
        var result = GroundDispatchUtil.ReadDungeonResultView();
        ShowFinds(result);
        DungeonNameText.Text = dungeon.Name;
        ShowMoneyBoost(result);
        DifficultyPanel.Show(dungeon.Difficulty, area_.ShowDifficultyPanel);
        var leader = unit.GetMemberPartyList(updateStatus: false).Find(member => member.IsCharacterEnable());
        PlayerImage.CreatureIndex = leader?.GetCreatureIndex() ?? 0;
    }

    void ShowFinds(KorvoDungeonResultViewParameter result)
    {
        // The "death penalty" record contains the items in the party's bag.
        var bag = GroundDispatchUtil.ReadDungeonDeathPenalty();
        var (money, finds) = GroundDispatchUtil.CountFinds(result, bag);
        ScrollList.SetItems(finds);
        ScrollList.ScrollView.NormalizedPosition = new(0, 1);
        KozeniText.Text = $"{money:#,0}";
    }

    void ShowMoneyBoost(KorvoDungeonResultViewParameter result)
    {
        // The factor for found money is a percentage. 0 means that there is no boost, just like the usual percentage.
        bool isMoneyBoosted = result.boostMultipleVellin != 0 && result.boostMultipleVellin != UsualPercent;
        KozeniMultiplyText.Object.Parent!.Active = isMoneyBoosted;
        KozeniMultiplyText.Text = $"{result.boostMultipleVellin / (float)UsualPercent:0.0}";
    }

    async Routine WalkIn()
    {
        Stand(startOfWalk_);
        await Wait.Seconds(SecondsBeforeWalk);
        while (PlayerImage.IsLoading) await Wait.NextFrame;
        PlayerImage.Turn(AngleToTheRight);
        PlayerImage.SetAnimation("walk");
        PlayerImage.Object.MoveXTo(EndOfWalk, WalkSeconds, Ease.Linear);
        await Wait.Seconds(WalkSeconds);
        PlayerImage.Turn(-AngleToTheRight);
        PlayerImage.SetAnimation("wait00");
    }

    void Stand(Vector3 position)
    {
        PlayerImage.Object.Active = true;
        PlayerImage.Object.Position = position;
        PlayerImage.SetAnimation("wait00");
    }

    static async Routine PlaySound()
    {
        await Wait.Seconds(SecondsBeforeSound);
        SoundSystem.Instance.PlaySe("SE_SYS_REWARD");
    }

    static void ShowSurroundings(bool isVisible)
    {
        GroundMain.Instance?.SetFooterVisible(isVisible);
        GroundMain.Instance?.SetLeftSidePanelVisible(isVisible);
        GroundMain.Instance?.SetHeaderBgVisible(isVisible);
        GroundMain.Instance?.SetHeaderButtonVisible(isVisible);
    }
}
