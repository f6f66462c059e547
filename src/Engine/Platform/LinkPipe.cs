using System.Collections.Concurrent;
using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;

namespace Quorlane.Engine;

/// <summary>Receives links from other copies of the program. A second copy that is started with a link passes it on and ends.</summary>
public static class LinkPipe
{
    /// <summary>Milliseconds that a second copy of the program waits for an answer of the running game.</summary>
    const int ConnectTimeout = 2000;

    static readonly ConcurrentQueue<string> links = new();

    /// <summary>The name of the pipe between the running game and a second copy of the program. Each player's folder has a pipe of its own.</summary>
    static string Name => "game-" + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Storage.Folder)))[..16];

    /// <summary>Starts to receive links from other copies of the program. Only the copy that has locked the player's folder may call this.</summary>
    public static void Listen()
    {
        string name = Name;
        new Thread(() =>
        {
            while (ReceiveLink(name)) { }
        }) { IsBackground = true, Name = nameof(LinkPipe) }.Start();
    }

    /// <summary>Passes a link on to the running game. Returns false if no game answers.</summary>
    public static bool Send(string link)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", Name, PipeDirection.Out, PipeOptions.CurrentUserOnly);
            pipe.Connect(ConnectTimeout);
            using var writer = new StreamWriter(pipe);
            writer.WriteLine(link);
            return true;
        }
        catch (Exception problem) when (problem is TimeoutException || Storage.IsProblem(problem)) { return false; }
    }

    /// <summary>Keeps a link until the game asks for it, and brings the window to the front.</summary>
    public static void KeepLink(string link)
    {
        links.Enqueue(link);
        Window.ComeForward();
    }

    /// <summary>Returns the next link that was received; null if there is none.</summary>
    public static string? TakeLink() => links.TryDequeue(out string? link) ? link : null;

    /// <summary>Waits until another copy of the program passes on the link with which it was started. Returns false if the connection has failed.</summary>
    static bool ReceiveLink(string name)
    {
        try
        {
            using var pipe = new NamedPipeServerStream(name, PipeDirection.In, 1, PipeTransmissionMode.Byte, PipeOptions.CurrentUserOnly);
            pipe.WaitForConnection();
            using var reader = new StreamReader(pipe);
            if (reader.ReadLine() is { } line) KeepLink(line);
            return true;
        }
        catch (Exception problem) when (Storage.IsProblem(problem))
        {
            Log.Warning($"Links cannot reach the game while it runs: {problem.Message}");
            return false;
        }
    }
}
