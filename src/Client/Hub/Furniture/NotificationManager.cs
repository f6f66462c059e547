using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Hub;

/// <summary>Tells the player what has become ready: on the screen while they play, and by the system while the game is put away.</summary>
public sealed class NotificationManager : SingletonComponent<NotificationManager>, IUpdate
{
    static readonly TimeSpan interval = TimeSpan.FromSeconds(5), grace = TimeSpan.FromSeconds(1);

    /// <summary>The system has notices of ours.</summary>
    bool registered;

    /// <summary>By the game's clock; the latest moment of which the player has heard.</summary>
    DateTime lastCheckedAt, lastShowAt;

    /// <summary>Whoever does not know the city yet has nothing to wait for.</summary>
    static bool IsWanted => GameOption.Current?.GetUiUnlock(GameOption.UiUnlock.WorldMap) == true && GameData.IsValid;

    public void Update()
    {
        var now = GameData.GetNow();
        // A clock that was set back must not silence the notices.
        if (now >= lastCheckedAt && now <= lastCheckedAt + interval) return;
        lastCheckedAt = now;
        if (!IsWanted) return;
        var due = TakeDue(NotificationCollector.CollectAll(), now);
        if (due.Count > 0) GroundMain.TellNews();
        if (UiaData.IsPushAccepted) due.ForEach(item => NotificationWindow.Instance.ShowMessage(item.Message));
    }

    /// <summary>What has become ready and has not been told yet.</summary>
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
