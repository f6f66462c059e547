using Quorlane.Client.Boot;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Graphics;
using Quorlane.Client.Script;
using static Quorlane.Client.Shell.GameSceneManager;

namespace Quorlane.Workbench;

/// <summary>A main scene for tries of the game. Nothing lies over it.</summary>
public abstract class TrialMain : GameBaseMain
{
    protected static async Routine Appear()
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

/// <summary>Asks where to begin.</summary>
public sealed class TestMain : TrialMain
{
    static readonly (string Name, Func<Routine> Begin)[] ways =
    [
        ("学校からはじめる", () => GoTo(MainSceneType.GROUND)),
        ("ヒントをもう一度", () => Begin(hasOpening: true)),
        ("ヒントをもう一度、はじまりは飛ばす", () => Begin(hasOpening: false)),
        ("見本の場面", () => GoTo(MainSceneType.SCRIPT_TEST)),
        ("開発メニュー", () => GoTo(MainSceneType.DEBUG_MENU_TEST)),
    ];

    protected override async Routine MainLoop()
    {
        await Appear();
        var choice = DebugMenu.OpenAndSelect("はじめかた", [.. ways.Select(way => way.Name)]);
        await choice.Settled();
        await ways[choice.IsResolved ? choice.Value : 0].Begin();
    }

    static Routine Begin(bool hasOpening)
    {
        HintManager.Instance.AllClearFlag();
        if (!hasOpening && GameOption.Instance.IsInOpening) GameOption.Instance.OpeningState = GameOption.OpeningIsSkipped;
        return GoTo(MainSceneType.GROUND);
    }
}

/// <summary>Plays the scene that has all that stories can do.</summary>
public sealed class ScriptTest : TrialMain
{
    protected override async Routine MainLoop()
    {
        await Appear();
        await ScenarioScriptManager.Instance.ExecuteDrama("sample", true, true);
        await GoTo(MainSceneType.TEST);
    }
}

public sealed class DebugMenuTest : TrialMain
{
    protected override async Routine MainLoop()
    {
        await Appear();
        await DeveloperMenu.Open();
        await GoTo(MainSceneType.TEST);
    }
}

/// <summary>Goes to the main scene that a link names, such as qel:///jump/TestMain.</summary>
public sealed class DebugJumpMain : TrialMain
{
    /// <summary>The scene that is wanted, once. Without such a scene the game asks where to begin.</summary>
    internal static string Target { get; set; } = "";

    protected override async Routine MainLoop()
    {
        await GameSceneManager.Instance.WaitChangeMainScene();
        GameSceneManager.Instance.ExecuteChangeMainScene(MainSceneType.TEST);
        GameSceneManager.Instance.ExecuteDebugChangeMainScene(Target);
        Target = "";
    }
}
