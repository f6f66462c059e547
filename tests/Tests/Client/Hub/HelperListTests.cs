using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>Choosing who comes along on a run.</summary>
public sealed class HelperListTests : GameTest
{
    public HelperListTests() => EnterHub();

    /// <summary>The screen and its rows are used again, whoever they have shown before.</summary>
    [Fact]
    public void Whoever_comes_again_finds_one_row_for_each_helper()
    {
        for (int visit = 0; visit < 2; visit++)
        {
            Go($"menu/MapFriendSelect?Dungeon={Const.DungeonIndex.D11001}");
            var list = Scenes.FindComponent<GroundMapFriendSelect>()!.ScrollList;
            var rows = list.Items.Select(item => item.Obj).OfType<SceneObject>().ToHashSet();
            Assert.NotEmpty(rows);
            Assert.Equal(rows, list.ScrollView.Content.Children.Where(row => row.Active).ToHashSet());
            Go("menu/MapMain");
        }
    }

    static void Go(string address)
    {
        GroundMain.SetFrame(address);
        Frames(10);
        FramesUntil(() => GroundMain.Instance!.GetTransitionInfo() == null && !ScreenLocker.IsLocked);
        Frames(5);
    }
}
