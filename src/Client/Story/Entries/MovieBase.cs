namespace Quorlane.Client.Story;

/// <summary>A film in the log.</summary>
[Pending]
public sealed class MovieBase : BaseCommon
{
    public override float Height() => 0;
}
