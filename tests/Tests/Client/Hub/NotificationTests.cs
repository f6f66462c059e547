/*
 * Checks the reminders that are set when the game is paused, and the choice of due notifications
 * while it runs. The constructor grants the permission, unlocks WorldMap and spends stamina, so
 * that there is a recovery to announce.
 */
using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>Tests the notifications for players who are busy or away.</summary>
public sealed class NotificationTests : GameDataTest
{
    readonly NotificationManager manager;

    public NotificationTests()
    {
        manager = new SceneObject("Notices").Add<NotificationManager>();
        GameOption.CreateInstance();
        GameOption.Instance.SetUiUnlock(GameOption.UiUnlock.WorldMap, true);
        KeyValueStore.Shared.Set("PUSH_NOTIFICATION_ACCEPTED", 1);
        UiaData.Instance.Player.Stamina.SetStaminaForLevelUp(30);
        Data.ReduceStamina(10);
    }

    [Theory]
    [InlineData(true, true, 1)]
    [InlineData(false, true, 0)]
    [InlineData(true, false, 0)]
    public void The_system_tells_while_the_game_is_put_away(bool isAccepted, bool knowsTheCity, int count)
    {
        KeyValueStore.Shared.Set("PUSH_NOTIFICATION_ACCEPTED", isAccepted ? 1 : 0);
        GameOption.Instance.SetUiUnlock(GameOption.UiUnlock.WorldMap, knowsTheCity);
        manager.OnApplicationPause(true);
        Assert.Equal(count, Reminders.Count);
        // Resuming alone keeps the reminder. It is gone only after the focus has returned as well.
        manager.OnApplicationPause(false);
        Assert.Equal(count, Reminders.Count);
        manager.OnApplicationFocus(true);
        Assert.Equal(0, Reminders.Count);
    }

    [Fact]
    public void Each_is_told_once_whatever_their_order()
    {
        var now = GameData.GetNow();
        List<NotificationItem> items =
            [.. new[] { -10, -60, 0, 30 }.Select(seconds => new NotificationItem(NotificationItemType.RecoveryFinished, now.AddSeconds(seconds), $"{seconds}"))];
        // The item that is due exactly now is not taken yet. It comes at 5 seconds, and nothing is
        // repeated at 10. Both past items come in the order of the list, not of their times.
        Assert.Equal(["-10", "-60"], Tell(0));
        Assert.Equal(["0"], Tell(5));
        Assert.Empty(Tell(10));
        Assert.Equal(["30"], Tell(31));

        IEnumerable<string> Tell(int seconds) => manager.TakeDue(items, now.AddSeconds(seconds)).Select(item => item.Message);
    }

    public override void Dispose()
    {
        // Reminders are shared between tests, and a failed assertion can leave some behind.
        Reminders.Clear();
        GameOption.DeleteInstance();
        base.Dispose();
    }
}
