using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>The icon of an item or another reward that a party has brought home.</summary>
public sealed class GroundDispatchItemListContent : Component
{
    public RewardThumbnail Thumbnail { get; set; } = null!;
}
