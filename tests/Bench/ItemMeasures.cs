using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Sorting;
using Quorlane.Engine;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>The list of all that a player can own.</summary>
static class ItemMeasures
{
    const int Things = 1500, Step = 40;

    sealed class FullList : GameScene
    {
        public FullList()
        {
            Do("get all that there is room for", () => Riches.Receive(Things));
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

    /// <summary>Everything from the game core to the icons in sight.</summary>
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

    /// <summary>A frame with a quick finger on the list, beside one while it rests.</summary>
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
