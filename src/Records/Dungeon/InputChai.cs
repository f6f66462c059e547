namespace Quorlane.Records;

/// <summary>What a lesson forbids. For an action, 1 forbids it. For a goal such as walkToStairMode, 1 allows only this goal.</summary>
[Record(0x6C54545E)]
public sealed partial class KorvoDungeonInputChaiParameter
{
    public byte pinchZoom, orderParty, longTapWalk, touchWalk;
    /// <summary>1 if the player must not move the party by swiping, 2 if the lesson waits until he does it, otherwise 0.</summary>
    public byte bDash;
    public byte asibumi, balloonCapsuleMode, walkToCapsuleMode, walkToStairMode, walkToNinjaMode;
}

/// <summary>Tells the client what the player has done in a lesson. bDash is 2 if he has moved the party by swiping.</summary>
[Record(0x278FE4BB)]
public sealed partial class KorvoDungeonInputChaiResult
{
    public byte pinchZoom, orderParty, longTapWalk, touchWalk, bDash;
}
