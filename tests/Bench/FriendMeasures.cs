using Quorlane.Client.Features.Friends;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Sorting;
using Quorlane.Engine;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>The list of all friends that a player can have.</summary>
static class FriendMeasures
{
    const int Most = 300, Step = 40;

    sealed class FullList : GameScene
    {
        public FullList()
        {
            Do("read all news", News.Read);
            Do("make friends", () => Neighbours.Befriend(Most));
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

    /// <summary>Everything from the server's database to the rows in sight.</summary>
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

    /// <summary>A frame with a quick finger on the list, beside one while it rests.</summary>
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
