/*
 * Lays out banner sprites in a grid and puts a rotating banner selector below them, then taps,
 * holds and shortens that selector and opens a news dialog. Open builds the objects, and the steps
 * listed in the constructor read the selector and the tap count that it sets up.
 */
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore.Data;

namespace Quorlane.TestScenes;

/// <summary>Shows all banners of the hub, three banners that take turns, and a list of news.</summary>
sealed class BannersScene : ClientScene
{
    /// <summary>
    /// The index checks rely on exactly three entries: going left from 0 gives 2, and going right
    /// from 2 gives 0.
    /// </summary>
    static readonly string[] some = ["banner/Welcome", "banner/Lottery_Summer", "banner/Shop_Daily"];

    BannerSelector selector = null!;
    int taps;

    public BannersScene()
    {
        Check("the first is shown", () => selector.CurrentIndex == 0);
        Tap("Left");
        Check("the last comes before the first", () => selector.CurrentIndex == 2);
        // Waits for the screen lock to go before the next tap, so that the tap is not made during
        // the turn.
        Until("it has turned", () => !ScreenLocker.IsLocked);
        Wait(0.3f);
        Tap("Right");
        Check("and the first after the last", () => selector.CurrentIndex == 0);
        Until("it has turned again", () => !ScreenLocker.IsLocked);
        Wait(0.3f);
        Tap("View");
        Check("the screen hears of a tap", () => taps == 1);
        Do("hold it", () => Player.Press(Player.MiddleOf(selector.BannerImage.Object)));
        // The finger stays down for the whole wait, so the step from 0 to 1 can only come from the
        // selector's own timer. Lifting it afterwards must still count as the second tap.
        Wait(5.2f);
        Check("the next has come by itself", () => selector.CurrentIndex == 1);
        Do("let go", () => Player.Lift());
        Until("that was a tap as well", () => taps == 2);
        Look("banners");
        // A list of one is the edge case: the index must return to 0 from 1 and the image must
        // stay visible.
        Do("fewer banners", () => selector.SetBanners(some[..1]));
        Check("one of them is shown", () => selector.CurrentIndex == 0 && selector.BannerImage.Object.Active);
        Do("news", () => CommonDialog.Open(new() { PrefabName = "System/BannerInformationDialog", ButtonOk = "閉じる", CustomParam = new BannerInformationDialog.Param(News()) },
            "学園だより\n新しいお知らせです"));
        Until("they are there", () => ScreenLocker.IsModaled && !ScreenLocker.IsLocked);
        Wait(0.8f);
    }

    internal static KorvoNoticeEventResult[] News() => [.. MasterTables.Shared.Rows<Records.xd.NoticeEvent.DataInfo>()
        .Select(notice => new KorvoNoticeEventResult { messageId = notice.messageId, homeBannerId = notice.bannerText, targetId = notice.targetText })];

    /// <summary>
    /// Fills the selector field, which is null until then. The tap handler is added here too, so
    /// taps counts from the first tap on.
    /// </summary>
    protected override void Open()
    {
        base.Open();
        var grid = Show("""
            <layout anchor="fill"><grid name="Grid" anchor="fill" margin="12 16" cell="344 150" spacing="8 8" columns="2"/></layout>
            """).Find("Grid")!;
        // Takes sprites only and leaves out those whose names begin with "Area_".
        foreach (var (name, kind) in Bundles.Load("banner").Contents.Where(c => c.Kind == typeof(Sprite) && !c.Name.StartsWith("Area_")))
            new SceneObject(name, grid).Add<Image>().Sprite = Bundles.Find<Sprite>("banner/" + name);
        var place = Layouts.Create("hub/BannerSelector", Canvas)!;
        place.Rect!.AnchoredPosition = new(0, -480);
        selector = place.Get<BannerSelector>()!;
        selector.OnClick.Add(() => taps++);
        selector.SetBanners(some);
    }
}
