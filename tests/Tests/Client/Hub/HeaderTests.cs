/*
 * Builds the hub header on a bare canvas and checks which blocks it shows, what they say and what
 * its info button opens. A screen passes a FrameOption to SetType, which chooses the blocks;
 * LeftPanel.Refresh then brings their texts up to date with the player's data.
 */
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using static Quorlane.Client.Hub.HeaderItem;

namespace Quorlane.Tests;

/// <summary>Tests what the header of the hub shows about the player.</summary>
public sealed class HeaderTests : GameDataTest
{
    readonly GroundMainHeader header;

    public HeaderTests() => header = Layouts.Create("hub/Header", new SceneObject("Canvas"))!.Get<GroundMainHeader>()!;

    /// <summary>
    /// Names come in the order of the children in the layout, not in the order in which a screen
    /// asks for them.
    /// </summary>
    string[] Shown => [.. header.LeftPanel.Object.Children.Where(part => part.Active).Select(part => part.Name)];

    /// <summary>
    /// Items that are given replace the set that belongs to the type, so Full with UnlockKey shows
    /// only that value, and the unknown item 99 is passed over. TopBlock takes the place of
    /// LevelBlock when the level is not shown. An unknown type empties the left panel but leaves
    /// the header active, while Hide switches off both.
    /// </summary>
    [Theory]
    [InlineData(GroundMainHeader.HeaderType.Full, new HeaderItem[0], "LevelBlock Stamina Gold Vestrel BottomBlock", true)]
    [InlineData(GroundMainHeader.HeaderType.PlayerInfo, new HeaderItem[0], "LevelBlock BottomBlock", false)]
    [InlineData(GroundMainHeader.HeaderType.Full, new[] { UnlockKey, (HeaderItem)99 }, "TopBlock UnlockKey BottomBlock", false)]
    [InlineData(GroundMainHeader.HeaderType.Garakuta, new HeaderItem[0], "TopBlock Gold Garakuta BottomBlock", false)]
    [InlineData(GroundMainHeader.HeaderType.Hide, new HeaderItem[0], "", false)]
    [InlineData((GroundMainHeader.HeaderType)99, new HeaderItem[0], "", false)]
    public void A_screen_chooses_the_values(GroundMainHeader.HeaderType type, HeaderItem[] items, string parts, bool levelLeadsOn)
    {
        // Show other values first. None of them may remain.
        header.SetType(new() { HeaderItems = [Vestrel, GakuenLevel, Gold] });
        header.SetType(new() { HeaderType = type, HeaderItems = items });
        Assert.Equal(parts, string.Join(' ', Shown));
        Assert.Equal((parts != "", type != GroundMainHeader.HeaderType.Hide, levelLeadsOn),
            (header.LeftPanel.Object.Active, header.Header.Active, header.LeftPanel.isEnableOnClick));
    }

    [Fact]
    public void Values_are_those_of_now_and_a_quiet_frame_takes_no_memory()
    {
        UiaData.Instance.Player.MarkUploaded(UiaData.Instance.Player.ToKeyValueDict());
        UiaData.Instance.Player.Stamina.SetStaminaForLevelUp(30);
        var option = new FrameOption { HeaderType = GroundMainHeader.HeaderType.Full };
        header.SetType(option);
        // SetType writes the items it has chosen back into the option of the caller.
        Assert.Equal([GakuenLevel, Stamina, Gold, Vestrel], option.HeaderItems);
        Data.AddMoney(1234);
        Data.ReduceStamina(3);
        header.LeftPanel.Refresh();
        var stamina = header.LeftPanel.Object.Find("Stamina")!.Get<HeaderStamina>()!;
        // Stamina was set to 30 and reduced by 3, hence 27/30. The change appears only after
        // Refresh.
        Assert.Equal(($"{Data.GetMoney():#,0}", "27/30"), (header.LeftPanel.Object.Find("Gold")!.Get<HeaderValue>()!.MainText.Text, stamina.MainText.Text));
        Assert.Matches(@"^0\d:\d\d/05:00$", stamina.RecoveryText.Text);

        // One of the five attempts may need memory, because the clock in the header may advance by a second.
        Assert.Contains(Enumerable.Range(0, 5), _ =>
        {
            // Memory is counted for this thread alone, so work on other threads does not disturb
            // the result. One attempt in which 20 refreshes allocate nothing is enough.
            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < 20; i++) header.LeftPanel.Refresh();
            return GC.GetAllocatedBytesForCurrentThread() == before;
        });
    }

    [Fact]
    public void The_guide_opens_the_list_of_a_screen()
    {
        header.SetType(new() { InfoButtonEntry = "LIST_HOME" });
        header.OnInfoButtonClick();
        Assert.Contains(Scenes.FindComponent<DialogHelpMenu>()!.List.Content.Children, row => row.Active);
    }
}
