using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

// Refreshes the player's data on the home screen. Only asks the server again after some time, or on a new day.
public sealed partial class UiaData
{
    DateTime _LastDataUpdateForHome = SkUtil.GetDateTimeLongAgo(), _LastFromTitle = SkUtil.GetDateTimeLongAgo();
    bool DayChanged;

    /// <summary>Whether the last refresh of the home screen has loaded data from the server.</summary>
    [NotAuthored] public bool IsHomeTransferred { get; set; }
    /// <summary>Whether the home screen must still tell the player about his support points of today. If he got none, it shows nothing.</summary>
    [NotAuthored] public bool IsTakeRestructurePoint { get; set; }

    /// <summary>Sets the time when the player was last on the home screen, or came from the title.</summary>
    public void SetLastFromTitle(DateTime time) => _LastFromTitle = time;

    /// <summary>Makes the game go home next if the player has not been there today, because the daily updates happen there.</summary>
    public void GoHomeNextIfNewDay()
    {
        var lastLogin = Player.Mission.LoginCountUpdated;
        bool wasEverHome = lastLogin > SkUtil.GetDateTimeLongAgo();
        // Remember the last login. If it was before today, the game opens the home screen instead of the screen that the player chooses.
        _LastFromTitle = wasEverHome ? lastLogin : GameData.GetNow();
    }

    public bool CheckDayChangeForHome() => !SkUtil.IsSameDay(_LastFromTitle, GameData.GetNow());
    public void SetDayChanged(bool flag) => DayChanged = flag;
    public bool GetDayChanged() => DayChanged;

    public void SetLastDataUpdateForHome(DateTime time) => _LastDataUpdateForHome = time;

    /// <summary>Makes the next refresh load new data from the server, even if the last refresh was a short time ago.</summary>
    public void ResetLastDataUpdateForHome()
    {
        var expired = GameData.GetNow().AddSeconds(-SkConst.CHECK_INTERVAL_HOME - 1);
        if (expired < _LastDataUpdateForHome) _LastDataUpdateForHome = expired;
    }

    public bool CheckTimeoutForHome()
    {
        var now = GameData.GetNow();
        return !SkUtil.IsSameDay(_LastDataUpdateForHome, now) || _LastDataUpdateForHome.AddSeconds(SkConst.CHECK_INTERVAL_HOME) < now;
    }

    /// <summary>Refreshes the player's data. Called whenever the home screen opens.</summary>
    public Promise DataUpdateForHome2()
    {
        IsHomeTransferred = false;
        SendLogInDungeon();
        _LastFromTitle = GameData.GetNow();
        DayChanged = false;
        return CheckTimeoutForHome() ? AskServer(RefreshAll) : Run(RefreshLocalData()).AsPromise();
    }

    /// <summary>Marks everything that the player owns as known in the picture books, and saves the player's data.</summary>
    public Promise CheckBookState()
    {
        GameData.Instance.UpdateBookState();
        return SaveGameDataJSONtoServer();
    }

    /// <summary>Runs a refresh that sends requests to the server. Then notes the time, even after an error, because the next such refresh must wait.</summary>
    Promise AskServer(Func<Routine> refresh) => _waitUntilUnlock(async () =>
    {
        IsHomeTransferred = true;
        try { await refresh(); }
        finally { _LastDataUpdateForHome = GameData.GetNow(); }
    });

    /// <summary>Refreshes the data on this device. Sends requests to the server only if a character's time in hospital is over.</summary>
    async Routine RefreshLocalData()
    {
        GameData.Instance.UpdateBookState();
        await MissionOffice._Update();
        await MissionOffice._CountNews();
        // If no character can leave hospital now, only read the player's data from the game core again.
        if (GameData.Instance.GetLeaveHospitalXids().Count == 0)
        {
            GameData.Instance.InitializeParameter();
            return;
        }
        await AskServer(async () =>
        {
            // Send any request, because each reply corrects the game's clock. The exact time decides who may leave hospital.
            await _Retry(async () => await sk.GetBrennikUser());
            LeaveHospital();
            await _Retry(() => _SavePlayerData());
        });
    }

    async Routine RefreshAll()
    {
        Player.PublicData.LastLoginDate = GameData.GetNow();
        // Receive the messages first, because they can contain support points. BeginDay then gives the points to the player.
        await _CheckCommandMessage();
        BeginDay();
        if (GameOption.Instance.GetUiUnlock(GameOption.UiUnlock.LoginBonus)) await LoginBonuses._Receive();
        await _Retry(_GetMasterData, _GetInquiryResponsesNumberUnseen, _HasNewFriendConnectionReceived, GuildNews._LoadGuild, MissionOffice._Update,
            MissionPrizes._ClaimJewels, async () => await _GetRescueCallList(), _UpdateBrennikEventPointForHome, PresentOffice._LoadFirst,
            MissionOffice._CountNews, () => _SavePlayerData());
    }

    /// <summary>Updates everything that changes daily. Each part checks whether this has already happened today.</summary>
    void BeginDay()
    {
        // Give the player the support points that he has earned by helping others, at most once a day.
        bool gotSupportPoints = Player.Restructure.Renew();
        // Let the home screen tell the player about the points, except in an endurance test, where no player is watching.
        if (gotSupportPoints) IsTakeRestructurePoint = !GameData.Instance.IsAgingMode();
        Player.DailyShop.Renew();
        FriendDungeons.ForgetGone();
        LeaveHospital();
        Player.Mission.Renew();
        GameData.Instance.UpdateBookState();
        Player.RestrictionDungeon.Renew();
    }

    static void LeaveHospital()
    {
        var recovered = GameData.Instance.GetLeaveHospitalXids();
        if (recovered.Count > 0) GameData.Instance.RecoveryFromHospitalization(recovered);
    }
}
