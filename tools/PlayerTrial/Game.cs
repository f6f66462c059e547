using Quorlane.Client;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.TestScenes;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.PlayerTrial;

/// <summary>
/// The whole game without a display, with its data in a folder of its own. Each step of a trial changes three values in different sections of the saved data.
/// All three count the steps, so they show whether data was lost.
/// </summary>
sealed class Game
{
    /// <summary>An item that new players do not have. Its number counts the steps.</summary>
    const dg.item.Index Token = (dg.item.Index)Const.ItemIndex.STAMINA_POTION_01;
    const int OldMoney = 4321, Opening = 1;
    public const float FrameTime = 1 / 30f;

    static readonly KorvoFootPrint here = new(9);

    readonly string settings;

    public Game(string folder)
    {
        Storage.Folder = folder;
        Bootstrap.EnableOpening = false;
        settings = Path.Combine(folder, "settings.json");
        SkData.File = Path.Combine(folder, "quorlane.db");
    }

    static GameData Data => GameData.Instance;
    static UiaPlayer Player => UiaData.Instance.Player;

    public static int Money => Data.GetMoney();
    public static int Tokens => Data.GetHomeItemNum(Token);
    public static int Steps => int.TryParse(Player.PlayerItemBag.GetValueOrDefault("0"), out int steps) ? steps : 0;

    /// <summary>All materials of the player and their numbers, as a single word.</summary>
    public static string Materials => string.Join(',', Data.GetHomeItemList().OrderBy(material => material.index).Select(material => $"{material.index}x{material.count}"));

    /// <summary>Whether a party is in a dungeon, or has interrupted its run there.</summary>
    public static bool IsOut => Data.dungeon != null || Data.ReadPartyUnitAll().Any(party => GameData.IsSuspend((Const.PartyUnitPlayingStatus)party.status));

    /// <summary>Whether the game has read the player's data, and the title lets the player start.</summary>
    public static bool IsLoaded => BootstrapBase.Instance is Bootstrap boot && (boot.StartPanel.ActiveInTree || boot.ResumePanel.ActiveInTree);

    /// <summary>All data of the player that the service keeps, as text.</summary>
    public static string Everything
    {
        get
        {
            var all = UiaData.Instance.sk.GetPlayerDataAll();
            FramesUntil(() => all.IsSettled);
            return all.Value!["player"].Serialize();
        }
    }

    public void Start()
    {
        KeyValueStore.Shared = new(settings);
        EntryPoints.Core = new();
        UiSetup.Prepare();
        Scenes.Load("BootstrapMain");
    }

    /// <summary>Closes the game as if the player had closed the window while no request was running.</summary>
    public static void Close()
    {
        FramesUntil(() => !UiaData.Instance.IsLocked);
        GameLoop.Reset();
    }

    /// <summary>Writes the settings of an old version of the game, which contained all data of the player. Returns the money in this data.</summary>
    public int LeaveOldSettings()
    {
        KeyValueStore.Shared = new(settings);
        var money = new KorvoMoneyParameter();
        Bind.KorvoCall_EdiAPI_V8(MsgV8.InitializeGameData, here, 1);
        Bind.KorvoCall_EdiAPI_V8(MsgV8.AddMoney, here, money, 0, OldMoney);
        // Mark the opening as finished, because players who skip it get money for its lessons.
        GameData.CreateInstance();
        Data.WriteExOptionData(Opening, (int)GameOption.OpeningIsOver);
        KeyValueStore.Shared.Set("Player", Bind.ReadJSON(MsgJSON.ReadGameDataJSONString, here));
        KeyValueStore.Shared.Save(updatesBackup: true);
        return money.value;
    }

    public static void TakeStep()
    {
        int step = Steps + 1;
        Data.AddMoney(1);
        Data.SetHomeItem((uint)Token, (ushort)(Tokens + 1));
        Player.PlayerItemBag.SetName(0, $"{step}");
    }

    public static void FramesUntil(Func<bool> holds)
    {
        while (!holds()) Window.ShowFrame(FrameTime);
    }
}
