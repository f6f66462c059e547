namespace Quorlane.Client.Shell;

/// <summary>How far a download is.</summary>
public sealed class LoadingProgressInfo
{
    public int Total { get; set; }
    public int Current { get; set; }
    public string Message { get; set; } = "";
}
