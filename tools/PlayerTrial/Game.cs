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
/// The whole game without a display, in a folder of its own. Each step that the player takes changes three things that lie in different sections, and all
/// of them count the steps.
/// </summary>
sealed class Game
{
    /// <summary>Nobody begins with one.</summary>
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

    /// <summary>All that there are, in one word.</summary>
    public static string Materials => string.Join(',', Data.GetHomeItemList().OrderBy(material => material.index).Select(material => $"{material.index}x{material.count}"));

    /// <summary>Some party is in a dungeon, or rests there.</summary>
    public static bool IsOut => Data.dungeon != null || Data.ReadPartyUnitAll().Any(party => GameData.IsSuspend((Const.PartyUnitPlayingStatus)party.status));

    /// <summary>The player's data has been read, and the way into the game is open.</summary>
    public static bool IsLoaded => BootstrapBase.Instance is Bootstrap boot && (boot.StartPanel.ActiveInTree || boot.ResumePanel.ActiveInTree);

    /// <summary>All that the service keeps in sections.</summary>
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

    /// <summary>As if somebody who is not in the middle of something closed the window.</summary>
    public static void Close()
    {
        FramesUntil(() => !UiaData.Instance.IsLocked);
        GameLoop.Reset();
    }

    /// <summary>Leaves what a player had when the settings still held everything, and gives the money in it.</summary>
    public int LeaveOldSettings()
    {
        KeyValueStore.Shared = new(settings);
        var money = new KorvoMoneyParameter();
        Bind.KorvoCall_EdiAPI_V8(MsgV8.InitializeGameData, here, 1);
        Bind.KorvoCall_EdiAPI_V8(MsgV8.AddMoney, here, money, 0, OldMoney);
        // Whoever does without the opening gets money for its lessons.
        GameData.CreateInstance();
        Data.WriteExOptionData(Opening, (int)GameOption.OpeningIsOver);
        KeyValueStore.Shared.Set("Player", Bind.ReadJSON(MsgJSON.ReadGameDataJSONString, here));
        KeyValueStore.Shared.Save(isGood: true);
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
