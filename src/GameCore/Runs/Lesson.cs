using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>While players learn to play, only that works which the lesson is about.</summary>
sealed class Lesson(KorvoDungeonInputChaiParameter limits)
{
    const byte Blocked = 1, Taught = 2;

    public bool AllowsPinch => limits.pinchZoom != Blocked;
    public bool AllowsOrders => limits.orderParty != Blocked;
    public bool AllowsLead => limits.longTapWalk != Blocked;
    /// <param name="wish">What would come of a finger that stays, see <see cref="UnderFinger"/>.</param>
    public bool Allows(int wish) => wish switch { UnderFinger.Orders => AllowsOrders, UnderFinger.Follow => AllowsLead, _ => true };
    public bool AllowsSteps => limits.asibumi != Blocked;
    public bool AllowsDash => limits.bDash != Blocked;
    /// <summary>The player shall dash, and the client waits for it.</summary>
    public bool TeachesDash => limits.bDash == Taught;

    public bool AllowsWalkTo(Run run, Cell cell)
    {
        if (limits.touchWalk == Blocked) return false;
        var item = run.Floor.ItemAt(cell);
        bool[] wanted =
        [
            limits.walkToCapsuleMode == Blocked || limits.balloonCapsuleMode == Blocked, limits.walkToStairMode == Blocked, limits.walkToNinjaMode == Blocked,
        ];
        return !wanted.Contains(true) || wanted[0] && item is { Type.GoesHome: true } || wanted[1] && item is { Type.IsWayOut: true }
            || wanted[2] && run.Floor.BeingAt(cell) is { Side: Side.Monsters };
    }
}
