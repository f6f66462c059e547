using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.Script;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Dungeon;

/// <summary>The screen on which the player plays a run through a dungeon.</summary>
public sealed partial class DungeonMain : GameBaseMain, IUpdate
{
    /// <summary>Whether the screen has to close as soon as possible, because the game goes back to the title.</summary>
    public bool IsDungeonRestartTitleRequest { get; set; }

    /// <summary>Whether the game core accepts orders for the party at the moment.</summary>
    [NotAuthored] public bool IsInputEnable_ { get; set; }

    /// <summary>Whether the floor and the party are ready to be shown.</summary>
    [NotAuthored] public bool IsFloorPlayable_ { get; set; }

    /// <summary>Which picture belongs to the results: 0 for a screenshot of the party, 5 for a picture of the area.</summary>
    [NotAuthored] public int ResultScreenShotParmeterMode { get; set; }

    /// <summary>The parent of all numbers that appear over figures, such as damage.</summary>
    public SceneObject? panelPopupDamage_ { get; set; }
    public SceneObject footButton_ { get; set; } = null!;
    public SceneObject rideButton_ { get; set; } = null!;
    public LongPressInfo longPressGauge_ { get; set; } = null!;
    public UIGuideMaskManager? maskManager_ { get; set; }
    public DungeonItemGetWindow itemGetWindow_ { get; set; } = null!;
    public DungeonHintBalloon hintBalloon_ { get; set; } = null!;
    public DungeonStatusManager statusMgr_ { get; set; } = null!;

    /// <summary>Called when the app is paused or resumed. Releases all buttons, so that the party does not walk on without the player.</summary>
    public void OnAppPause(bool stat) => StopParty();

    /// <summary>Updates the items in the results, because one of them has changed.</summary>
    public void SetResultItemBagRefresh() => results_?.RefreshItemBag();

    public void Update()
    {
        UpdateAutoPlay();
        UpdateRing();
        UpdateInterfaceVisibility();
        ShowStage();
        ShowMarks();
        OpenRequestedMenus();
        ShowSystemMessage();
    }

    /// <summary>Shows a message of the game core as soon as no other message is open.</summary>
    void ShowSystemMessage()
    {
        string text = GameData.Instance.GetDungeonSystemMessage();
        if (text == "" || MessageWindow.Instance.IsOpen) return;
        GameData.Instance.SetDungeonSystemMessage("");
        Run(ShowAndReport(text));

        static async Routine ShowAndReport(string text)
        {
            await MessageWindow.Instance.Notice(text, bAllAtOnce: false, new());
            ToNativeController.Instance.MakeCommand_DungeonSystemMessageFinished();
        }
    }

    /// <summary>Closes the full map if it is open. Otherwise tells the player that the back key does not work now.</summary>
    protected override void OnBackKeyPushed()
    {
        if (AutoMap.Current?.Object.Get<AutoMapScaler>() is { IsFullMapMode: true } map) map.ShowSmallMap();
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
        PassTouchesToCore(isOn: false);
        UpdateGridDisp();
        UpdatePartyPresetNo();
        // The ring is a control like a joystick. The player can choose it instead of the button for automatic play.
        bool hasChosenRing = KeyValueStore.Shared.GetInt(RingModeKey) != 0;
        SetRingMode(hasChosenRing);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        PassTouchesToCore(isOn: true);
        if (GameData.Current is { } data && data.dungeon == this) data.dungeon = null;
    }
}
