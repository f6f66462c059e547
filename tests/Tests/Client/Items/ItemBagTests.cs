using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.TestScenes;

namespace Quorlane.Tests;

/// <summary>The screen that shows the eight bags in turn.</summary>
public sealed class ItemBagTests : GameTest
{
    /// <summary>There is nothing before the first and after the last, and a bag without a name has its usual one.</summary>
    [Theory]
    [InlineData(0, -1, 0, "星めぐり", "星めぐり")]
    [InlineData(0, 1, 1, " ", "バッグ2")]
    [InlineData(7, -1, 6, "", "バッグ7")]
    [InlineData(7, 1, 7, " 夜道 ", "夜道")]
    public void Bags_follow_each_other_and_take_names(int from, int way, int to, string written, string name)
    {
        EnterHub();
        News.Read();
        GameData.Instance.currentBagNo = from;
        GroundMain.SetFrame("menu/GroundItemBag");
        FramesUntil(() => GroundMain.Instance!.CurrentFrame?.Name == "GroundItemBag" && !ScreenLocker.IsLocked);
        var screen = GroundMain.Instance!.CurrentFrame!.Get<GroundItemBagManager>()!;
        if (way < 0) screen.OnSetBagLeft();
        else screen.OnSetBagRight();
        screen.OnEditBagName();
        screen.inputNameField_.Text = written;
        screen.inputNameField_.Leave();
        Assert.Equal((to, name, $"Image ({to})"), (GameData.Instance.currentBagNo, screen.bagNameText_.Text, screen.currentCursor.Parent!.Name));
        Assert.Equal(name, GameData.Instance.presetBagName[to]);
    }
}
