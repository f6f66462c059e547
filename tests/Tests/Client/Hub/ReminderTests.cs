/*
 * Checks two questions that come back after three days, by shifting the server time instead of
 * waiting. Both keep their dates outside the test, so the constructor clears the store first.
 */
using Quorlane.Client;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>Tests questions that the game asks again after some days.</summary>
public sealed class ReminderTests : EngineTest
{
    readonly GameData data = new();

    public ReminderTests()
    {
        KeyValueStore.Shared.Clear();
        UiaData.CreateInstance(true);
    }

    /// <summary>
    /// Three days are 259200 seconds. The cases lie a minute to either side.
    /// </summary>
    [Theory]
    [InlineData(0, false, false)]
    [InlineData(3 * 86400 - 60, false, false)]
    [InlineData(3 * 86400 + 60, true, true)]
    public void Days_are_counted_from_the_first_question(int seconds, bool asksForLink, bool resetsNotifications)
    {
        // Asking starts the count by itself: with an offset of 0, the second look already gives
        // false for the notifications, though nothing was saved in between.
        Assert.Equal((false, true), (data.IsLinkagePopupRestricted(3), data.IsPushNotificationResetDate(3)));
        UiaData.Instance.BrennikTimeOffset = seconds;
        Assert.Equal((asksForLink, resetsNotifications), (data.IsLinkagePopupRestricted(3), data.IsPushNotificationResetDate(3)));
        data.SaveLinkagePopupLastConfirmDate();
        data.SavePushNotificationResetDate();
        Assert.Equal((false, false), (data.IsLinkagePopupRestricted(3), data.IsPushNotificationResetDate(3)));
    }
}
