namespace Quorlane.Client.Story;

/// <summary>What somebody says.</summary>
[Pending]
public sealed class TalkBase : BaseCommon
{
    public override float Height() => 0;
}
