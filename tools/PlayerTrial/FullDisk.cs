using System.Diagnostics;
using Quorlane.Client;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.TestScenes;
using static Quorlane.PlayerTrial.Game;

namespace Quorlane.PlayerTrial;

/// <summary>
/// Tests the game on a full disk, at its start and during play. The disk is a small one in memory. On most Linux systems, every user can create it.
/// </summary>
sealed class FullDisk(Game game, string folder)
{
    const string Size = "24m";
    const int PlayOnly = 2;

    readonly List<string> problems = [];
    string Filler => Path.Combine(folder, "filler");

    /// <summary>Runs the trial in a process of its own, because only that process sees the small disk.</summary>
    public static int Begin(string folder)
    {
        using var trial = Process.Start("unshare", ["-rm", "sh", "-c",
            $"mount -t tmpfs -o size={Size} none \"$0\" && exec dotnet \"$1\" fill \"$0\"", folder, typeof(FullDisk).Assembly.Location]);
        trial.WaitForExit();
        return trial.ExitCode;
    }

    /// <returns>The checks that failed.</returns>
    public IEnumerable<string> Try()
    {
        game.Start();
        FramesUntil(Newcomer.TryEnterGame);
        TakeStep();
        Close();

        FillDisk();
        Check("the game asks the player what to do when it starts on a full disk", AsksAboutData());
        Scenes.FindComponent<BootstrapDataDialog>()?.OnButtonClick(PlayOnly);
        FramesUntil(Newcomer.TryEnterGame);
        Check("the player can play without saving", Steps == 1);
        TakeStep();
        Close();
        SkData.File = Path.Combine(folder, "quorlane.db");

        File.Delete(Filler);
        Check("once there is room again, the game starts without a question", !AsksAboutData());
        FramesUntil(Newcomer.TryEnterGame);
        Check("nothing of the unsaved play was kept, and no older data was lost", Steps == 1);

        FillDisk();
        TakeStep();
        var saved = UiaData.Instance.SaveGameDataJSONtoServer();
        FramesUntil(() => saved.IsSettled || ScreenLocker.IsOpenCommonDialog);
        Check("the player is told that the game cannot be saved", !saved.IsSettled);
        File.Delete(Filler);
        FramesUntil(() =>
        {
            if (ScreenLocker.IsOpenCommonDialog) Scenes.FindComponent<CommonDialog>()?.Close(0);
            return saved.IsSettled;
        });
        Close();
        Check("the game starts again without a question", !AsksAboutData());
        FramesUntil(Newcomer.TryEnterGame);
        Check("steps that were taken on the full disk are saved now", Steps == 2 && Tokens == 2);
        Close();
        return problems;
    }

    /// <summary>Starts the game. Returns whether it asks the player what to do about the saved data.</summary>
    bool AsksAboutData()
    {
        game.Start();
        FramesUntil(() => Scenes.FindComponent<BootstrapDataDialog>() != null || IsLoaded || Newcomer.TryEnterGame());
        return Scenes.FindComponent<BootstrapDataDialog>() != null;
    }

    void Check(string what, bool holds)
    {
        Console.WriteLine($"{(holds ? "yes" : "NO ")}  {what}");
        if (!holds) problems.Add(what);
    }

    /// <summary>Fills the disk to the last byte.</summary>
    void FillDisk()
    {
        using var filler = new FileStream(Filler, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0);
        for (int size = 1 << 20; size > 0; size /= 2)
            try
            {
                while (true) filler.Write(new byte[size]);
            }
            catch (IOException) { }
    }
}
