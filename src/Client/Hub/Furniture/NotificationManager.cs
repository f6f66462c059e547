using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Hub;

/// <summary>Tells the player when something is ready: on the screen, or by the operating system if the game is minimised.</summary>
public sealed class NotificationManager : SingletonComponent<NotificationManager>, IUpdate
{
    /// <summary>The pause between two checks for notices.</summary>
    static readonly TimeSpan interval = TimeSpan.FromSeconds(5);
    /// <summary>The delay between the time of a notice and the moment when it appears on the screen.</summary>
    static readonly TimeSpan grace = TimeSpan.FromSeconds(1);

    /// <summary>Whether notices of this game are scheduled in the operating system.</summary>
    bool registered;

    /// <summary>When the manager last looked for notices that are due, by the game's clock.</summary>
    DateTime lastCheckedAt;
    /// <summary>The time of the newest notice that was shown, as in <see cref="NotificationItem.FireAt"/>. Older notices are not shown again.</summary>
    DateTime lastShowAt;

    /// <summary>Whether the player gets notices. Before he has unlocked the map, nothing can become ready, so there is nothing to tell.</summary>
    static bool IsWanted => GameOption.Current?.GetUiUnlock(GameOption.UiUnlock.WorldMap) == true && GameData.IsValid;

    public void Update()
    {
        var now = GameData.GetNow();
        // Check only every few seconds. If the clock was set back, lastCheckedAt lies in the future, so do not wait for that time.
        if (now >= lastCheckedAt && now <= lastCheckedAt + interval) return;
        lastCheckedAt = now;
        if (!IsWanted) return;
        var due = TakeDue(NotificationCollector.CollectAll(), now);
        if (due.Count > 0) GroundMain.TellNews();
        if (UiaData.IsPushAccepted) due.ForEach(item => NotificationWindow.Instance.ShowMessage(item.Message));
    }

    /// <summary>Returns the notices that are due and were not returned before.</summary>
    public List<NotificationItem> TakeDue(List<NotificationItem> items, DateTime now)
    {
        var due = items.FindAll(item => item.FireAt <= now - grace && item.FireAt > lastShowAt);
        if (due.Count > 0) lastShowAt = due.Max(item => item.FireAt);
        return due;
    }

    public void OnApplicationPause(bool paused)
    {
        if (!paused) return;
        NotificationTable.ClearAll();
        if (!IsWanted || !UiaData.IsPushAccepted) return;
        NotificationTable.Register(NotificationCollector.CollectAll());
        registered = true;
    }

    public void OnApplicationFocus(bool focused)
    {
        if (!focused || !registered) return;
        NotificationTable.ClearAll();
        registered = false;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Window.MinimisedChanged += OnApplicationPause;
        Window.FocusChanged += OnApplicationFocus;
    }

    protected override void OnStart() => NotificationTable.ClearAll();

    protected override void OnDestroy()
    {
        Window.MinimisedChanged -= OnApplicationPause;
        Window.FocusChanged -= OnApplicationFocus;
        NotificationTable.ClearAll();
    }
}
