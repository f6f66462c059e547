using System.Numerics;
using Quorlane.Client.Assets;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The list of an area's dungeons at one difficulty. When the player taps a dungeon, its row grows and shows all details.</summary>
public sealed partial class GroundMapDungeonList : FrameBase, ScrollListBehaviour.IScrollListOwner, IUpdate
{
    const float SlideTime = 0.14f, RowPitch = 270;

    world.area.DataInfo area_ = new();
    int difficulty_;
    List<ListItem> items_ = [];
    /// <summary>Whether the player sees all rows of the list, instead of the details of one dungeon.</summary>
    bool isList = true;
    /// <summary>Whether the screen has never been shown. If so, its rows appear in their final state, without an animation.</summary>
    bool isFirstState = true;

    /// <summary>Whether the screen has appeared completely, and is not closing yet.</summary>
    bool isScreenOpen;

    sealed class ListItem(dg.dungeon.DataInfo dungeon)
    {
        public dg.dungeon.DataInfo Dungeon { get; } = dungeon;

        /// <summary>The row that shows the dungeon; null while the row is scrolled out of the list.</summary>
        public GroundMapDungeonListItem? Item { get; set; }
        public bool Selected { get; set; }
    }

    public ScrollListBehaviour ScrollList { get; set; } = null!;
    public PoolBehaviour DungeonListItemPool { get; set; } = null!;

    // The two parts of the coloured frame around the list, which is visible at higher difficulties.
    public Image HardModeBackground { get; set; } = null!;
    public Image HardModeBackgroundFooter { get; set; } = null!;
    public Label NameText { get; set; } = null!;
    public Label NameRubyText { get; set; } = null!;

    /// <summary>How much of the area is restored, in percent.</summary>
    public Label FukkodoText { get; set; } = null!;
    public SceneObject AnntenaPanel { get; set; } = null!;
    public SceneObject[] AntennaObjs { get; set; } = [];
    public DifficultyPlate DifficultyPanel { get; set; } = null!;
    public Image AreaImage { get; set; } = null!;
    public SceneObject DetailButton { get; set; } = null!;
    public SceneObject MissionButton { get; set; } = null!;
    public EventPointPanel EventPointPanel { get; set; } = null!;

    static GameData Data => GameData.Instance;
    string PathOfList => $"menu/MapDungeonList?Area={area_.Index}&Difficulty={difficulty_}";

    /// <summary>The path of the screen from which the player enters this area: the map or a list of areas.</summary>
    string PathOfMap
    {
        get
        {
            if (area_.IsBabel) return "menu/MapBabelArea";
            return area_.IsEvent ? "menu/MapEventArea" : $"menu/MapMain?Difficulty={difficulty_}";
        }
    }

    protected override bool IsThere(FrameOption opt) => opt.NamesArea;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsWorldMap = true;

    public override void OnStartFrame(FrameOption opt)
    {
        area_ = Data.GetWorldAreaDataInfo((world.area.Index)opt.GetIntParam("Area", 0));
        difficulty_ = DifficultyOf(opt);
        items_ = [.. area_.GetDungeonsByDifficulty(difficulty_).Select(dungeon => new ListItem(dungeon))];
        // First show the list as it was before the last run. The changes follow when the screen has appeared.
        ShowAsBeforeRun();
        ScrollList.SetItems(items_);
        Redraw();
        var topOfList = new Vector2(0, 1);
        if (!opt.IsBack) ScrollList.ScrollView.NormalizedPosition = topOfList;
        ReadBoosts();
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        await AreaImage.Show(IconManager.GetLargeImage(area_.AreaImageString, Object));
        WorldMapController.Current?.ShowFirst(area_, difficulty_);
    }

    public override void OnChangeState(FrameOption opt)
    {
        DescribeScreen(opt);
        var chosen = items_.Find(item => item.Dungeon.Index == ChosenIn(opt));
        isList = chosen == null;
        // The back button leads from the details to the list, but to the map if the area has closed meanwhile.
        bool canReturnToList = !isList && ReasonToLeave() == null;
        opt.UpperFrameUrl = canReturnToList ? PathOfList : PathOfMap;
        foreach (var item in items_)
        {
            item.Selected = item == chosen;
            item.Item?.SetState(StateOf(item), anim: !isFirstState);
        }
        // IsChangeState means that the player has tapped the dungeon in this list, and does not come from another screen.
        if (chosen != null) ScrollTo(chosen, isSmooth: opt.IsChangeState);
        ScrollList.ScrollView.Enabled = isList;
        isFirstState = false;
    }

    void DescribeScreen(FrameOption opt)
    {
        opt.Caption = new XString.ID(MAP_DUNGEON_LIST_TOP__CAPTION).Get();
        opt.InfoButtonEntry = "LIST_WORLDMAP";
        opt.Particle = FrameParticleType.Ash;
        opt.HeaderItems = HeaderItemsFor(area_);
        opt.Background = GroundMapMain.GetDifficultyDisplayInfo(difficulty_).BackgroundType;
    }

    /// <summary>Returns what the header shows while the player prepares a run in this area: stamina, and keys or jewels.</summary>
    internal static HeaderItem[] HeaderItemsFor(world.area.DataInfo area)
    {
        // "Babel" is the tower, and "Vestrel" are the jewels.
        var keysOrJewels = area.IsBabel ? HeaderItem.Vestrel : HeaderItem.UnlockKey;
        return [HeaderItem.Stamina, keysOrJewels];
    }

    void ScrollTo(ListItem item, bool isSmooth)
    {
        var content = ScrollList.ScrollView.Content;
        float y = items_.IndexOf(item) * RowPitch;
        if (isSmooth) content.Tween(content.Rect!.AnchoredPosition.Y, y, SlideTime, MoveTo);
        else MoveTo(y);

        void MoveTo(float y) => content.Rect!.AnchoredPosition = content.Rect.AnchoredPosition with { Y = y };
    }

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var entry = (ListItem)item.Data!;
        var row = DungeonListItemPool.Create(ScrollList.ScrollView.Content, active: true).Get<GroundMapDungeonListItem>()!;
        entry.Item = row;
        // If the last run has opened this dungeon, the row looks closed at first. The player then sees how it opens.
        bool isAboutToOpen = MapOpenInfo.IsAvailable && MapOpenInfo.Instance!.NextDungeon == entry.Dungeon.DungeonIndex;
        Fill(entry, isNew: isAboutToOpen);
        row.SetState(StateOf(entry));
        // The marks are the dungeon's number and the lock. They only fade with the row while the whole screen opens or closes.
        row.LetMarksIgnoreFade(isScreenOpen);
        row.OnClick = ShowDetails;
        return row.Object;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item)
    {
        DungeonListItemPool.Release(item.Obj!);
        ((ListItem)item.Data!).Item = null;
    }

    public override void OnNews()
    {
        foreach (var item in items_)
        {
            Fill(item);
            if (item.Item is { BottomPanel: { } bottom } row) bottom.Redraw(row);
        }
    }

    public override Routine? OnDeactivateFrame()
    {
        LetMarksIgnoreFade(false);
        return null;
    }

    public void OnDetailButtonClick() => UiaData.Instance.GetInformationDetailOrOriginalTemplateURL(NoticeKey).Done(address => DialogWebView.Open(address));
    public void OnBabelMissionButtonClick() => GroundMain.SetFrame("menu/MissionSelectSystem?mode=event");

    string NoticeKey => Data.ConvertKorvoString(area_.NoticeWebTarget);

    /// <summary>If the request names a dungeon, returns the difficulty of this dungeon. Otherwise, returns its parameter "Difficulty".</summary>
    int DifficultyOf(FrameOption opt) => Array.Find(area_.Dungeons, dungeon => dungeon.Index == ChosenIn(opt))?.DifficultyNumber
        ?? Math.Clamp(opt.GetIntParam("Difficulty", 0), 0, GroundMapMain.DifficultyDisplayInfos.Count - 1);

    static uint ChosenIn(FrameOption opt) => (uint)dg.dungeon.DataInfo.NormalizeDungeonIndex((dg.dungeon.Index)opt.GetIntParam("Dungeon", 0));

    GroundMapDungeonListItem.ItemState StateOf(ListItem item)
    {
        if (isList) return GroundMapDungeonListItem.ItemState.Closed;
        return item.Selected ? GroundMapDungeonListItem.ItemState.Opened : GroundMapDungeonListItem.ItemState.Hidden;
    }

    void Fill(ListItem item, bool isNew = false)
    {
        int suspendFloor = Data.IsSuspendDungeon(item.Dungeon.DungeonIndex);
        item.Item?.Init(area_, item.Dungeon, isSuspend: suspendFloor != 0, suspendFloor, isNewDungeon: isNew);
    }

    void LetMarksIgnoreFade(bool ignoresFade)
    {
        isScreenOpen = ignoresFade;
        foreach (var item in items_) item.Item?.LetMarksIgnoreFade(ignoresFade);
    }

    /// <summary>Shows the details of a dungeon if the player has enough keys. With a party inside, no more keys are needed.</summary>
    void ShowDetails(GroundMapDungeonListItem row)
    {
        SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
        bool isPartyInside = row.isSuspend_ || row.isRescue_;
        if (!isPartyInside && row.Dungeon.GetUseKeyCount() > Data.ReadUnlockKeyCount())
        {
            CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(DUNGEON_LIST_ENTER_UNLOCK_KEY_ERROR));
            return;
        }
        // Forget the offered helpers, so that new ones are loaded for this dungeon.
        UiaData.Instance.CacheHelper.Clear();
        GroundMain.PushState($"{PathOfList}&Dungeon={row.Dungeon.Index}");
    }

    void Redraw()
    {
        NameText.Text = area_.Name;
        NameRubyText.Text = area_.Ruby;
        ShowRestoration();
        // Only areas of the main story show the difficulty, and how much of the area is restored (AnntenaPanel).
        bool isMainStory = area_.ShowDifficultyPanel;
        AnntenaPanel.Active = isMainStory;
        DifficultyPanel.Show(dg.dungeon.DifficultyMode.DIFFICULTY_MODE_NORMAL + difficulty_, isMainStory);
        foreach (var edge in (Image[])[HardModeBackground, HardModeBackgroundFooter])
        {
            edge.Object.Active = difficulty_ > 0;
            edge.Color = GroundMapMain.FrameColors[difficulty_];
        }
        DetailButton.Active = NoticeKey != "";
        // "Babel" is the tower, which has missions of its own.
        MissionButton.Active = area_.IsBabel;
        EventPointPanel.Redraw(area_);
    }

    void ShowRestoration()
    {
        int restored = world.area.DataInfo.GetFukkodoByDungeons([.. items_.Select(item => item.Dungeon)]);
        FukkodoText.Text = $"{restored}%";
        for (int i = 0; i < AntennaObjs.Length; i++) AntennaObjs[i].Active = i == world.area.DataInfo.GetFukkodoLevel(restored);
    }
}
