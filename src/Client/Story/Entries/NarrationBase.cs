namespace Quorlane.Client.Story;

/// <summary>What is told.</summary>
[Pending]
public sealed class NarrationBase : BaseCommon
{
    public override float Height() => 0;
}
