using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Sorting;
using Quorlane.Engine;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>Measures the item list with as many items as the warehouse can hold.</summary>
static class ItemMeasures
{
    const int Things = 1500, Step = 40;

    sealed class FullList : GameScene
    {
        public FullList()
        {
            Do("get all that there is room for", () => Riches.GiveItems(Things));
            Do("open the list", () => GroundMain.SetFrame("menu/GroundItemList"));
            Until("it is there", () => GroundMain.Instance!.CurrentFrame!.Name == "GroundItemList");
            Wait(2);
        }
    }

    static readonly Lazy<GroundItemListManager> list = new(() =>
    {
        ScenePlayer.Play(new FullList());
        return GroundMain.Instance!.CurrentFrame!.Get<GroundItemListManager>()!;
    });

    /// <summary>Opens the item list, from reading the items in the game core to the visible icons.</summary>
    public static (Action, Action) Opening()
    {
        var screen = list.Value;
        return (() =>
        {
            screen.OnStartFrame(new());
            screen.List.Update();
        }, Nothing);
    }

    public static (Action, Action) Sorting()
    {
        var screen = list.Value;
        var keys = SortOption.AllItemSortKeys;
        int next = 0;
        return (() =>
        {
            SortOption.GetSortOptionByMode(SortOption.Mode.ItemSelect).ItemSortKey = keys[next++ % keys.Length];
            screen.updateItemInfo();
            screen.List.Update();
        }, Nothing);
    }

    /// <summary>Shows a frame while the list scrolls fast, compared with a frame while the list stands still.</summary>
    public static (Action, Action) Scrolling()
    {
        var content = list.Value.List.ScrollView.Content;
        return (() =>
        {
            content.Position += new System.Numerics.Vector3(0, Step, 0);
            Window.ShowFrame(1 / 60f);
        }, () => Window.ShowFrame(1 / 60f));
    }

    static void Nothing() { }
}
