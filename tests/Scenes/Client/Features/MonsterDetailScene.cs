using Quorlane.Client;
using Quorlane.Client.Features.Books;
using Quorlane.GameCore.Data;
using static Quorlane.Client.Features.Books.GroundPictureBookMonsterDetail;

namespace Quorlane.TestScenes;

/// <summary>Shows the details of monsters, as far as the player knows them.</summary>
sealed class MonsterDetailScene : GameScene
{
    public MonsterDetailScene()
    {
        Do("read all news", News.Read);
        foreach (var mode in Enum.GetValues<Mode>())
        {
            Do("open it", () => GroundPictureBookMonsterDetail.Open(mode == Mode.DetailBoss ? new(Monster("irongolem"))
                : new(mode, GameData.Instance.ReadCreatureDataInfo(Monster("slime")), GroundPictureBookMonsterListContent.TextOf(12))
                    { OnClickLeftButton = (_, _) => { }, OnClickRightButton = (_, _) => { } }));
            Wait(1);
            Look($"{mode}");
            Do("close it", Player.PressBack);
            Wait(0.5f);
        }
    }

    static dg.creature.Index Monster(string code) => (dg.creature.Index)MasterTables.Shared.Key<dg.creature.Index>(code);
}
