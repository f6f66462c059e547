namespace Quorlane.Client.Shell;

/// <summary>The progress of a download.</summary>
public sealed class LoadingProgressInfo
{
    public int Total { get; set; }
    public int Current { get; set; }
    public string Message { get; set; } = "";
}
