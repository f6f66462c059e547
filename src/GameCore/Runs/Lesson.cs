using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>Limits what the player can do during a lesson. Controls that the lesson does not teach are blocked.</summary>
sealed class Lesson(KorvoDungeonInputChaiParameter limits)
{
    /// <summary>A value of the settings for controls: the player cannot use the control. 0 means that he can.</summary>
    const byte Blocked = 1;
    /// <summary>A value of the settings for controls: the lesson teaches the control, and waits until the player has used it.</summary>
    const byte Taught = 2;
    /// <summary>A value of the settings for kinds of goals, such as stairs: the party may only go to goals of this kind.</summary>
    const byte OnlyThis = 1;

    public bool AllowsPinch => limits.pinchZoom != Blocked;
    public bool AllowsOrders => limits.orderParty != Blocked;
    public bool AllowsLead => limits.longTapWalk != Blocked;
    /// <summary>Returns whether the lesson allows what a long tap would do.</summary>
    /// <param name="effect">One of the constants of <see cref="UnderFinger"/>.</param>
    public bool Allows(int effect) => effect switch { UnderFinger.GiveOrders => AllowsOrders, UnderFinger.LeadParty => AllowsLead, _ => true };
    public bool AllowsWaiting => limits.asibumi != Blocked;
    public bool AllowsDash => limits.bDash != Blocked;
    /// <summary>Whether the lesson teaches how to move with the direction ring. The client then waits until the player uses the ring.</summary>
    public bool TeachesDash => limits.bDash == Taught;

    /// <summary>Returns whether the player may send the party to a cell. Some lessons only allow certain goals.</summary>
    public bool AllowsWalkTo(Run run, Cell cell)
    {
        if (limits.touchWalk == Blocked) return false;
        // Two settings limit the party to capsules: one for capsules in the balloon, and one for capsules on the floor. Both work alike here.
        bool allowsCapsules = limits.walkToCapsuleMode == OnlyThis || limits.balloonCapsuleMode == OnlyThis;
        bool allowsStairs = limits.walkToStairMode == OnlyThis;
        // "Ninja" is the client's word for all monsters here.
        bool allowsMonsters = limits.walkToNinjaMode == OnlyThis;
        bool isLimited = allowsCapsules || allowsStairs || allowsMonsters;
        if (!isLimited) return true;
        var item = run.Floor.ItemAt(cell);
        // An item that goes home is sent there in a capsule. So if the lesson allows capsules, allow any such item.
        if (allowsCapsules && item is { Type.GoesHome: true }) return true;
        if (allowsStairs && item is { Type.IsWayOut: true }) return true;
        return allowsMonsters && run.Floor.BeingAt(cell) is { Side: Side.Monsters };
    }
}
