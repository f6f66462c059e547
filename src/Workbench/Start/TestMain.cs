using Quorlane.Client.Boot;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Graphics;
using Quorlane.Client.Script;
using static Quorlane.Client.Shell.GameSceneManager;

namespace Quorlane.Workbench;

/// <summary>The base class of main scenes in which developers try out parts of the game.</summary>
public abstract class TrialMain : GameBaseMain
{
    protected static async Routine FadeIn()
    {
        Fader.Instance.Fadein(Fader.ColorType.BLACK, Fader.DefaultSec, FadeConst.Pattern.TOP);
        await Fader.Instance.WaitAll();
    }

    protected static async Routine GoTo(MainSceneType next)
    {
        Fader.Instance.Fadeout(Fader.ColorType.BLACK, Fader.DefaultSec, FadeConst.Pattern.TOP);
        await Fader.Instance.WaitAll();
        Fader.Instance.RequestEnableLoading(true);
        GameSceneManager.Instance.ExecuteChangeMainScene(next);
    }
}

/// <summary>The main scene that asks the developer how to begin.</summary>
public sealed class TestMain : TrialMain
{
    static readonly (string Name, Func<Routine> Start)[] choices =
    [
        ("学校からはじめる", () => GoTo(MainSceneType.GROUND)),
        ("ヒントをもう一度", () => StartWithHints(hasOpening: true)),
        ("ヒントをもう一度、はじまりは飛ばす", () => StartWithHints(hasOpening: false)),
        ("見本の場面", () => GoTo(MainSceneType.SCRIPT_TEST)),
        ("開発メニュー", () => GoTo(MainSceneType.DEBUG_MENU_TEST)),
    ];

    protected override async Routine MainLoop()
    {
        await FadeIn();
        var choice = DebugMenu.OpenAndSelect("はじめかた", [.. choices.Select(entry => entry.Name)]);
        await choice.Settled();
        int chosenIndex = choice.IsResolved ? choice.Value : 0;
        await choices[chosenIndex].Start();
    }

    static Routine StartWithHints(bool hasOpening)
    {
        HintManager.Instance.AllClearFlag();
        if (!hasOpening && GameOption.Instance.IsInOpening) GameOption.Instance.OpeningState = GameOption.OpeningIsSkipped;
        return GoTo(MainSceneType.GROUND);
    }
}

/// <summary>The main scene that plays the story scene "sample", which shows all features of stories.</summary>
public sealed class ScriptTest : TrialMain
{
    protected override async Routine MainLoop()
    {
        await FadeIn();
        await ScenarioScriptManager.Instance.ExecuteDrama("sample", true, true);
        await GoTo(MainSceneType.TEST);
    }
}

public sealed class DebugMenuTest : TrialMain
{
    protected override async Routine MainLoop()
    {
        await FadeIn();
        await DeveloperMenu.Open();
        await GoTo(MainSceneType.TEST);
    }
}

/// <summary>Opens the main scene that is named in a link, such as qel:///jump/TestMain.</summary>
public sealed class DebugJumpMain : TrialMain
{
    /// <summary>The name of the scene to open next. If no scene has this name, the game asks the developer how to begin.</summary>
    internal static string Target { get; set; } = "";

    protected override async Routine MainLoop()
    {
        await GameSceneManager.Instance.WaitChangeMainScene();
        GameSceneManager.Instance.ExecuteChangeMainScene(MainSceneType.TEST);
        GameSceneManager.Instance.ExecuteDebugChangeMainScene(Target);
        Target = "";
    }
}
