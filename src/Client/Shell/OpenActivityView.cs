namespace Quorlane.Client.Shell;

/// <summary>Passes a text and files to another program to share them. On desktop systems, it only writes to the log.</summary>
public sealed class OpenActivityView(string text, string[]? files)
{
    public void Open()
    {
        // The Japanese text means "This platform is not supported."
        if (text != "" || files is { Length: > 0 }) DebugSystem.Log("このプラットフォームは対応していません。");
        else DebugSystem.Warning("No text and files to share!");
    }
}
