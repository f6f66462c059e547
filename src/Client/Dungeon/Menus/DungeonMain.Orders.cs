using Quorlane.Client.PlayerData;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

// The button that switches between orders to the leader and orders to each member, and the button for the presets, which say what the party does by itself.
public sealed partial class DungeonMain
{
    const int PresetCount = 3;

    bool? isOrdersLampOn;

    public Label textPresetNumber { get; set; } = null!;
    /// <summary>The switch for orders to all members. Its lamp is on while the player gives orders to all of them.</summary>
    public SceneObject textAllCommand_ { get; set; } = null!;

    /// <summary>Switches between orders to each member and orders to the leader alone.</summary>
    public void OnClickAllCommandButton()
    {
        var view = GameData.Instance.viewData_;
        if (!CanPressButtons || view.disableFlag != 0) return;
        NotifyTutorial();
        if (view.scrambleMoveEnableMode == ScrambleMoveEnableMode.Enable) SwitchOrders(view);
        else CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(ReasonNotToSwitch(view)));
    }

    static void SwitchOrders(KorvoMainPanelViewData view)
    {
        // In the mode "ScrambleMove", the player gives orders to each member in turn, and not only to the leader.
        bool givesOrdersToAll = view.leaderChangeEnableMode == LeaderChangeEnableMode.ScrambleMove;
        bool isLeadersTurn = view.turnInputLeaderFlag != 0;
        // Let the player confirm the switch if a member other than the leader is waiting for an order. After the switch, only the leader gets orders.
        bool needsConfirmation = givesOrdersToAll && !isLeadersTurn;
        if (!needsConfirmation)
        {
            GameData.SwitchCommand();
            return;
        }
        const int Yes = 0;
        CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(DIALOG_ALL_COMMAND_INTERRUPT)).Done(button =>
        {
            if (button == Yes) GameData.SwitchCommand();
        });
    }

    /// <summary>Returns the message that tells why the player cannot begin to give orders to each member now.</summary>
    static MESSAGE_MD_DUNGEON ReasonNotToSwitch(KorvoMainPanelViewData view)
    {
        // ScrambleMove means that the player gives orders to all members, and not only to the leader.
        return (int)view.scrambleMoveEnableMode switch
        {
            ScrambleMoveEnableMode.DisableForPayment => PAYMENT_ALL_COMMAND_INTERRUPT_ERROR,
            // "Dorobou" means thief. The party has stolen from a shop, and the shopkeeper hunts it.
            ScrambleMoveEnableMode.DisableForDorobou => SHOP_THIEF_ALL_COMMAND_INTERRUPT_ERROR,
            _ => ALONE_ALL_COMMAND_ERROR,
        };
    }

    void ShowOrders()
    {
        bool givesOrdersToAll = GameData.Instance.viewData_.leaderChangeEnableMode == LeaderChangeEnableMode.ScrambleMove;
        if (isOrdersLampOn == givesOrdersToAll) return;
        isOrdersLampOn = givesOrdersToAll;
        ShowLamp(textAllCommand_, givesOrdersToAll);
    }

    /// <summary>Selects the next of the three presets. A preset says what the party does by itself, such as to fight or to take items.</summary>
    public void OnClickPresetButton()
    {
        if (!CanPressButtons) return;
        PlaySe("SE_SYS_CURSOR");
        GameData.PartyPreset = (GameData.PartyPreset + 1) % PresetCount;
        UpdatePartyPresetNo();
        LogPartyOptions();
        UiaData.Instance.SaveDuringRun();
    }

    /// <summary>Adds a line to the log that says what the party now does by itself.</summary>
    void LogPartyOptions()
    {
        var options = GameOption.Instance;
        bool areStairsOffForNow = options.AutoStairReset != 0;
        bool takesStairs = options.AutoStair == 1 && !areStairsOffForNow;
        var names = new List<string>();
        if (options.AutoBattle == 1) names.Add(Words.Of(PRESET_FIGHT));
        if (options.AutoItem == 1) names.Add(Words.Of(PRESET_TAKE));
        if (takesStairs) names.Add(Words.Of(PRESET_STAIRS));
        string text = names.Count > 0 ? string.Join('・', names) : Words.Of(PRESET_NOTHING);
        string message = Words.Of(PRESET_NOW, ("n", GameData.PartyPreset + 1), ("wishes", text));
        LogWindow.Current?.PrintStringStack(message, bOnlyHistory: false, mode: 0);
    }

    /// <summary>Called after a long press on the button that selects a preset.</summary>
    public void OnLongTapPresetButton()
    {
        // Ignore the press if the player cannot give orders now. Do not check CanPressButtons for this: it is false during each long press.
        if (!IsInputEnable_ || !AreMenusClosed || isAutoButtonHeld) return;
        PlaySe("SE_SYS_DECIDE");
        Run(OpenMenuWithOptions());

        async Routine OpenMenuWithOptions()
        {
            // Wait until the gauge around the finger is hidden. Before that, buttons do not react.
            await Wait.Frames(2);
            AskForMenu(opensPartyOptions: true);
        }
    }

    /// <summary>Shows the number of the selected preset.</summary>
    public void UpdatePartyPresetNo() => textPresetNumber.Text = $"{GameData.PartyPreset + 1}";
}
