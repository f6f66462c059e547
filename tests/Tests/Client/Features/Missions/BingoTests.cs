/*
 * Visits the bingo screen after every kind of deed has been noted 20 times, which is enough to
 * fill the first card. `Visit` opens the screen and closes the dialogs that follow, so the tests
 * see only the final state. One test has room for the rewards, and the other fills the player's
 * storage first.
 */
using Quorlane.Client.Features.Missions;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Deed = Quorlane.Records.xd.MissionItem.Type;

namespace Quorlane.Tests;

/// <summary>Tests the rewards that the bingo screen gives out when the player opens it.</summary>
public sealed class BingoTests : GameTest
{
    static GameCore.Missions.PlayerMissions Kept => EntryPoints.Core.Player.Missions;

    public BingoTests()
    {
        EnterHub();
        CloseAll();
        foreach (var deed in Enum.GetValues<Deed>()) Kept.Note(deed, 20);
    }

    /// <summary>Closes one dialog after another until no new one opens.</summary>
    static void CloseAll()
    {
        // A new dialog may open a few frames after the last one, so the screen must be free of
        // modals for 31 rounds in a row. A locked modal is left alone until it can be closed, and
        // it sets the count back to 0.
        int quiet = 0;
        FramesUntil(() =>
        {
            quiet = ScreenLocker.IsModaled ? 0 : quiet + 1;
            if (!ScreenLocker.IsModaled || ScreenLocker.IsLocked) return quiet > 30;
            if (ScreenLocker.IsOpenCommonDialog) Scenes.FindComponent<CommonDialog>()!.Close(0);
            else ScreenLocker.Unmodal();
            return false;
        });
    }

    /// <summary>
    /// A player without this purse counts as having no jewels.
    /// </summary>
    static int Jewels => Client.PlayerData.UiaData.Instance.Player.GetVestrel()?.Total ?? 0;

    static void Visit()
    {
        GroundMain.SetFrame("menu/Bingo/BingoTop");
        FramesUntil(() => GroundMain.Instance!.CurrentFrame!.Name == "BingoTop");
        CloseAll();
    }

    [Fact]
    public void A_full_card_gives_all_that_it_has_and_makes_room()
    {
        int before = Jewels;
        Visit();
        Assert.Equal(["card1"], Kept.BingoCardsDone);
        var screen = Scenes.FindComponent<BingoMain>()!;
        Assert.Equal(("もう一枚", "0"), (screen.captionText_.Text, screen.molecule_.Text));
        // The reward for the eighth line is 50 jewels.
        Assert.Equal(50, Jewels - before);
    }

    [Fact]
    public void Without_room_the_card_keeps_everything()
    {
        var player = EntryPoints.Core.Player;
        while (player.FreeRoomForItems > 0) player.Receive(new(Rules.RewardSort.Item, "FOOD_RICE_1"));
        // The things are counted only when the storage is full, so a single item given during the
        // visit would change the number.
        int things = player.Items.Count;
        Visit();
        Assert.Equal(things, player.Items.Count);
        // No square or line of the card may be closed, because a closed one would not give its
        // reward again.
        Assert.DoesNotContain(Kept.States, state => state.Key.StartsWith("card1") && state.Value.IsClosed);
    }
}
