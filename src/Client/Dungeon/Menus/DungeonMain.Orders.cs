using Quorlane.Client.PlayerData;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

// Who gives orders to the party: the leader alone or each member in turn, and by which page of wishes they act on their own.
public sealed partial class DungeonMain
{
    const int PresetCount = 3;

    bool? givesAllOrders;

    public Label textPresetNumber { get; set; } = null!;
    /// <summary>Stands beside the switch for orders to everybody, which shines while they are given.</summary>
    public SceneObject textAllCommand_ { get; set; } = null!;

    /// <summary>Lets each member act by the player's orders, or only the leader again.</summary>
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

    /// <summary>The next page of wishes counts from now on.</summary>
    public void OnClickPresetButton()
    {
        if (!TakesPresses) return;
        PlaySe("SE_SYS_CURSOR");
        GameData.PartyPreset = (GameData.PartyPreset + 1) % PresetCount;
        UpdatePartyPresetNo();
        TellWishes();
        UiaData.Instance.KeepInRun();
    }

    /// <summary>Says in a line what the party does by itself now.</summary>
    void TellWishes()
    {
        var options = GameOption.Instance;
        (bool IsOn, MESSAGE_MD_DUNGEON Name)[] wishes =
            [(options.AutoBattle == 1, PRESET_FIGHT), (options.AutoItem == 1, PRESET_TAKE), (options.AutoStair == 1 && options.AutoStairReset == 0, PRESET_STAIRS)];
        string[] names = [.. wishes.Where(wish => wish.IsOn).Select(wish => Words.Of(wish.Name))];
        string told = names.Length > 0 ? string.Join('・', names) : Words.Of(PRESET_NOTHING);
        LogWindow.Current?.PrintStringStack(Words.Of(PRESET_NOW, ("n", GameData.PartyPreset + 1), ("wishes", told)), false, 0);
    }

    /// <summary>Leads straight to the wishes of that page.</summary>
    public void OnLongTapPresetButton()
    {
        if (!IsInputEnable_ || !HasStage || is_auto_touched) return;
        PlaySe("SE_SYS_DECIDE");
        Run(OpenWishes());

        async Routine OpenWishes()
        {
            // The ring around the finger has to go first.
            await Wait.Frames(2);
            AskForMenu(goesOn: true);
        }
    }

    /// <summary>Shows which page counts.</summary>
    public void UpdatePartyPresetNo() => textPresetNumber.Text = $"{GameData.PartyPreset + 1}";
}
