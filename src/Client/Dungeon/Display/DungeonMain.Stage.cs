using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

// Where the party is, and how far it has to go.
public sealed partial class DungeonMain
{
    [NotAuthored] public short now_dungeon_floor { get; set; }
    public Label textStageName { get; set; } = null!;

    void ShowStage()
    {
        if (!GameData.Instance.IsNeedUpdate()) return;
        GameData.Instance.SetUpdate(false);
        statusMgr_.UpdateStatus();
        var view = GameData.Instance.viewData_;
        now_dungeon_floor = view.floor;
        if (view.dungeon == 0) return;
        var dungeon = GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)view.dungeon);
        textStageName.Text = $"{GameData.Instance.GetDungeonName((MESSAGE_MD_DATABASE_DUNGEON_NAME)dungeon.MessageId)}  {view.floor}F";
    }
}
