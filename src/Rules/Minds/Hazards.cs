using static Quorlane.Rules.Hazard;

namespace Quorlane.Rules;

/// <summary>What may speak against a step onto a cell. <see cref="Hazards"/> finds each of them, and <see cref="Caution"/> tells which of them a walker avoids.</summary>
[Flags]
public enum Hazard
{
    None = 0,
    /// <summary>A cell that the party has not seen yet.</summary>
    Unknown = 1 << 0,
    /// <summary>A trap that the party sees.</summary>
    Trap = 1 << 1,
    /// <summary>An item of a shop. Who takes it has to pay for it.</summary>
    Goods = 1 << 2,
    /// <summary>An item that one can take along.</summary>
    LooseItem = 1 << 3,
    /// <summary>Stairs and the like, where the party is asked whether to leave.</summary>
    WayOut = 1 << 4,
    Foe = 1 << 5,
    /// <summary>A being that has no part in fights, such as a shopkeeper.</summary>
    Bystander = 1 << 6,
    /// <summary>A being that does not give way, as far as the party sees.</summary>
    Occupied = 1 << 7,
    /// <summary>A friend who fights here with a foe beside him, and not from farther back.</summary>
    FightingFriend = 1 << 8,
    /// <summary>A shop, for a walker who is outside of it.</summary>
    ShopRoom = 1 << 9,
    /// <summary>A cell beside a plant, which bites.</summary>
    Plant = 1 << 10,

    /// <summary>Any being that is no friend.</summary>
    Stranger = Foe | Bystander,
}

/// <summary>The hazards that a walker avoids.</summary>
/// <param name="Usual">All that he avoids if he can.</param>
/// <param name="IfNoOtherWay">The fewer ones that he still avoids if no way to his goal is free of the usual ones.</param>
public sealed record Caution(Hazard Usual, Hazard IfNoOtherWay)
{
    /// <summary>For a party that goes to a place that the player tapped.</summary>
    public static readonly Caution Tap = new(Unknown | Trap | Bystander | Occupied | ShopRoom | Plant, Unknown | Trap);
    /// <summary>For a party that follows a held finger or the ring. It may stop after each step, and so avoids stairs too.</summary>
    public static readonly Caution Hold = new(Tap.Usual | WayOut, Tap.IfNoOtherWay | WayOut);
    /// <summary>For automatic play that explores or goes on. It strikes foes in its way. Without another way it avoids nothing, not even traps that it sees.</summary>
    public static readonly Caution Auto = new(Unknown | Trap | Bystander | ShopRoom | Plant, None);
    /// <summary>For members who take orders, when automatic play leads them to a friend or a foe. Traps spring under them.</summary>
    static readonly Caution ordered = new(Trap | Stranger, Foe);
    /// <summary>For companions on their own. They avoid plants only if the way around is hardly longer, see <see cref="Companion"/>.</summary>
    static readonly Caution friend = new(Stranger, Foe);
    /// <summary>For monsters and shopkeepers.</summary>
    static readonly Caution other = new(Stranger, Foe);

    /// <summary>What a being avoids on its way to a friend or a foe.</summary>
    public static Caution Of(Run run, Being being)
    {
        if (run.Party.Commands(being)) return ordered;
        return being.Side == Side.Party ? friend : other;
    }

    /// <summary>What a walker can step over without taking or using it, so that he does not go around it.</summary>
    public const Hazard SteppedOver = Goods | WayOut;
}

/// <summary>Finds the hazards of a step, as far as the party knows them.</summary>
public sealed class Hazards(Run run)
{
    /// <summary>Returns whether the cell has one of the hazards that the walker avoids.</summary>
    public bool IsBarred(Being walker, Cell cell, Hazard avoided)
    {
        var item = run.Floor.ItemAt(cell) is { IsSeen: true } seen ? seen : null;
        var being = run.Floor.BeingAt(cell);
        if (Avoids(Unknown) && !run.Floor.IsKnown(cell)) return true;
        if (Avoids(Trap) && item is { Type.Kind: ItemKind.Trap }) return true;
        if (Avoids(Goods) && item is { IsGoods: true }) return true;
        if (Avoids(LooseItem) && item is { Type.IsLoose: true }) return true;
        if (Avoids(WayOut) && item is { Type.IsWayOut: true }) return true;
        if (Avoids(Foe) && being?.IsFoeOf(walker) == true) return true;
        if (Avoids(Bystander) && being is { Side: Side.Bystanders }) return true;
        if (Avoids(Occupied) && being != null && Stays(being)) return true;
        if (Avoids(FightingFriend) && being != null && FightsInFrontOf(being, walker)) return true;
        if (Avoids(ShopRoom) && IsShop(cell) && !IsShop(walker.At)) return true;
        return Avoids(Plant) && IsBesidePlant(cell);

        bool Avoids(Hazard hazard) => (avoided & hazard) != 0;
    }

    /// <summary>Returns whether a being does not give way: a monster in sight, or a member who cannot change places.</summary>
    bool Stays(Being being) => being.Side switch
    {
        Side.Party => (being.Bans & (Bans.Act | Bans.Swap)) != 0,
        Side.Monsters => run.Sees(being),
        _ => false,
    };

    /// <summary>Returns whether a friend stands beside a foe and does not let the walker take his place.</summary>
    bool FightsInFrontOf(Being friend, Being walker)
    {
        if (friend.Side != Side.Party || friend == walker || Companion.LetsPass(run, friend, walker)) return false;
        return run.Floor.Beings.Exists(being => being.Side == Side.Monsters && run.Sees(being) && run.Floor.Ground.AreNeighbors(friend.At, being.At));
    }

    /// <summary>Returns whether the cell is in a shop. The party knows a shop once it has seen where the keeper stands.</summary>
    internal bool IsShop(Cell cell) => run.Shop is { } shop && run.Floor.Ground.RoomAt(cell) == shop.Room && run.Floor.IsKnown(shop.Keeper.At);

    bool IsBesidePlant(Cell cell) => run.Floor.Beings.Exists(being => being.At.StepsTo(cell) == 1 && IsPlant(being));

    /// <summary>Returns whether this is a monster that never moves, so that the party can keep away from it.</summary>
    internal static bool IsPlant(Being being) => being is { Side: Side.Monsters, Species.Temper: Temper.Rooted };
}
