using System.Diagnostics;
using Quorlane.TestScenes;
using Raylib_cs;

namespace Quorlane.Tests;

/// <summary>Marks a test that needs a virtual display. Skips the test if the machine has no program that provides one.</summary>
public sealed class VirtualDisplayFactAttribute : FactAttribute
{
    public const string Server = "/usr/bin/Xvfb";

    public VirtualDisplayFactAttribute()
    {
        if (!File.Exists(Server)) Skip = "There is no virtual display.";
    }
}

public class WindowTests
{
    [VirtualDisplayFact]
    public void Scenes_are_drawn_in_a_real_window()
    {
        string folder = Directory.CreateTempSubdirectory("quorlane-").FullName;
        // Give the display server a number. Servers that choose their own numbers can take the same display when several tests start at once.
        string number = (1000 + Environment.ProcessId % 50000).ToString();
        using var display = Start(VirtualDisplayFactAttribute.Server, $":{number}", "-displayfd", "1", "-screen", "0", "800x1300x24");
        try
        {
            string[] names = ["Controls", "EmojiText", "World", "_sheet1"];
            display.StandardOutput.ReadLine();
            using var scenes = Start("env", [$"DISPLAY=:{number}", "dotnet", typeof(TestScene).Assembly.Location, "--all-pictures", folder, .. names[..^1]]);
            string output = scenes.StandardError.ReadToEnd();
            scenes.WaitForExit();
            Assert.True(scenes.ExitCode == 0, output);
            Assert.All(names, name => Assert.InRange(CountColors(Path.Combine(folder, name + ".png")), 100, int.MaxValue));
        }
        finally
        {
            display.Kill();
            Directory.Delete(folder, recursive: true);
        }
    }

    static Process Start(string program, params string[] arguments) =>
        Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;

    /// <summary>Returns the number of colours in a picture. A blank picture has one colour, and a broken picture has only few.</summary>
    static unsafe int CountColors(string file)
    {
        var image = Raylib.LoadImage(file);
        var colors = new HashSet<uint>();
        for (int i = 0; i < image.Width * image.Height; i++) colors.Add(((uint*)image.Data)[i]);
        Raylib.UnloadImage(image);
        return colors.Count;
    }
}
