using Quorlane.Client;
using Quorlane.Client.Script;
using Quorlane.Client.Shell;
using Quorlane.Records;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>Measures calls that the running game sends to its core, on the home page of a new player.</summary>
static class GameMeasures
{
    const int Steps = 1000, Texts = 1000, Calls = 1000, Characters = 700;

    sealed class Home : GameScene;

    static readonly Lazy<bool> home = new(() =>
    {
        ScenePlayer.Play(new Home());
        return true;
    });

    /// <summary>Lets the game core carry out a thousand steps in which nothing happens.</summary>
    public static (Action, Action) IdleSteps() => InGame(() =>
    {
        for (int i = 0; i < Steps; i++) MainCamera.Instance.UpdateNativeData(0, 0);
    });

    public static (Action, Action) FirstReads() => InGame(() => GameData.Instance.Initialize());

    public static (Action, Action) FormattedTexts() => InGame(() =>
    {
        for (int i = 0; i < Texts; i++) GameData.Instance.GetCommonText(MESSAGE_MD_COMMON.GAME_MENU_BACKKEY_DISABLE);
    });

    /// <summary>Asks a script whether a story scene is running, as the game does in each frame.</summary>
    public static (Action, Action) ScriptCalls() => InGame(() =>
    {
        for (int i = 0; i < Calls; i++) _ = ScenarioScriptManager.Instance.IsTaskExecution;
    });

    /// <summary>Deserialises as many characters as a player can have, from the 32-bit words that the core sends.</summary>
    public static (Action, Action) Roster()
    {
        var words = new uint[0x20000];
        var records = new KorvoPartySelectMarker[Characters];
        int length = new KorvoPartySelectMarker().ExportToKorvoV8Stream(words, 1);
        for (int i = 1; i < Characters; i++) Array.Copy(words, 1, words, 1 + i * (length - 1), length - 1);
        words[0] = Characters;
        return (() => KorvoV8.ImportFromKorvoV8StreamLoop(words, records), Nothing);
    }

    static (Action, Action) InGame(Action action)
    {
        _ = home.Value;
        return (action, Nothing);
    }

    static void Nothing() { }
}
