using System.Collections.Concurrent;
using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;

namespace Quorlane.Engine;

/// <summary>How a program that is started while the game runs already passes on what it was started with. Only the same player's programs are heard.</summary>
public static class Doorbell
{
    /// <summary>Milliseconds within which a running game answers.</summary>
    const int Patience = 2000;

    static readonly ConcurrentQueue<string> heard = new();

    /// <summary>Each player's folder has a bell of its own.</summary>
    static string Name => "game-" + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Storage.Folder)))[..16];

    /// <summary>For the program that owns the folder.</summary>
    public static void Listen()
    {
        string name = Name;
        new Thread(() =>
        {
            while (Open(name)) { }
        }) { IsBackground = true, Name = nameof(Doorbell) }.Start();
    }

    /// <summary>False when nobody hears it.</summary>
    public static bool Ring(string line)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", Name, PipeDirection.Out, PipeOptions.CurrentUserOnly);
            pipe.Connect(Patience);
            using var writer = new StreamWriter(pipe);
            writer.WriteLine(line);
            return true;
        }
        catch (Exception problem) when (problem is TimeoutException || Storage.IsProblem(problem)) { return false; }
    }

    /// <summary>The player wants something of the game while they look elsewhere.</summary>
    public static void Hear(string line)
    {
        heard.Enqueue(line);
        Window.ComeForward();
    }

    /// <summary>Gives what was said, one line after the other.</summary>
    public static string? Answer() => heard.TryDequeue(out string? line) ? line : null;

    static bool Open(string name)
    {
        try
        {
            using var pipe = new NamedPipeServerStream(name, PipeDirection.In, 1, PipeTransmissionMode.Byte, PipeOptions.CurrentUserOnly);
            pipe.WaitForConnection();
            using var reader = new StreamReader(pipe);
            if (reader.ReadLine() is { } line) Hear(line);
            return true;
        }
        catch (Exception problem) when (Storage.IsProblem(problem))
        {
            Log.Warning($"Links cannot reach the game while it runs: {problem.Message}");
            return false;
        }
    }
}
