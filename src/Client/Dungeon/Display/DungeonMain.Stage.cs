using DifficultyMode = Quorlane.Records.dg.dungeon.DifficultyMode;

namespace Quorlane.Client.Dungeon;

// Shows where the party is, how many floors lie ahead, which boost items are in use, and the points of the run.
public sealed partial class DungeonMain
{
    int agingCount;

    [NotAuthored] public short now_dungeon_floor { get; set; } = -1;
    public Label textStageName { get; set; } = null!;
    /// <summary>The number of the present floor and of the last floor, such as "3/10F".</summary>
    public Label textFloor { get; set; } = null!;
    /// <summary>The bar that shows how many floors of the dungeon the party has reached.</summary>
    public Image imageMeter_ { get; set; } = null!;
    public Image iconDungeonTZ { get; set; } = null!;
    public SceneObject HeaderDifficultyLineHard { get; set; } = null!;
    public SceneObject HeaderDifficultyLineVeryHard { get; set; } = null!;
    /// <summary>Opens the description of the dungeon. Disabled in a rescue, for which the number of floors would be wrong.</summary>
    public Button buttonDungeonInfo_ { get; set; } = null!;
    public Label textAging_ { get; set; } = null!;

    /// <summary>The icons of the boost items in use.</summary>
    public Image[] objBoostItem { get; set; } = [];
    public DungeonPoints SpecialEventPointInfo { get; set; } = null!;
    public DungeonPoints SpecialBabelScoreInfo { get; set; } = null!;

    /// <summary>Shows what an automatic test of the game is doing, and how often the test has begun.</summary>
    /// <param name="sendTime">Despite its name, how often the test has begun; 0 to keep the number that is shown.</param>
    public void SetAgingInfo(string text, int sendTime)
    {
        if (sendTime > 0) agingCount = sendTime;
        textAging_.Object.Active = text != "";
        textAging_.Text = $"({text}) {agingCount}";
    }

    void ShowStage()
    {
        if (!GameData.Instance.IsNeedUpdate()) return;
        GameData.Instance.SetUpdate(false);
        var view = GameData.Instance.viewData_;
        if (view.dungeon != 0 && view.floor != now_dungeon_floor) ShowFloor(view);
        statusMgr_.UpdateStatus();
        SpecialEventPointInfo.Show(view.eventPointEnableFlag != 0, view.eventPoint);
        SpecialBabelScoreInfo.Show(view.babelScoreEnableFlag != 0, view.babelScore);
    }

    void ShowFloor(KorvoMainPanelViewData view)
    {
        var dungeon = GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)view.dungeon);
        now_dungeon_floor = view.floor;
        // A rescue usually ends on the floor of the fallen party. If the rescuers are beyond it, show the dungeon's last floor.
        int lastFloor = view.rescueFloor >= view.floor ? view.rescueFloor : dungeon.LastFloor;
        textStageName.Text = GameData.Instance.GetDungeonName((MESSAGE_MD_DATABASE_DUNGEON_NAME)dungeon.MessageId);
        textFloor.Text = $"{view.floor}<color=#a9b2d8>/{lastFloor}F</color>";
        // During a rescue, rescueFloor is above 0, and this button is disabled.
        buttonDungeonInfo_.Interactable = view.rescueFloor < 1;
        DungeonStatusManager.Fill(imageMeter_, view.floor, lastFloor);
        iconDungeonTZ.Sprite = IconManager.GetTerrainIcon(dungeon.TerrainIndex);
        HeaderDifficultyLineHard.Active = dungeon.Difficulty == DifficultyMode.DIFFICULTY_MODE_HARD;
        HeaderDifficultyLineVeryHard.Active = dungeon.Difficulty == DifficultyMode.DIFFICULTY_MODE_VERYHARD;
        SpecialEventPointInfo.Icon.Sprite = IconManager.GetIcon("icon", GameData.Instance.GetEventIconName((world.area.Index)dungeon.AreaId));
        ShowBoostItems(view.boostItemIndex);
        turnPanelWindow_.ClearTurnPanelCache();
        statusMgr_.InitStatus(dungeon);
    }

    void ShowBoostItems(uint[] boosts)
    {
        uint[] used = [.. boosts.Where(item => item != 0)];
        foreach (var (index, icon) in objBoostItem.Index())
        {
            bool isUsed = index < used.Length;
            icon.Object.Parent!.Active = isUsed;
            if (!isUsed) continue;
            var item = new Item();
            item.ReadBaseParameterByIndex((int)used[index]);
            icon.Sprite = IconManager.GetItemIcon(item.IconImage);
        }
    }
}
