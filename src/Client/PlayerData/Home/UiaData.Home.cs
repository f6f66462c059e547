using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

// Whoever comes home finds everything up to date. What only the server knows is asked for now and then, and on each new day.
public sealed partial class UiaData
{
    DateTime _LastDataUpdateForHome = SkUtil.GetDateTimeLongAgo(), _LastFromTitle = SkUtil.GetDateTimeLongAgo();
    bool DayChanged;

    /// <summary>The last refresh has asked the server.</summary>
    [NotAuthored] public bool IsHomeTransferred { get; set; }
    /// <summary>The player has been paid for helping others, and should hear of it.</summary>
    [NotAuthored] public bool IsTakeRestructurePoint { get; set; }

    /// <summary>When the player came from the title, or was home.</summary>
    public void SetLastFromTitle(DateTime time) => _LastFromTitle = time;

    /// <summary>The game may go on elsewhere than at home, where days begin. Whoever knows the way there, and has not been there today, goes there next.</summary>
    public void BeginAwayFromHome() => _LastFromTitle = Player.Mission.LoginCountUpdated is var last && last > SkUtil.GetDateTimeLongAgo() ? last : GameData.GetNow();

    public bool CheckDayChangeForHome() => !SkUtil.IsSameDay(_LastFromTitle, GameData.GetNow());
    public void SetDayChanged(bool flag) => DayChanged = flag;
    public bool GetDayChanged() => DayChanged;

    public void SetLastDataUpdateForHome(DateTime time) => _LastDataUpdateForHome = time;

    /// <summary>The next refresh asks the server, however short ago the last one was.</summary>
    public void ResetLastDataUpdateForHome()
    {
        var old = GameData.GetNow().AddSeconds(-SkConst.CHECK_INTERVAL_HOME - 1);
        if (old < _LastDataUpdateForHome) _LastDataUpdateForHome = old;
    }

    public bool CheckTimeoutForHome()
    {
        var now = GameData.GetNow();
        return !SkUtil.IsSameDay(_LastDataUpdateForHome, now) || _LastDataUpdateForHome.AddSeconds(SkConst.CHECK_INTERVAL_HOME) < now;
    }

    /// <summary>To be called whenever the home screen opens.</summary>
    public Promise DataUpdateForHome2()
    {
        IsHomeTransferred = false;
        SendLogInDungeon();
        _LastFromTitle = GameData.GetNow();
        DayChanged = false;
        return CheckTimeoutForHome() ? AskServer(RefreshAll) : Run(RefreshHere()).AsPromise();
    }

    /// <summary>Notes in the picture books what the player has met, and keeps it.</summary>
    public Promise CheckBookState()
    {
        GameData.Instance.UpdateBookState();
        return SaveGameDataJSONtoServer();
    }

    /// <summary>A refresh that fails is not tried again at once either.</summary>
    Promise AskServer(Func<Routine> refresh) => _waitUntilUnlock(async () =>
    {
        IsHomeTransferred = true;
        try { await refresh(); }
        finally { _LastDataUpdateForHome = GameData.GetNow(); }
    });

    /// <summary>The server is asked only when somebody leaves hospital, for which the clock must be right.</summary>
    async Routine RefreshHere()
    {
        GameData.Instance.UpdateBookState();
        await MissionOffice._Update();
        await MissionOffice._CountNews();
        if (GameData.Instance.GetLeaveHospitalXids().Count == 0)
        {
            GameData.Instance.InitializeParameter();
            return;
        }
        await AskServer(async () =>
        {
            await _Retry(async () => await sk.GetBrennikUser());
            LeaveHospital();
            await _Retry(() => _SavePlayerData());
        });
    }

    async Routine RefreshAll()
    {
        Player.PublicData.LastLoginDate = GameData.GetNow();
        await _CheckCommandMessage();
        BeginDay();
        if (GameOption.Instance.GetUiUnlock(GameOption.UiUnlock.LoginBonus)) await LoginBonuses._Receive();
        await _Retry(_GetMasterData, _GetInquiryResponsesNumberUnseen, _HasNewFriendConnectionReceived, GuildNews._LoadGuild, MissionOffice._Update,
            MissionPrizes._ClaimJewels, async () => await _GetRescueCallList(), _UpdateBrennikEventPointForHome, PresentOffice._LoadFirst,
            MissionOffice._CountNews, () => _SavePlayerData());
    }

    /// <summary>Each part knows by itself whether a day has passed for it.</summary>
    void BeginDay()
    {
        if (Player.Restructure.Renew()) IsTakeRestructurePoint = !GameData.Instance.IsAgingMode();
        Player.DailyShop.Renew();
        FriendDungeons.ForgetGone();
        LeaveHospital();
        Player.Mission.Renew();
        GameData.Instance.UpdateBookState();
        Player.RestrictionDungeon.Renew();
    }

    static void LeaveHospital()
    {
        if (GameData.Instance.GetLeaveHospitalXids() is { Count: > 0 } healthy) GameData.Instance.RecoveryFromHospitalization(healthy);
    }
}
