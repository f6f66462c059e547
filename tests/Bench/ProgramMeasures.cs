using System.Diagnostics;
using Quorlane.Engine;

namespace Quorlane.Bench;

static class ProgramMeasures
{
    public static (Action, Action) Start()
    {
        string game = Repository.Program("Desktop", "Quorlane.dll");
        // Save the picture as a BMP file. Compressing it would take as long as drawing it.
        string picture = Path.Combine(Path.GetTempPath(), "quorlane-first.bmp");
        return (() => Run("dotnet", game, "--picture", picture),
            () => Run("dotnet", typeof(ProgramMeasures).Assembly.Location, PlainWindow.Option));
    }

    public static (Action, Action) Build()
    {
        string root = Repository.Folder!, layout = Path.Combine(root, "content", "layouts", "scenes", "Bench.xml");
        // Pass `--help`, so that the program ends as soon as it is built and started.
        void BuildGame() => Run(Path.Combine(root, "play"), "--help");
        BuildGame();
        return (() =>
        {
            try
            {
                File.WriteAllText(layout, $"<layout size=\"{Random.Shared.Next()}\"/>");
                BuildGame();
            }
            finally { File.Delete(layout); }
        }, BuildGame);
    }

    /// <summary>Compiles this program ahead of time. Returns the path of the compiled program.</summary>
    public static string CompileAhead()
    {
        string root = Repository.Folder!, folder = Path.Combine(root, "artifacts", "publish", "Bench");
        Run("dotnet", "publish", Path.Combine(root, "tests", "Bench"), "-c", "Release", "-v", "q", "--use-current-runtime", "-o", folder);
        return Path.Combine(folder, Path.GetFileName(typeof(ProgramMeasures).Assembly.Location));
    }

    /// <summary>How many seconds a started program may run.</summary>
    const int Patience = 300;

    /// <summary>Runs a program until it ends. Returns its output.</summary>
    public static string Run(string program, params string[] arguments)
    {
        using var run = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        using var late = new Timer(_ => run.Kill(entireProcessTree: true), null, TimeSpan.FromSeconds(Patience), Timeout.InfiniteTimeSpan);
        run.ErrorDataReceived += (_, _) => { };
        run.BeginErrorReadLine();
        string output = run.StandardOutput.ReadToEnd();
        run.WaitForExit();
        if (run.ExitCode != 0) throw new InvalidOperationException($"{program} {string.Join(' ', arguments)} failed.\n{output}");
        return output;
    }
}
