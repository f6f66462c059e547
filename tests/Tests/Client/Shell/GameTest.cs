using System.Linq.Expressions;
using System.Reflection;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Sorting;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Stories;
using Quorlane.Rules;
using Quorlane.TestScenes;

namespace Quorlane.Tests;

/// <summary>A test of the whole game. It receives each call to the game core, and can answer instead of the core.</summary>
public abstract class GameTest : CoreTest
{
    readonly CoreListener listener;
    readonly IReadOnlyCollection<StoryEvent> stories = StoryEvent.Shared;

    /// <summary>The folder with the player's saved data.</summary>
    protected string Folder { get; } = Directory.CreateTempSubdirectory("game").FullName;

    protected GameTest()
    {
        ScenePlayer.Prepare();
        KeyValueStore.Shared.Clear();
        SkData.File = Path.Combine(Folder, "quorlane.db");
        listener = new(OnCoreCall);
        StoryEvent.Shared = [];
        // Forget the dungeon that another test has cleared.
        MapOpenInfo.Instance = null;
    }

    public override void Dispose()
    {
        try { base.Dispose(); }
        finally
        {
            StoryEvent.Shared = stories;
            listener.Dispose();
            SkData.File = SkData.Memory;
            Directory.Delete(Folder, recursive: true);
        }
    }

    /// <summary>Lets the stories of the game play. Without this call there are none, so that they do not interrupt tests.</summary>
    protected void BringStories() => StoryEvent.Shared = stories;

    /// <summary>Called for each call to the game core. Returns the result of the call, or null to let the core answer.</summary>
    protected virtual object? OnCoreCall(string name, object?[] arguments) => null;

    /// <summary>Enters the game and closes the hub, so that no screen is open.</summary>
    protected static void EnterGame()
    {
        EnterHub();
        if (GroundMain.Instance == null) return;
        GroundMain.Instance.Object.DestroyNow();
        GroundMain.FinishGroundMain();
        ScreenLocker.UnlockAll();
        Fader.Instance.FadeRemove(0, FadeConst.Pattern.TOP);
        MainCamera.Instance.SetMainCameraDefaultParameter();
        MainCamera.Instance.SetIgnorePostEffect(true);
        Frames(3);
    }

    /// <summary>Enters a dungeon with two strong characters, and waits until the player can move them.</summary>
    protected static void EnterRun()
    {
        EnterGame();
        Member[] party = [new(1, GameTables.Shared.Species["minato"], 20), new(2, GameTables.Shared.Species["akari"], 20)];
        EntryPoints.Core.Runs.Begin(new(0), Run.Begin(GameTables.Shared, new(GameTables.Shared.Dungeons["D11001"], 3) { Party = party }));
        GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.DUNGEON);
        FramesUntil(() => Client.GameData.Instance.dungeon is { IsInputEnable: true } && !EntryPoints.Core.RunScreen.Director.IsBusy);
        Frames(3);
    }

    /// <summary>Starts the game, and goes to the home screen or into the current run.</summary>
    protected static void EnterHub()
    {
        if (BootstrapBase.Instance == null) Scenes.Load("BootstrapMain");
        FramesUntil(Newcomer.TryEnterGame);
    }

    /// <summary>Closes the results and all news until the party is at home. The name of the floor must not cover the results.</summary>
    protected static void BringHome() => FramesUntil(() =>
    {
        Assert.False(Scenes.FindComponent<DungeonResultManager>() != null && Banner.Current is { IsShown: true }, "The name of the floor lies over the results.");
        Homecomer.CloseNextScreen();
        return !GameSceneManager.Instance.IsChanging && GroundMain.Instance is { CurrentFrame: not null };
    });

    /// <summary>Shows frames until the condition holds. Waits a moment in each frame, because some conditions need other threads.</summary>
    protected static void FramesUntil(Func<bool> holds)
    {
        for (int i = 0; !holds(); i++)
        {
            if (i >= 2000) Assert.Fail($"The expected state was not reached within 2,000 frames. {Situation}");
            Frames();
            Thread.Sleep(1);
        }
    }

    protected static IEnumerable<CommonDialog> Dialogs => GameScene.Dialogs;

    protected static void Answer(int button)
    {
        FramesUntil(() => Dialogs.Any() && !ScreenLocker.IsLocked);
        var dialog = Dialogs.Last();
        dialog.Close(button);
        FramesUntil(() => !dialog.IsAlive);
    }

    /// <summary>Describes what may have kept a test from reaching its expected state.</summary>
    static string Situation =>
        $"The hub shows {GroundMain.Instance?.CurrentFrame?.Name ?? "nothing"}, the dungeon is {(Quorlane.Client.GameData.Instance.dungeon == null ? "not there" : "there")}, "
        + $"{ScreenLocker.Instance.lockCount_} and {ScreenLocker.Instance.lockCountTutorial_} locks are held"
        + $"{(ScreenLocker.IsModaled ? ", and the screen cannot be touched" : "")}. {TestScenes.Player.LastTouch}";

    /// <summary>Receives all calls to the game core before the core does.</summary>
    sealed class CoreListener : IDisposable
    {
        static readonly FieldInfo[] entries = [.. new[] { typeof(Bind), typeof(GameSystem) }
            .SelectMany(type => type.GetFields(BindingFlags.Static | BindingFlags.NonPublic)).Where(field => field.FieldType.IsSubclassOf(typeof(Delegate)))];

        public CoreListener(Func<string, object?[], object?> hear)
        {
            foreach (var entry in entries) entry.SetValue(null, Listen(entry.FieldType, entry.Name[1..], hear));
        }

        /// <summary>Removes the listener. The entry points then find the game core again by themselves.</summary>
        public void Dispose()
        {
            foreach (var entry in entries) entry.SetValue(null, null);
        }

        static Delegate Listen(Type form, string name, Func<string, object?[], object?> hear)
        {
            var core = typeof(CoreModule).GetMethod(nameof(CoreModule.Find))!.MakeGenericMethod(form).CreateDelegate<Func<string, Delegate>>()(name);
            var call = form.GetMethod("Invoke")!;
            var arguments = call.GetParameters().Select(parameter => Expression.Parameter(parameter.ParameterType)).ToArray();
            var passed = Expression.NewArrayInit(typeof(object), arguments.Select(argument => Expression.Convert(argument, typeof(object))));
            Expression answer = Expression.Call(Expression.Constant((Func<object?[], object?>)(all => hear(name, all) ?? core.DynamicInvoke(all))), "Invoke", [], passed);
            if (call.ReturnType != typeof(void)) answer = Expression.Convert(answer, call.ReturnType);
            return Expression.Lambda(form, answer, arguments).Compile();
        }
    }
}
