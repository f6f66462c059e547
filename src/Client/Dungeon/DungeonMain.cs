using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.Script;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Dungeon;

/// <summary>The screen of a run.</summary>
public sealed partial class DungeonMain : GameBaseMain, IUpdate
{
    /// <summary>The run is to end, and then the game to go back to the title.</summary>
    public bool IsDungeonRestartTitleRequest { get; set; }

    /// <summary>The player may act.</summary>
    [NotAuthored] public bool IsInputEnable_ { get; set; }

    /// <summary>The floor stands, and the party on it.</summary>
    [NotAuthored] public bool IsFloorPlayable_ { get; set; }

    /// <summary>What the picture for the results is for.</summary>
    [NotAuthored] public int ResultScreenShotParmeterMode { get; set; }

    /// <summary>Numbers over figures hang on it.</summary>
    public SceneObject? panelPopupDamage_ { get; set; }
    public SceneObject footButton_ { get; set; } = null!;
    public SceneObject rideButton_ { get; set; } = null!;
    public LongPressInfo longPressGauge_ { get; set; } = null!;
    public UIGuideMaskManager? maskManager_ { get; set; }
    public DungeonItemGetWindow itemGetWindow_ { get; set; } = null!;
    public DungeonHintBalloon hintBalloon_ { get; set; } = null!;
    public DungeonStatusManager statusMgr_ { get; set; } = null!;

    /// <summary>Nobody walks on while the player is away.</summary>
    public void OnAppPause(bool stat) => ResetTouchedEvent(false);

    /// <summary>One of the things that were brought has changed.</summary>
    public void SetResultItemBagRefresh() => results_?.RefreshItemBag();

    public void Update()
    {
        FollowAuto();
        FollowRing();
        checkUIDisp();
        ShowStage();
        ShowMarks();
        OpenRequestedMenus();
        ShowSystemMessage();
    }

    /// <summary>Shows what the game core has to tell, as soon as nobody else speaks.</summary>
    void ShowSystemMessage()
    {
        string text = GameData.Instance.GetDungeonSystemMessage();
        if (text == "" || MessageWindow.Instance.IsOpen) return;
        GameData.Instance.SetDungeonSystemMessage("");
        Run(Tell(text));

        static async Routine Tell(string text)
        {
            await MessageWindow.Instance.Notice(text, false, new());
            ToNativeController.Instance.MakeCommand_DungeonSystemMessageFinished();
        }
    }

    /// <summary>The run goes on; only its menu leads out.</summary>
    protected override void OnBackKeyPushed()
    {
        if (AutoMap.Current?.Object.Get<AutoMapScaler>() is { IsFullMapMode: true } map) map.ShowUsual();
        else NotificationWindow.Current?.ShowMessage(Words.Of(MESSAGE_MD_COMMON.GAME_MENU_BACKKEY_DISABLE));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        GameData.Instance.dungeon = this;
    }

    protected override void OnStart()
    {
        base.OnStart();
        AutoMap.Startup();
        LogWindow.Startup();
        BackLogWindow.Instance.Clear();
        TellTouches(false);
        UpdateGridDisp();
        UpdatePartyPresetNo();
        SetRingMode(KeyValueStore.Shared.GetInt(ModeKey) != 0);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        TellTouches(true);
        if (GameData.Current is { } data && data.dungeon == this) data.dungeon = null;
    }
}
