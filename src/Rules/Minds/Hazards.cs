using static Quorlane.Rules.Hazard;

namespace Quorlane.Rules;

/// <summary>What may speak against a step onto a cell. <see cref="Hazards"/> finds each of them, and <see cref="Caution"/> tells who minds it.</summary>
[Flags]
public enum Hazard
{
    None = 0,
    /// <summary>The party has not looked there yet.</summary>
    Unknown = 1 << 0,
    /// <summary>A trap that it sees.</summary>
    Trap = 1 << 1,
    /// <summary>What belongs to a shop. Whoever takes it owes for it.</summary>
    Goods = 1 << 2,
    /// <summary>Anything that one can take along.</summary>
    Find = 1 << 3,
    /// <summary>Stairs and the like, where the party is asked whether to leave.</summary>
    WayOut = 1 << 4,
    Foe = 1 << 5,
    /// <summary>Somebody who has no part in fights, such as a shopkeeper.</summary>
    Bystander = 1 << 6,
    /// <summary>Somebody who makes no way, as far as the party sees.</summary>
    Taken = 1 << 7,
    /// <summary>A friend who stands beside a foe, and does not fight from farther back.</summary>
    Fighter = 1 << 8,
    /// <summary>A shop, for who is outside.</summary>
    ShopRoom = 1 << 9,
    /// <summary>A plant beside it, which bites.</summary>
    Plant = 1 << 10,

    /// <summary>Somebody who is no friend.</summary>
    Stranger = Foe | Bystander,
}

/// <summary>What somebody keeps away from on the way, and what is left of that where no other way leads there.</summary>
public sealed record Caution(Hazard Usual, Hazard AtWorst)
{
    /// <summary>A tap points at a place.</summary>
    public static readonly Caution Tap = new(Unknown | Trap | Bystander | Taken | ShopRoom | Plant, Unknown | Trap);
    /// <summary>A finger that stays, or the ring, points in a direction. The party may stop at each step, and not on stairs.</summary>
    public static readonly Caution Hold = new(Tap.Usual | WayOut, Tap.AtWorst | WayOut);
    /// <summary>Automatic play looks round, or goes on. Who stands in the way may have to be struck. Where no such way is left, it minds nothing at all, also no trap that it sees.</summary>
    public static readonly Caution Auto = new(Unknown | Trap | Bystander | ShopRoom | Plant, None);
    /// <summary>Automatic play leads somebody who takes orders, for whom traps spring, to a friend or a foe.</summary>
    static readonly Caution ordered = new(Trap | Stranger, Foe);
    /// <summary>Friends go there by themselves. Round plants they only go if that is hardly longer, as <see cref="Companion"/> tells.</summary>
    static readonly Caution friend = new(Stranger, Foe);
    /// <summary>Monsters and shopkeepers go there by themselves.</summary>
    static readonly Caution other = new(Stranger, Foe);

    /// <summary>For the way to a friend or a foe.</summary>
    public static Caution Of(Run run, Being being) => run.Party.Commands(being) ? ordered : being.Side == Side.Party ? friend : other;

    /// <summary>What nobody goes round, because one can step over it and leave it there.</summary>
    public const Hazard SteppedOver = Goods | WayOut;
}

/// <summary>Finds what speaks against a step, as far as the party knows.</summary>
public sealed class Hazards(Run run)
{
    /// <summary>One of those that somebody minds is there.</summary>
    public bool IsBarred(Being walker, Cell cell, Hazard minded)
    {
        var thing = run.Floor.ItemAt(cell) is { IsSeen: true } seen ? seen : null;
        var being = run.Floor.BeingAt(cell);
        return Minds(Unknown) && !run.Floor.IsKnown(cell)
            || Minds(Trap) && thing is { Type.Kind: ItemKind.Trap }
            || Minds(Goods) && thing is { IsGoods: true }
            || Minds(Find) && thing is { Type.IsLoose: true }
            || Minds(WayOut) && thing is { Type.IsWayOut: true }
            || Minds(Foe) && being?.IsFoeOf(walker) == true
            || Minds(Bystander) && being is { Side: Side.Bystanders }
            || Minds(Taken) && being != null && Stays(being)
            || Minds(Fighter) && being != null && Fights(being, walker)
            || Minds(ShopRoom) && IsShop(cell) && !IsShop(walker.At)
            || Minds(Plant) && IsBesidePlant(cell);

        bool Minds(Hazard hazard) => (minded & hazard) != 0;
    }

    bool Stays(Being being) => being.Side == Side.Party ? (being.Bans & (Bans.Act | Bans.Swap)) != 0 : being.Side == Side.Monsters && run.Sees(being);

    bool Fights(Being friend, Being walker) => friend.Side == Side.Party && friend != walker && !Companion.LetsPass(run, friend, walker)
        && run.Floor.Beings.Exists(being => being.Side == Side.Monsters && run.Sees(being) && run.Floor.Ground.AreNeighbors(friend.At, being.At));

    /// <summary>It is a room like all others until the party has seen who stands there.</summary>
    internal bool IsShop(Cell cell) => run.Shop is { } shop && run.Floor.Ground.RoomAt(cell) == shop.Room && run.Floor.IsKnown(shop.Keeper.At);

    bool IsBesidePlant(Cell cell) => run.Floor.Beings.Exists(being => being.At.StepsTo(cell) == 1 && IsPlant(being));

    /// <summary>It never moves, so that one can keep away from it.</summary>
    internal static bool IsPlant(Being being) => being is { Side: Side.Monsters, Species.Temper: Temper.Rooted };
}
