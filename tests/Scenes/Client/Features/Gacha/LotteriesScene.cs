/*
 * Opens the list of lotteries, then the odds of lottery 2, the contents of the box of lottery 21,
 * and the featured characters of lottery 2. Find looks a lottery up by its number, and Guide hands
 * the result to the provision guide, with a box if there is one.
 */
using Quorlane.Client.Features.Gacha;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Shows the list of lotteries, the prizes of two of them, and the featured characters of one.</summary>
sealed class LotteriesScene : GameScene
{
    static GroundGachaTop.GachaBannerItem Find(int lottery) => GroundGachaTop.GetTotalGachaList().Find(item => item.data.GachaCtrl.Id == lottery)!;

    /// <summary>
    /// The screen receives an array of two values, the lottery and its box. For a lottery without a
    /// box the second one is null.
    /// </summary>
    static void Guide(int lottery, UiaCacheLotBox.CLotBox? box = null) => GroundMain.SetFrame("gacha/GachaProvisionGuide", new() { Param = new object?[] { Find(lottery), box } });

    SceneObject Explanation => Find("GachaCatalog/ExplanationPos/SkillExplanationSkillWindowUI/RootLayout");

    public LotteriesScene()
    {
        Do("read the news", News.Read);
        Do("have points", () =>
        {
            // The points are set before the list opens, so that it already shows them.
            EntryPoints.Core.Player.Purse.Money[19] = 250;
            EntryPoints.Core.Player.Purse.EventPoints["MARKET"] = 1250;
        });
        Do("go to the lotteries", () => GroundMain.SetFrame("gacha/GachaTop"));
        Wait(1);
        Look("on the way");
        // Waits until there is an entry for each lottery. The demand for more than four keeps the
        // wait from ending while both numbers are still zero.
        Until("all lotteries are there", () => Scenes.FindComponent<GroundGachaTop>() is { } top && top.Content.Children.Count == GroundGachaTop.GetTotalGachaList().Count
            && top.Content.Children.Count > 4 && !ScreenLocker.IsLocked);
        Wait(1);
        Look("the lotteries");
        Do("see the others", () => Scenes.FindComponent<GroundGachaTop>()!.scrollView.NormalizedPosition = default);
        Wait(0.3f);
        Look("more lotteries");
        Do("ask for the odds", () => Guide(2));
        Arrive("GachaProvisionGuide");
        Wait(0.5f);
        Look("odds");
        Do("of the sure ones", () => Scenes.FindComponent<GroundGachaProvisionGuide>()!.OnSetConfirmTab());
        Wait(0.3f);
        Look("sure odds");
        Do("go back", Player.PressBack);
        Arrive("GachaTop");
        // The box isn't part of the lottery's entry. It is looked up among the player's boxes by
        // the number of the lottery's single draw.
        Do("look into a box", () => Guide(21, UiaData.Instance.LotBoxes.Find(Find(21).data.Single!.Id)));
        Arrive("GachaProvisionGuide");
        Wait(0.5f);
        Look("a box");
        Do("see who is featured", () => GroundMain.SetFrame("gacha/GachaCatalog?type=single", new() { Param = Find(2) }));
        Arrive("GachaCatalog");
        Wait(0.5f);
        Look("featured");
        // Taps the skill of a featured character. The explanation must then stay open until the
        // tap on the catalog itself.
        Tap("GachaCatalog/Scroll/Content/Item/Skill");
        Check("a skill is explained", () => Explanation.Active);
        Look("a skill");
        Tap("GachaCatalog");
        Check("a touch anywhere closes it", () => !Explanation.Active);
    }
}
