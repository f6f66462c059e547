namespace Quorlane.Client.Story;

/// <summary>A picture in the log.</summary>
[Pending]
public sealed class IllustBase : BaseCommon
{
    public override float Height() => 0;
}
