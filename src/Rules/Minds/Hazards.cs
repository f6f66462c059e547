namespace Quorlane.Rules;

/// <summary>What speaks against a step onto a cell. Each is found in <see cref="Hazards"/>, and <see cref="Caution"/> tells who minds it.</summary>
[Flags]
public enum Hazard
{
    None = 0,
    /// <summary>The party has not looked there yet.</summary>
    Unknown = 1 << 0,
    /// <summary>A trap that one sees.</summary>
    Trap = 1 << 1,
    /// <summary>Stairs and the like, where the party is asked whether to leave.</summary>
    WayOut = 1 << 2,
    /// <summary>Whoever takes goods owes for them.</summary>
    Goods = 1 << 3,
    /// <summary>A shop, for who is outside.</summary>
    Shop = 1 << 4,
    /// <summary>A plant beside it, which bites.</summary>
    Plant = 1 << 5,
    Foe = 1 << 6,
    /// <summary>Somebody who has no part in fights and stays, such as a shopkeeper.</summary>
    Bystander = 1 << 7,
    /// <summary>Somebody who makes no way, as far as the party sees.</summary>
    Taken = 1 << 8,
    /// <summary>A friend fights from there.</summary>
    Fighter = 1 << 9,

    Somebody = Foe | Bystander | Taken | Fighter,
}

/// <summary>What somebody keeps away from on the way, and what is left of that where no other way leads there.</summary>
public sealed record Caution(Hazard Usual, Hazard AtWorst)
{
    /// <summary>The player points at a place, and the way there may lead over stairs.</summary>
    public static readonly Caution Tap = new(Hazard.Unknown | Hazard.Trap | Hazard.Shop | Hazard.Plant | Hazard.Bystander | Hazard.Taken, Hazard.Unknown | Hazard.Trap);
    /// <summary>A finger that stays, or the ring, tells a direction. Each step may be the last.</summary>
    public static readonly Caution Hold = new(Tap.Usual | Hazard.WayOut, Tap.AtWorst | Hazard.WayOut);
    /// <summary>Automatic play looks round.</summary>
    public static readonly Caution Auto = new(Hazard.Unknown | Hazard.Trap | Hazard.WayOut | Hazard.Shop | Hazard.Plant | Hazard.Bystander, Hazard.None);
    /// <summary>What lies there happens to whoever takes orders, also while automatic play gives them.</summary>
    static readonly Caution ordered = new(Hazard.Trap | Hazard.WayOut | Hazard.Goods | Hazard.Foe | Hazard.Bystander, Hazard.Foe);
    /// <summary>All others just walk over it.</summary>
    static readonly Caution free = new(Hazard.Foe | Hazard.Bystander, Hazard.Foe);

    /// <summary>On the way to a friend or a foe.</summary>
    public static Caution Of(Run run, Being being) => run.Party.Commands(being) ? ordered : free;
}

/// <summary>Finds what speaks against a step, as far as the party knows.</summary>
sealed class Hazards(Run run)
{
    /// <summary>One of those that somebody minds is there.</summary>
    public bool Bar(Being walker, Cell cell, Hazard minded)
    {
        var thing = run.Floor.ItemAt(cell) is { IsSeen: true } seen ? seen : null;
        var being = run.Floor.BeingAt(cell);
        return Minds(Hazard.Unknown) && !run.Floor.IsKnown(cell)
            || Minds(Hazard.Trap) && thing is { Type.Kind: ItemKind.Trap }
            || Minds(Hazard.WayOut) && thing is { Type.IsWayOut: true }
            || Minds(Hazard.Goods) && thing is { IsGoods: true }
            || Minds(Hazard.Foe) && being?.IsFoeOf(walker) == true
            || Minds(Hazard.Bystander) && being is { Side: Side.Bystanders }
            || Minds(Hazard.Taken) && being != null && Stays(being)
            || Minds(Hazard.Fighter) && being != null && Fights(being, walker)
            || Minds(Hazard.Shop) && IsShop(cell) && !IsShop(walker.At)
            || Minds(Hazard.Plant) && IsBesidePlant(cell);

        bool Minds(Hazard hazard) => (minded & hazard) != 0;
    }

    bool Stays(Being being) => being.Side == Side.Party ? (being.Bans & (Bans.Act | Bans.Swap)) != 0 : being.Side == Side.Monsters && run.Sees(being);

    /// <summary>A friend stands there beside a foe, and does not fight from farther back.</summary>
    bool Fights(Being friend, Being walker) => friend.Side == Side.Party && friend != walker && !Companion.LetsPass(run, friend, walker)
        && run.Floor.Beings.Exists(being => being.Side == Side.Monsters && run.Sees(being) && run.Floor.Ground.AreNeighbors(friend.At, being.At));

    /// <summary>It is a room like all others until the party has seen who stands there.</summary>
    public bool IsShop(Cell cell) => run.Shop is { } shop && run.Floor.Ground.RoomAt(cell) == shop.Room && run.Floor.IsKnown(shop.Keeper.At);

    bool IsBesidePlant(Cell cell) => run.Floor.Beings.Exists(being => being.At.To(cell) == 1 && IsPlant(being));

    /// <summary>It never moves, so that one can keep away from it.</summary>
    public static bool IsPlant(Being being) => being is { Side: Side.Monsters, Species.Temper: Temper.Rooted };
}
