using Quorlane.Engine;

namespace Quorlane.Scenes;

/// <summary>Finds the scenes and plays their steps frame by frame.</summary>
public static class ScenePlayer
{
    const float FrameTime = 1 / 60f;

    /// <summary>No step takes longer than this many frames.</summary>
    const int MostFrames = 60 * 60;

    public static IReadOnlyList<Type> All { get; } =
        [.. typeof(TestScene).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(TestScene)) && !t.IsAbstract).OrderBy(t => t.Name, StringComparer.Ordinal)];

    public static TestScene? Create(string name) =>
        All.FirstOrDefault(t => t.Name.Replace("Scene", "").Equals(name, StringComparison.OrdinalIgnoreCase)) is { } type ? (TestScene)Activator.CreateInstance(type)! : null;

    /// <summary>Opens the scene and runs its steps up to a number of them. Errors that the engine reported on the way count as failures too.</summary>
    public static void Play(TestScene scene, int steps = int.MaxValue)
    {
        var errors = new List<string>();
        void Hear(LogLevel level, string text) { if (level == LogLevel.Error) errors.Add(text); }
        Log.Written += Hear;
        try
        {
            Player.Join();
            scene.Begin();
            Window.ShowFrame(FrameTime);
            foreach (var step in scene.Steps.Take(steps)) Run(scene, step);
        }
        finally { Log.Written -= Hear; }
        if (errors.Count > 0) throw new SceneFailure($"{scene.Name} reported errors:\n{string.Join('\n', errors)}");
    }

    static void Run(TestScene scene, SceneStep step)
    {
        var run = step.Run().AsPromise();
        for (int i = 0; !run.IsSettled; i++)
        {
            if (i > MostFrames) throw new SceneFailure($"{scene.Name}: \"{step.Name}\" does not end.");
            Window.ShowFrame(FrameTime);
        }
        if (run.Error != null) throw run.Error is SceneFailure ? run.Error : new SceneFailure($"{scene.Name}: \"{step.Name}\" failed: {run.Error}");
    }
}
