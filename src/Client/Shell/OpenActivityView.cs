namespace Quorlane.Client.Shell;

/// <summary>Hands a text and files to other programs. On a desktop there is nobody to take them.</summary>
public sealed class OpenActivityView(string text, string[]? files)
{
    public void Open()
    {
        if (text != "" || files is { Length: > 0 }) DebugSystem.Log("このプラットフォームは対応していません。");
        else DebugSystem.Warning("No text and files to share!");
    }
}
