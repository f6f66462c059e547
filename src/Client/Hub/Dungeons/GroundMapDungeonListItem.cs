using Quorlane.Client.Assets;

namespace Quorlane.Client.Hub;

/// <summary>A row in the list of dungeons, which can grow to show all details. During a run, it is also a window of its own.</summary>
public sealed partial class GroundMapDungeonListItem : Modal, ResourceCache.IRentBehaviour
{
    public const float AnimDuration = 0.13f;
    const float ClosedHeight = 210, OpenedHeight = 816, Width = 660;

    /// <summary>The dungeon's number and the lock are this many times as opaque as the row, up to full opacity. So they fade out last.</summary>
    const float RelativeMarksAlpha = 4;

    GroundMapDungeonHeader? header_;
    Routine? animation;

    public enum ItemState { None, Hidden, Closed, Opened }

    public SceneObject HeaderHolder { get; set; } = null!;

    /// <summary>The visible part of the row. It becomes higher to show all details.</summary>
    public AlphaGroup Panel { get; set; } = null!;
    public AppButton TopPanel { get; set; } = null!;
    public SceneObject BottomPanelHolder { get; set; } = null!;

    /// <summary>A dark layer with a lock, over a dungeon that the player cannot enter.</summary>
    public AlphaGroup LockPanel { get; set; } = null!;
    public GradationImage BgLine { get; set; } = null!;

    /// <summary>Called when the player taps the row to see all details of the dungeon.</summary>
    [NotAuthored] public Action<GroundMapDungeonListItem>? OnClick { get; set; }

    [NotAuthored] public dg.dungeon.DataInfo Dungeon { get; private set; } = new();
    [NotAuthored] public world.area.DataInfo Area { get; private set; } = new();
    [NotAuthored] public ItemState State { get; private set; }
    [NotAuthored] public GroundMapDungeonListItemBottom? BottomPanel { get; private set; }

    /// <summary>Whether a run is suspended in the dungeon.</summary>
    internal bool isSuspend_ { get; private set; }
    internal int suspendFloor_ { get; private set; }

    /// <summary>Whether the player is in this dungeon now.</summary>
    internal bool isDungeon_ { get; private set; }

    /// <summary>Whether a party waits in the dungeon for rescue.</summary>
    internal bool isRescue_ { get; private set; }
    internal int rescueFloor_ { get; private set; }
    bool isNewDungeon_, isLocked;
    xd.DungeonJCost.DataInfo jcost_ = new();

    /// <summary>Opens a window that describes the dungeon where the party is.</summary>
    public static Promise<ScreenLocker.ModalInfo> Open(dg.dungeon.DataInfo dungeon, int floor) => Open<GroundMapDungeonListItem>("menu/DungeonListItem", item =>
    {
        var area = GameData.Instance.GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId);
        item.Init(area, dungeon, isSuspend: false, suspendFloor: floor, isDungeon: true);
        item.SetState(ItemState.Opened);
        // Move the window up, because it grows downwards when it opens. The open window is then in the middle of the screen.
        item.Object.Rect!.AnchoredPosition = new(0, (OpenedHeight - ClosedHeight) / 2);
    });

    /// <param name="suspendFloor">The floor of the current run or of a suspended run; 0 for none.</param>
    /// <param name="isNewDungeon">Whether the dungeon is just about to open while the player watches.</param>
    public void Init(world.area.DataInfo area, dg.dungeon.DataInfo dungeon, bool isSuspend = false, int suspendFloor = 0, bool isDungeon = false,
        bool isNewDungeon = false)
    {
        bool isPlayerInside = isDungeon;
        var entryConditions = GameData.Instance.ReadDungeonJCostDataInfo(dungeon.DungeonIndex);
        Area = area;
        Dungeon = dungeon;
        isSuspend_ = isSuspend;
        suspendFloor_ = suspendFloor;
        isDungeon_ = isPlayerInside;
        isNewDungeon_ = isNewDungeon;
        jcost_ = entryConditions;
        FindWaitingParty(dungeon);
        // Let the header list the entry conditions without checking them, because the player has not chosen a helper (guest) yet.
        GroundMapDungeonHeader.PlaceHeader(HeaderHolder, ref header_)
            .Init(dungeon, area, isNewDungeon, ignoreGuest: true, bgLine: BgLine, hideJcost: isPlayerInside);
        // Let the player continue any run, even in a dungeon that is not open for him yet, as after a rescue.
        bool hasRun = isSuspend || isPlayerInside;
        isLocked = !hasRun && dungeon.IsLocked(area, entryConditions);
        ShowLock();
    }

    /// <summary>Finds out whether a party waits for rescue in this dungeon, and on which floor.</summary>
    void FindWaitingParty(dg.dungeon.DataInfo dungeon)
    {
        var waitingParty = GameData.Instance.GetWatingForRescuePartyUnit();
        isRescue_ = waitingParty != null && dg.dungeon.DataInfo.IsSameIndex(waitingParty.DungeonIndex, dungeon.DungeonIndex);
        rescueFloor_ = waitingParty?.FloorIndex ?? 0;
        // If the party waits for rescue on the floor of the boss, mark the floor before it.
        if (waitingParty is { BossFlag: not 0 }) rescueFloor_--;
    }

    public GroundMapDungeonHeader Header => header_!;

    /// <summary>Whether the dungeon looks closed, because others must be cleared first or it is just about to open.</summary>
    bool IsClosed
    {
        get
        {
            if (isNewDungeon_) return true;
            return !isSuspend_ && Dungeon.Index != 0 && Dungeon.GetDungeonCondition(Area) == Const.DungeonCondition.StatusClose;
        }
    }

    /// <summary>Sets whether the dungeon's number and the lock stay as they are while the row and the screen fade.</summary>
    public void LetMarksIgnoreFade(bool ignoresFade)
    {
        Header.AreaNumberPanel.IgnoresParents = ignoresFade;
        LockPanel.IgnoresParents = ignoresFade;
    }

    public void RedrawReward() => BottomPanel?.RedrawReward();
    public void OnTopPanelClick() => OnClick?.Invoke(this);
    public void OnUnrent() => SetState(ItemState.Closed);

    public void SetState(ItemState state, bool anim = false)
    {
        State = state;
        bool isOpen = state == ItemState.Opened;
        float height = isOpen ? OpenedHeight : ClosedHeight;
        float alpha = state is ItemState.Opened or ItemState.Closed ? 1 : 0;
        // The state Closed means that the row shows no details. IsClosed means that the player cannot enter the dungeon yet.
        bool showsNoDetails = state == ItemState.Closed;
        bool isDungeonOpen = !IsClosed;
        TopPanel.Interactable = showsNoDetails && isDungeonOpen;
        ShowLock();
        animation?.Stop();
        // Hide the lower part before the row becomes smaller. When the row grows, Apply shows this part at the end.
        if (!isOpen) ShowBottom(false);
        if (anim) animation = Run(ChangeSize(height, alpha));
        else Apply(height, alpha, isAnimationOver: true);
    }

    async Routine ChangeSize(float height, float alpha)
    {
        double start = Clock.Now;
        float oldHeight = Panel.Object.Rect!.Size.Y;
        float oldAlpha = Panel.Alpha;
        for (float done = 0; done < 1; await Wait.NextFrame)
        {
            done = Math.Min((float)(Clock.Now - start) / AnimDuration, 1);
            Apply(float.Lerp(oldHeight, height, done), float.Lerp(oldAlpha, alpha, done), isAnimationOver: done >= 1);
        }
    }

    void Apply(float height, float alpha, bool isAnimationOver)
    {
        Panel.Object.Rect!.Size = new(Width, height);
        Panel.Alpha = alpha;
        Panel.Object.Active = alpha > 0;
        // The marks are more opaque than the row, so they only begin to fade when the row is nearly invisible.
        LockPanel.Alpha = Math.Min(1, alpha * RelativeMarksAlpha);
        if (header_ != null) header_.AreaNumberPanel.Alpha = LockPanel.Alpha;
        if (isAnimationOver && State == ItemState.Opened) ShowBottom(true);
    }

    void ShowLock()
    {
        bool isClosedPlate = IsClosed && State != ItemState.Opened;
        LockPanel.Object.Active = isLocked || isClosedPlate;
    }

    void ShowBottom(bool isShown)
    {
        BottomPanelHolder.Active = isShown;
        if (isShown == (BottomPanel != null)) return;
        if (!isShown)
        {
            ResourceCache.Unrent(BottomPanel!.Object);
            BottomPanel = null;
            return;
        }
        var panel = ResourceCache.Rent("menu/DungeonListItemBottom");
        panel.SetParent(BottomPanelHolder, keepWorld: false);
        BottomPanel = panel.Get<GroundMapDungeonListItemBottom>()!;
        BottomPanel.Redraw(this);
        panel.Active = true;
    }
}
