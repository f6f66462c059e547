using Quorlane.Client.PlayerData;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

// How the player gives orders: to the leader alone or to each member. Also the three sets of options that say what the party does by itself.
public sealed partial class DungeonMain
{
    const int PresetCount = 3;

    bool? givesAllOrders;

    public Label textPresetNumber { get; set; } = null!;
    /// <summary>The switch for orders to all members. Its lamp is on while the player gives orders to all of them.</summary>
    public SceneObject textAllCommand_ { get; set; } = null!;

    /// <summary>
    /// Called when the player presses the switch for orders to all members. From then on each member waits for orders, or only the leader does.
    /// </summary>
    public void OnClickAllCommandButton()
    {
        var view = GameData.Instance.viewData_;
        if (!TakesPresses || view.disableFlag != 0) return;
        maskManager_?.Check();
        if (view.scrambleMoveEnableMode == ScrambleMoveEnableMode.Enable)
        {
            bool interrupts = view.leaderChangeEnableMode == LeaderChangeEnableMode.ScrambleMove && view.turnInputLeaderFlag == 0;
            if (!interrupts) GameData.SwitchCommand();
            else CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(DIALOG_ALL_COMMAND_INTERRUPT)).Done(button =>
            {
                if (button == 0) GameData.SwitchCommand();
            });
            return;
        }
        CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of((int)view.scrambleMoveEnableMode switch
        {
            ScrambleMoveEnableMode.DisableForPayment => PAYMENT_ALL_COMMAND_INTERRUPT_ERROR,
            ScrambleMoveEnableMode.DisableForDorobou => SHOP_THIEF_ALL_COMMAND_INTERRUPT_ERROR,
            _ => ALONE_ALL_COMMAND_ERROR,
        }));
    }

    void ShowOrders()
    {
        bool gives = GameData.Instance.viewData_.leaderChangeEnableMode == LeaderChangeEnableMode.ScrambleMove;
        if (givesAllOrders == gives) return;
        givesAllOrders = gives;
        ShowLamp(textAllCommand_, gives);
    }

    /// <summary>Selects the next of the party's three sets of options.</summary>
    public void OnClickPresetButton()
    {
        if (!TakesPresses) return;
        PlaySe("SE_SYS_CURSOR");
        GameData.PartyPreset = (GameData.PartyPreset + 1) % PresetCount;
        UpdatePartyPresetNo();
        TellWishes();
        UiaData.Instance.KeepInRun();
    }

    /// <summary>Adds a line to the log that says what the party now does by itself.</summary>
    void TellWishes()
    {
        var options = GameOption.Instance;
        (bool IsOn, MESSAGE_MD_DUNGEON Name)[] wishes =
            [(options.AutoBattle == 1, PRESET_FIGHT), (options.AutoItem == 1, PRESET_TAKE), (options.AutoStair == 1 && options.AutoStairReset == 0, PRESET_STAIRS)];
        string[] names = [.. wishes.Where(wish => wish.IsOn).Select(wish => Words.Of(wish.Name))];
        string told = names.Length > 0 ? string.Join('・', names) : Words.Of(PRESET_NOTHING);
        LogWindow.Current?.PrintStringStack(Words.Of(PRESET_NOW, ("n", GameData.PartyPreset + 1), ("wishes", told)), false, 0);
    }

    /// <summary>Opens the selected set of options.</summary>
    public void OnLongTapPresetButton()
    {
        if (!IsInputEnable_ || !HasStage || is_auto_touched) return;
        PlaySe("SE_SYS_DECIDE");
        Run(OpenWishes());

        async Routine OpenWishes()
        {
            // Wait until the gauge around the finger is hidden. Before that, buttons do not react.
            await Wait.Frames(2);
            AskForMenu(goesOn: true);
        }
    }

    /// <summary>Shows the number of the selected set of options.</summary>
    public void UpdatePartyPresetNo() => textPresetNumber.Text = $"{GameData.PartyPreset + 1}";
}
