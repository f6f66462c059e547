using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using static Quorlane.Client.PlayerData.UiaPlayer.CRescueRequest;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

// Shows the buttons for the player's own request for rescue, for the requests of other players, and for a suspended run.
public sealed partial class GroundSchoolTop
{
    const float GiveUpFade = 0.15f;

    /// <summary>The button for the player's own request for rescue.</summary>
    public AppButton rescueWaitButton_ { get; set; } = null!;
    /// <summary>The button for the list of other players who request rescue.</summary>
    public AppButton requestButton_ { get; set; } = null!;
    /// <summary>The button that leads back to a suspended run.</summary>
    public AppButton breakMark_ { get; set; } = null!;

    static UiaPlayer.CRescueRequest OwnRequest => UiaData.Instance.Player.RescueRequest;

    public void OnRescueWaitButton() => GroundMain.SetFrame("menu/MapRescueDesc", new() { Param = UiaData.Instance.Player.GetMyRescueCall() });
    public void OnRescueRebornButton() => GroundMain.SetFrame("menu/MapRescueDesc?reborn=true", new() { Param = UiaData.Instance.Player.GetMyRescueCall() });
    public void OnRequestButton() => GroundMain.SetFrame("menu/MapRescueList");

    /// <summary>Opens the dungeon of a suspended run. Does not check the selected party, because the run has its own.</summary>
    public void OnClickSuspendDungeon(dg.dungeon.Index dungeonIndex)
    {
        if (Data.HasRoomAtHome())
            GroundMain.SetFrame($"menu/MapDungeonList?Area={Data.GetDungeonDataInfo(dungeonIndex).AreaId}&Dungeon={(uint)dungeonIndex}");
    }

    public override void OnNews() => ShowRescuedButtonCore();

    void ShowRescuedButtonCore()
    {
        bool isHome = schoolSelectType_ == SchoolSelectType.HOME && IsUnlocked(GameOption.UiUnlock.WorldMap);
        var state = OwnRequest.State;
        rescueWaitButton_.Object.Active = isHome && state != ERescueState.NONE;
        if (state != ERescueState.NONE) ShowOwnRequest(isRescued: state == ERescueState.RESCUED);

        // Despite its name, IsSuspendDungeon returns the dungeon where a run is suspended.
        var suspendedDungeon = isHome ? Data.IsSuspendDungeon() : dg.dungeon.Index.NONE;
        breakMark_.Object.Active = suspendedDungeon != dg.dungeon.Index.NONE;
        UIUtility.SetEventListener(breakMark_.Click, () => OnClickSuspendDungeon(suspendedDungeon));

        requestButton_.Object.Active = isHome && HasRequests;
        UIUtility.SetEventListener(requestButton_.Click, OnRequestButton);
    }

    static bool HasRequests
    {
        get
        {
            var data = UiaData.Instance;
            return data.CacheRescueCallGuildOrFriend.Count + data.CacheRescueCallGeneral.Count + data.CacheRescueCallEvent.Count > 0;
        }
    }

    void ShowOwnRequest(bool isRescued)
    {
        rescueWaitButton_.Object.Part<Label>("Text").Text = Words.Of(isRescued ? RESCUE_RESCUED_CAPTION : RESCUE_APPLYING_CAPTION);
        rescueWaitButton_.Object.Part<Image>("IconImage").Sprite = IconManager.GetUiICon(isRescued ? "UI_Icon_Help_Recovery" : "UI_Icon_Help_Team");
        UIUtility.SetEventListener(rescueWaitButton_.Click, isRescued ? OnRescueRebornButton : OnRescueWaitButton);
    }

    /// <summary>Gives up the run of a defeated party, because no player has come to its rescue in time.</summary>
    async Routine OnRescueTimeUp()
    {
        ScreenLocker.Lock();
        Fader.Instance.Fadeout(Fader.ColorType.BLACK, GiveUpFade, FadeConst.Pattern.TOP);
        await Fader.Instance.WaitAll();
        try { await UiaData.Instance.RescueGiveUp(); }
        catch (Exception error) when (error is not RoutineStoppedException)
        {
            DebugSystem.Warning($"The time for the rescue is up, but the run could not be given up: {error.Message}");
        }
        finally { ScreenLocker.Unlock(); }
        if (!GameSceneManager.Instance.IsChanging) Fader.Instance.Fadein(Fader.ColorType.BLACK, GiveUpFade, FadeConst.Pattern.TOP);
    }
}
