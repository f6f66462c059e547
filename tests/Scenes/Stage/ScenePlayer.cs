using Quorlane.Client.Boot;
using Quorlane.Client.Ui;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Finds all test scenes, and runs them as fast as the machine can.</summary>
public static class ScenePlayer
{
    const float FrameTime = 1 / 60f;

    /// <summary>The folder for the data that scenes save. It is temporary, so that the player's own data stays as it is.</summary>
    static readonly string folder = Path.Combine(Path.GetTempPath(), $"quorlane-scenes-{Environment.ProcessId}");

    static ScenePlayer() => AppDomain.CurrentDomain.ProcessExit += (_, _) =>
    {
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    };

    /// <summary>Prepares what all scenes need. Also registers the components of test scenes, because layouts may name them.</summary>
    public static void Prepare()
    {
        Storage.Folder = folder;
        LayoutVocabulary.AddComponents(typeof(TestScene).Assembly);
        LayoutVocabulary.AddComponents(typeof(Workbench.DebugMenu).Assembly);
        UiSetup.Prepare();
        Bootstrap.EnableOpening = false;
    }

    /// <summary>Reads all content and all tables. Returns the mistakes in them.</summary>
    public static IReadOnlyList<string> CheckContent() => ContentCheck.Run(() =>
    {
        Prepare();
        foreach (string mistake in (IEnumerable<string>)[.. RowCheck.Find(), .. OptionCheck.Find(), .. CutsceneCheck.Find(), .. PromiseCheck.Find(), .. new LooseEnds().Find()])
            Log.Error(mistake);
    });

    public static IReadOnlyList<Type> All { get; } =
        [.. typeof(TestScene).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(TestScene)) && !t.IsAbstract).OrderBy(t => t.Name, StringComparer.Ordinal)];

    public static string NameOf(Type scene) => scene.Name.Replace("Scene", "");

    public static Type? Find(string name) => All.FirstOrDefault(t => NameOf(t).Equals(name, StringComparison.OrdinalIgnoreCase));

    public static TestScene Create(Type scene) => (TestScene)Activator.CreateInstance(scene)!;

    /// <summary>Opens the scene and runs its steps, either all or only the first ones.</summary>
    /// <param name="stepDone">Called after each step, between two frames.</param>
    /// <exception cref="SceneFailure">A step failed, or the engine reported an error.</exception>
    public static void Play(TestScene scene, int steps = int.MaxValue, Action<SceneStep>? stepDone = null)
    {
        using var play = new ScenePlay(scene);
        play.StepDone += stepDone;
        play.PlayTo(steps);
        Painter.SkipsScreen = true;
        try
        {
            do
            {
                Window.ShowFrame(FrameTime);
                play.Advance();
            }
            while (play.IsPlaying);
        }
        finally { Painter.SkipsScreen = false; }
        if (play.Failure != null) throw new SceneFailure($"{scene.Name}: {play.Failure}");
    }
}
