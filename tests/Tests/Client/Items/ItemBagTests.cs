using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.TestScenes;

namespace Quorlane.Tests;

/// <summary>Tests the screen that shows the eight bags one after another.</summary>
public sealed class ItemBagTests : GameTest
{
    /// <summary>The player cannot go back from the first bag, or on from the last one. A bag without a name of its own gets the usual name.</summary>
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
