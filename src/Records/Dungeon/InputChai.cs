namespace Quorlane.Records;

/// <summary>What a lesson of the tutorial forbids at the moment. 1 forbids an action, or allows the party to walk only to what the lesson is about.</summary>
[Record(0x6C54545E)]
public sealed partial class KorvoDungeonInputChaiParameter
{
    public byte pinchZoom, orderParty, longTapWalk, touchWalk;
    /// <summary>The lesson waits until the player swipes if this is 2.</summary>
    public byte bDash;
    public byte asibumi, balloonCapsuleMode, walkToCapsuleMode, walkToStairMode, walkToNinjaMode;
}

/// <summary>Tells the client what the player did in a lesson. bDash is 2 after the swipe for which the lesson waits.</summary>
[Record(0x278FE4BB)]
public sealed partial class KorvoDungeonInputChaiResult
{
    public byte pinchZoom, orderParty, longTapWalk, touchWalk, bDash;
}
