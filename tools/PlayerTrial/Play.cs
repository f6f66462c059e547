using Quorlane.Client;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.TestScenes;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.PlayerTrial;

/// <summary>
/// The whole game, played until somebody kills it. Each step changes three things that lie in different sections, and all of them count the steps. It
/// tells what it found at the start, and each step before and after its save.
/// </summary>
sealed class Play
{
    /// <summary>Nobody begins with one.</summary>
    const dg.item.Index Token = (dg.item.Index)Const.ItemIndex.STAMINA_POTION_01;
    const int OldMoney = 4321;
    const float FrameTime = 1 / 30f;

    static readonly KorvoFootPrint here = new(9);

    static GameData Data => GameData.Instance;
    static UiaPlayer Player => UiaData.Instance.Player;

    public Play(string folder)
    {
        Storage.Folder = folder;
        KeyValueStore.Shared = new(Path.Combine(folder, "settings.json"));
        SkData.File = Path.Combine(folder, "quorlane.db");
        Log.Written += (level, text) =>
        {
            if (level == LogLevel.Error) Say("error", text.ReplaceLineEndings(" "));
        };
    }

    /// <summary>Leaves what a player had when the settings still held everything, and tells the money in it.</summary>
    public void LeaveOldSettings()
    {
        var money = new KorvoMoneyParameter();
        Bind.KorvoCall_EdiAPI_V8(MsgV8.InitializeGameData, here, 1);
        Bind.KorvoCall_EdiAPI_V8(MsgV8.AddMoney, here, money, 0, OldMoney);
        KeyValueStore.Shared.Set("Player", Bind.ReadJSON(MsgJSON.ReadGameDataJSONString, here));
        KeyValueStore.Shared.Save(isGood: true);
        Say("left", $"{money.value}");
    }

    /// <param name="setsOut">Ends in a dungeon.</param>
    public void Run(bool setsOut)
    {
        UiSetup.Prepare();
        Scenes.Load("BootstrapMain");
        FramesUntil(Newcomer.GoesOn);

        Say("found", $"{Data.GetMoney()} {Data.GetHomeItemNum(Token)} {Steps} {IsOut}");
        while (true)
        {
            if (setsOut && !IsOut && Steps % 5 == 0) SetOut();
            int step = Steps + 1;
            Data.AddMoney(1);
            Data.SetHomeItem((uint)Token, (ushort)(Data.GetHomeItemNum(Token) + 1));
            Player.PlayerItemBag.SetName(0, $"{step}");
            Say("asked", $"{step}");
            var saved = UiaData.Instance.SaveGameDataJSONtoServer();
            FramesUntil(() => saved.IsSettled);
            Say(saved.IsResolved ? "kept" : "error", $"{step}");
        }
    }

    /// <summary>Some party is in a dungeon, or rests there.</summary>
    static bool IsOut => Data.dungeon != null || Data.ReadPartyUnitAll().Any(party => GameData.IsSuspend((Const.PartyUnitPlayingStatus)party.status));

    static int Steps => int.TryParse(Player.PlayerItemBag.GetValueOrDefault("0"), out int steps) ? steps : 0;

    static void SetOut()
    {
        DungeonEntering.EnterDungeon((dg.dungeon.Index)Const.DungeonIndex.D11001, 0, null, -1, false, new());
        FramesUntil(() => Data.dungeon is { IsInputEnable: true });
        Say("out", "");
        FramesUntil(() => false);
    }

    static void FramesUntil(Func<bool> holds)
    {
        while (!holds()) Window.ShowFrame(FrameTime);
    }

    static void Say(string what, string text) => Console.Out.WriteLine($"{what} {text}");
}
