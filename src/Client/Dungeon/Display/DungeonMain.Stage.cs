using DifficultyMode = Quorlane.Records.dg.dungeon.DifficultyMode;

namespace Quorlane.Client.Dungeon;

// Where the party is, how far it has to go, and what else counts on this floor.
public sealed partial class DungeonMain
{
    int agingCount;

    [NotAuthored] public short now_dungeon_floor { get; set; } = -1;
    public Label textStageName { get; set; } = null!;
    /// <summary>The floor and the last one.</summary>
    public Label textFloor { get; set; } = null!;
    /// <summary>How much of the way down lies behind the party.</summary>
    public Image imageMeter_ { get; set; } = null!;
    public Image iconDungeonTZ { get; set; } = null!;
    public SceneObject HeaderDifficultyLineHard { get; set; } = null!;
    public SceneObject HeaderDifficultyLineVeryHard { get; set; } = null!;
    /// <summary>Tells of the dungeon, and would tell a rescuer of the wrong floors.</summary>
    public Button buttonDungeonInfo_ { get; set; } = null!;
    public Label textAging_ { get; set; } = null!;

    /// <summary>The boost items in use, one picture for each.</summary>
    public Image[] objBoostItem { get; set; } = [];
    public DungeonPoints SpecialEventPointInfo { get; set; } = null!;
    public DungeonPoints SpecialBabelScoreInfo { get; set; } = null!;

    /// <summary>Tells what a test does that plays by itself, and how often it has begun.</summary>
    /// <param name="sendTime">0 when that has not changed.</param>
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
        // Rescuers who have left the others behind go on to the end.
        int floors = view.rescueFloor >= view.floor ? view.rescueFloor : dungeon.LastFloor;
        textStageName.Text = GameData.Instance.GetDungeonName((MESSAGE_MD_DATABASE_DUNGEON_NAME)dungeon.MessageId);
        textFloor.Text = $"{view.floor}<color=#a9b2d8>/{floors}F</color>";
        buttonDungeonInfo_.Interactable = view.rescueFloor < 1;
        DungeonStatusManager.Fill(imageMeter_, view.floor, floors);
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
        foreach (var (no, picture) in objBoostItem.Index())
        {
            picture.Object.Parent!.Active = no < used.Length;
            if (no >= used.Length) continue;
            var item = new Item();
            item.ReadBaseParameterByIndex((int)used[no]);
            picture.Sprite = IconManager.GetItemIcon(item.IconImage);
        }
    }
}
