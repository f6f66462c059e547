namespace Quorlane.Records;

/// <summary>What a lesson forbids for now (1): ways to act, or walking anywhere but to what it teaches.</summary>
[Record(0x6C54545E)]
public sealed partial class KorvoDungeonInputChaiParameter
{
    public byte pinchZoom, orderParty, longTapWalk, touchWalk;
    /// <summary>2 waits for a swipe.</summary>
    public byte bDash;
    public byte asibumi, balloonCapsuleMode, walkToCapsuleMode, walkToStairMode, walkToNinjaMode;
}

/// <summary>Reports back; after the awaited swipe, bDash is 2.</summary>
[Record(0x278FE4BB)]
public sealed partial class KorvoDungeonInputChaiResult
{
    public byte pinchZoom, orderParty, longTapWalk, touchWalk, bDash;
}
