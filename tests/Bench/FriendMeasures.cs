using Quorlane.Client.Features.Friends;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Sorting;
using Quorlane.Engine;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>Measures the friend list with as many friends as a player can have.</summary>
static class FriendMeasures
{
    const int Most = 300, Step = 40;

    sealed class FullList : GameScene
    {
        public FullList()
        {
            Do("read all news", News.Read);
            Do("make friends", () => Neighbours.AddFriends(Most));
            Do("open the list", () => GroundMain.SetFrame("menu/FriendList"));
            Until("it is there", () => GroundMain.Instance!.CurrentFrame!.Name == "FriendList");
            Wait(2);
        }
    }

    static readonly Lazy<GroundFriendList> list = new(() =>
    {
        ScenePlayer.Play(new FullList());
        return GroundMain.Instance!.CurrentFrame!.Get<GroundFriendList>()!;
    });

    /// <summary>Loads the friend list, from the query in the service's database to the visible rows.</summary>
    public static (Action, Action) Opening()
    {
        var screen = list.Value;
        return (() =>
        {
            var load = screen.OnLoadFrame(new()).AsPromise();
            Measure.PassUntil(() => load.IsSettled);
        }, Nothing);
    }

    public static (Action, Action) Sorting()
    {
        var screen = list.Value;
        var keys = SortOption.FriendCharacterSortKeys;
        int next = 0;
        return (() =>
        {
            SortOption.GetSortOptionByMode(SortOption.Mode.CharacterFriendList).CharacterSortKey = keys[next++ % keys.Length];
            screen.Redraw();
        }, Nothing);
    }

    /// <summary>Shows a frame while the list scrolls fast, compared with a frame while the list stands still.</summary>
    public static (Action, Action) Scrolling()
    {
        var content = list.Value.ListController.ScrollView.Content;
        return (() =>
        {
            content.Position += new System.Numerics.Vector3(0, Step, 0);
            Window.ShowFrame(1 / 60f);
        }, () => Window.ShowFrame(1 / 60f));
    }

    static void Nothing() { }
}
