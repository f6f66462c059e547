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
    /// <summary>A plant beside it, which bites.</summary>
    Plant = 1 << 2,
    /// <summary>A shop, for who is outside.</summary>
    ShopRoom = 1 << 3,
    /// <summary>Whoever takes them owes for them.</summary>
    Goods = 1 << 4,
    /// <summary>All that one would take along.</summary>
    Find = 1 << 5,
    /// <summary>Stairs and the like, where the party is asked whether to leave.</summary>
    WayOut = 1 << 6,
    Foe = 1 << 7,
    /// <summary>Somebody who has no part in fights, such as a shopkeeper.</summary>
    Bystander = 1 << 8,
    /// <summary>Somebody who makes no way, as far as the party sees.</summary>
    Taken = 1 << 9,
    /// <summary>A friend who stands beside a foe, and does not fight from farther back.</summary>
    Fighter = 1 << 10,

    /// <summary>Somebody who is no friend.</summary>
    Stranger = Foe | Bystander,
}

/// <summary>What somebody keeps away from on the way, and what is left of that where no other way leads there.</summary>
public sealed record Caution(Hazard Usual, Hazard AtWorst)
{
    /// <summary>A tap points at a place.</summary>
    public static readonly Caution Tap = new(Unknown | Trap | Plant | ShopRoom | Bystander | Taken, Unknown | Trap);
    /// <summary>A finger that stays, or the ring, points in a direction, and the party may stop at each step.</summary>
    public static readonly Caution Hold = new(Tap.Usual | WayOut, Tap.AtWorst | WayOut);
    /// <summary>Automatic play looks round or goes on.</summary>
    public static readonly Caution Auto = new(Unknown | Trap | Plant | ShopRoom | Bystander, None);
    /// <summary>Whoever takes orders goes to a friend or a foe by automatic play. A trap springs for him.</summary>
    static readonly Caution ordered = new(Trap | Stranger, Foe);
    /// <summary>All others do so by themselves.</summary>
    static readonly Caution free = new(Stranger, Foe);

    /// <summary>Who goes to a friend or a foe.</summary>
    public static Caution Of(Run run, Being being) => run.Party.Commands(being) ? ordered : free;

    /// <summary>What lies on the way of all of them is stepped over, and nothing comes of it.</summary>
    public const Hazard Left = Goods | WayOut;
}

/// <summary>Finds what speaks against a step, as far as the party knows.</summary>
public sealed class Hazards(Run run)
{
    /// <summary>One of those that somebody minds is there.</summary>
    public bool Bar(Being walker, Cell cell, Hazard minded)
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

    /// <summary>A friend stands there beside a foe, and does not fight from farther back.</summary>
    bool Fights(Being friend, Being walker) => friend.Side == Side.Party && friend != walker && !Companion.LetsPass(run, friend, walker)
        && run.Floor.Beings.Exists(being => being.Side == Side.Monsters && run.Sees(being) && run.Floor.Ground.AreNeighbors(friend.At, being.At));

    /// <summary>It is a room like all others until the party has seen who stands there.</summary>
    internal bool IsShop(Cell cell) => run.Shop is { } shop && run.Floor.Ground.RoomAt(cell) == shop.Room && run.Floor.IsKnown(shop.Keeper.At);

    bool IsBesidePlant(Cell cell) => run.Floor.Beings.Exists(being => being.At.To(cell) == 1 && IsPlant(being));

    /// <summary>It never moves, so that one can keep away from it.</summary>
    internal static bool IsPlant(Being being) => being is { Side: Side.Monsters, Species.Temper: Temper.Rooted };
}
