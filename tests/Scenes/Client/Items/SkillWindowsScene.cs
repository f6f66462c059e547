/*
 * Improves the same sword through the separate skill window, then looks at the terrains a weapon
 * can awaken to. GiveMaterials from SkillLevelUpScene supplies the sword, its id and the means to
 * pay. The frame is opened directly with the warehouse item as its parameter, so the warehouse
 * must already know the sword.
 */
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Shows what the improved skill of a sword would do, and improves it.</summary>
sealed class SkillWindowsScene : GameScene
{
    static SceneObject Screen => GroundMain.Instance!.CurrentFrame!;

    public SkillWindowsScene()
    {
        Do("read all news", News.Read);
        Do("get what it takes", SkillLevelUpScene.GiveMaterials);
        Do("see the items", () => GroundMain.Instance!.OnOpenEquipmentSkillWindow());
        Arrive("GroundItemList");
        Do("look at the sword's skill", () =>
            GroundMain.SetFrame("menu/CraftSkillLevelUp", new() { Param = Client.GameData.Instance.GetItemWarehouse().GetItem(SkillLevelUpScene.Sword) }));
        Arrive("CraftSkillLevelUp");
        Look("now and then");
        Do("make it better", () => Player.Tap(Screen.Find("Decide")!));
        AnswerQuestion("make it better?");
        LookAndClose("better");
        Arrive("GroundItemList");
        // Takes the first weapon whose UpperLevel is 0, which need not be the sword; First throws
        // if there is none.
        Do("see what it can awaken to", () =>
            GroundMain.Instance!.OnOpenCrafrAwakeMaterialSelectWindow(Client.GameData.Instance.GetItemWarehouse().First(item => item is { IsWeapon: true, UpperLevel: 0 })));
        Arrive("CraftAwakeElemWindow");
        Look("terrains");
        Do("choose one", () => Player.Tap(Screen.GetBelow<CraftAwakeElement>().First(terrain => terrain.detailButton_.Object.Active).detailButton_.Object));
        Arrive("ItemDetailAwake");
        Look("what that takes");
        // Checked last, after the awakening windows were only looked at: one upgrade takes
        // seal_edge_3 to seal_edge_4.
        Check("it is better", () => EntryPoints.Core.Player.Items.Find(SkillLevelUpScene.Sword)!.AwakeSkill == "seal_edge_4");
    }
}
