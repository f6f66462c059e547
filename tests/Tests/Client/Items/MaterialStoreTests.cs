/*
 * Exchanges one metal in three grades on the fusion screen, where five pieces make one of the next
 * grade, or a piece is broken up into the lower one. Open gives the player materials before it
 * shows the screen, Tap chooses a material, and Agree clears the dialogs that follow an exchange.
 * The outcome is read from the player's purse and from the panel for the quantity.
 */
using Quorlane.BackendService;
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Rules;
using Quorlane.TestScenes;

namespace Quorlane.Tests;

/// <summary>Tests the exchange of materials for higher or lower grades.</summary>
public sealed class MaterialStoreTests : GameTest
{
    const string Low = "METAL_CLOCK_1", Middle = "METAL_CLOCK_2", High = "METAL_CLOCK_3";

    static SozaiWindowFusion Screen => GroundMain.Instance!.CurrentFrame!.Get<SozaiWindowFusion>()!;
    static DialogSozaiWindowFusion Panel => Screen.dialogSozaiWindowFusion_;
    static int Count(string code) => EntryPoints.Core.Player.Purse.Materials.GetValueOrDefault(code);

    static void Open(params (string Code, int Count)[] materials)
    {
        EnterHub();
        News.Read();
        foreach (var (code, count) in materials) EntryPoints.Core.Player.Receive(new(RewardSort.Item, code, count));
        GroundMain.SetFrame("menu/SozaiWindowFusion0323");
        FramesUntil(() => GroundMain.Instance!.CurrentFrame!.Name == "SozaiWindowFusion0323" && !ScreenLocker.IsLockedOrModal);
    }

    /// <summary>
    /// First throws when no known place shows the material, so a tap cannot miss unnoticed.
    /// </summary>
    static void Tap(string code) => Scenes.AllObjects().Select(at => at.Get<MaterialPlace>())
        .First(place => place is { IsKnown: true } && place.Material.itemIndex == MasterTables.Shared.Key<dg.item.Index>(code))!.Thumbnail.OnClick.Invoke();

    /// <summary>Closes all messages, and answers all questions with yes.</summary>
    static void Agree()
    {
        // Go on for a fixed number of frames instead of stopping at the first quiet one, because
        // another message may still follow.
        for (int i = 0; i < 120; i++)
        {
            Frames();
            if (ScreenLocker.IsOpenCommonDialog && !ScreenLocker.IsLocked) Scenes.FindComponent<CommonDialog>()!.Close(0);
        }
    }

    /// <summary>
    /// Combining takes five pieces, so 4 are too few, while one is enough to break up. Low cannot
    /// be broken up, and High can go neither way.
    /// </summary>
    [Theory]
    [InlineData(Low, 4, false, false)]
    [InlineData(Low, 5, false, true)]
    [InlineData(High, 5, false, false)]
    [InlineData(Low, 5, true, false)]
    [InlineData(Middle, 0, true, false)]
    [InlineData(Middle, 1, true, true)]
    [InlineData(High, 1, true, false)]
    public void Only_what_can_be_exchanged_can_be_chosen(string code, int count, bool breaksUp, bool works)
    {
        // A player who has had two grades of a material knows all three.
        Open((Low, 1), (Middle, 1));
        EntryPoints.Core.Player.Purse.Materials[Middle] = 0;
        // This must come after the line above, which would otherwise wipe the count in the cases
        // for Middle.
        EntryPoints.Core.Player.Purse.Materials[code] = count;
        // Switch the mode, because this also shows the new numbers.
        Screen.OnSwitchMode();
        // A second switch leads back to combining.
        if (!breaksUp) Screen.OnSwitchMode();
        Tap(code);
        Assert.Equal(works, Panel.Quantity.Active);
        // A second tap on the same material closes the panel again.
        if (works) Tap(code);
        Assert.False(Panel.Quantity.Active);
    }

    /// <summary>If the save fails, the exchange still counts. The next tap must not repeat it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_exchange_happens_once(bool fails)
    {
        Open((Low, 12));
        Tap(Low);
        Panel.OnAddValue(5);
        // The added 5 is cut to what the stock allows: 12 pieces are enough for 2 exchanges of
        // five.
        Assert.Equal("2", Panel.SlideNumText.Text);
        if (fails) Requests.Running!.TestHook = _ => throw new RefusedException("UNSUPPORTED_API_CALLED");
        // No frame passes between these taps, so only the first may count.
        for (int i = 0; i < 3; i++) Panel.OnClickExcuteButton();
        Agree();
        Requests.Running!.TestHook = null;
        // Saving works again, but nothing is chosen any more. 12 - 2 * 5 = 2 of Low and 2 of
        // Middle have to remain.
        Panel.OnClickExcuteButton();
        Agree();
        Assert.Equal((2, 2, false), (Count(Low), Count(Middle), Panel.Quantity.Active));
    }
}
