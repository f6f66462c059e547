using static Quorlane.Rules.Hazard;

namespace Quorlane.Rules;

/// <summary>Reasons not to step onto a cell. <see cref="Hazards"/> finds them, and <see cref="Caution"/> lists which of them a walker avoids.</summary>
[Flags]
public enum Hazard
{
    None = 0,
    /// <summary>A cell that the party has not seen yet.</summary>
    UnknownCell = 1 << 0,
    /// <summary>A trap that the party sees.</summary>
    Trap = 1 << 1,
    /// <summary>An item that still belongs to a shop. Picking it up costs money.</summary>
    Goods = 1 << 2,
    /// <summary>An item that can be picked up.</summary>
    LooseItem = 1 << 3,
    /// <summary>Stairs, a portal or an exit. On such a cell, the player is asked whether to leave the floor.</summary>
    WayOut = 1 << 4,
    Foe = 1 << 5,
    /// <summary>A being that has no part in fights, such as a shopkeeper.</summary>
    Bystander = 1 << 6,
    /// <summary>A being that does not give way: a monster that the party sees, or a member who cannot change places.</summary>
    Occupied = 1 << 7,
    /// <summary>A friend who fights a foe beside him, and therefore does not let the walker pass.</summary>
    FightingFriend = 1 << 8,
    /// <summary>The inside of a shop. Only a walker who is outside avoids it.</summary>
    ShopRoom = 1 << 9,
    /// <summary>A cell beside a plant, which bites.</summary>
    Plant = 1 << 10,

    /// <summary>Any being that is not a friend.</summary>
    Stranger = Foe | Bystander,
}

/// <summary>Which hazards a walker avoids.</summary>
/// <param name="AvoidedIfPossible">Avoided as long as there is another way.</param>
/// <param name="AlwaysAvoided">Avoided even if there is no other way.</param>
public sealed record Caution(Hazard AvoidedIfPossible, Hazard AlwaysAvoided)
{
    /// <summary>What a party avoids on its way to a tapped cell. If there is no other way, it only avoids unknown cells and traps.</summary>
    public static readonly Caution OnWayToTappedCell = new(UnknownCell | Trap | Bystander | Occupied | ShopRoom | Plant, UnknownCell | Trap);
    /// <summary>What a party avoids while the player steers it. This includes stairs, because it could stop on them by accident.</summary>
    public static readonly Caution WhenPlayerSteers = new(OnWayToTappedCell.AvoidedIfPossible | WayOut, OnWayToTappedCell.AlwaysAvoided | WayOut);
    /// <summary>What automatic play avoids if there is another way. Foes are no hazard for it, because it strikes them.</summary>
    public static readonly Caution InAutomaticPlay = new(UnknownCell | Trap | Bystander | ShopRoom | Plant, None);
    /// <summary>What members under the player's command avoid on their way to a foe or a friend. Unlike companions, they would set off traps.</summary>
    static readonly Caution forCommandedMembers = new(Trap | Stranger, Foe);
    /// <summary>
    /// What companions avoid when they act on their own. Plants are not listed, because <see cref="Companion"/> leads them around plants itself.
    /// </summary>
    static readonly Caution forCompanions = new(Stranger, Foe);
    /// <summary>Monsters and shopkeepers go around all beings that are not their friends. If there is no such way, they only go around foes.</summary>
    static readonly Caution forOthers = new(Stranger, Foe);

    /// <summary>Returns what a being avoids on its way to a friend or a foe.</summary>
    public static Caution Of(Run run, Being being)
    {
        if (run.Party.IsPlayerControlled(being)) return forCommandedMembers;
        return being.Side == Side.Party ? forCompanions : forOthers;
    }

    /// <summary>Stairs and shop goods. A walker can step over them without using or taking them, so he need not go around them.</summary>
    public const Hazard StairsAndGoods = Goods | WayOut;
}

/// <summary>Finds the hazards on a cell, as far as the party knows them.</summary>
public sealed class Hazards(Run run)
{
    /// <summary>Returns whether the cell has one of the hazards that the walker avoids.</summary>
    public bool IsBarred(Being walker, Cell cell, Hazard avoided)
    {
        var item = run.Floor.ItemAt(cell) is { IsSeen: true } seen ? seen : null;
        var being = run.Floor.BeingAt(cell);
        if (Avoids(UnknownCell) && !run.Floor.IsKnown(cell)) return true;
        if (Avoids(Trap) && item is { Type.Kind: ItemKind.Trap }) return true;
        if (Avoids(Goods) && item is { IsGoods: true }) return true;
        if (Avoids(LooseItem) && item is { Type.CanBePickedUp: true }) return true;
        if (Avoids(WayOut) && item is { Type.IsWayOut: true }) return true;
        if (Avoids(Foe) && being?.IsFoeOf(walker) == true) return true;
        if (Avoids(Bystander) && being is { Side: Side.Bystanders }) return true;
        // Most members of the party are not in the way, because they change places with the walker.
        if (Avoids(Occupied) && being != null && IsInTheWay(being)) return true;
        if (Avoids(FightingFriend) && being != null && BlocksByFighting(being, walker)) return true;
        if (Avoids(ShopRoom) && IsKnownShop(cell) && !IsKnownShop(walker.At)) return true;
        return Avoids(Plant) && IsBesidePlant(cell);

        bool Avoids(Hazard hazard) => (avoided & hazard) != 0;
    }

    /// <summary>Returns whether a being does not give way: a visible monster, or a member who cannot change places.</summary>
    bool IsInTheWay(Being being) => being.Side switch
    {
        Side.Party => (being.Bans & (Bans.Act | Bans.Swap)) != 0,
        Side.Monsters => run.Sees(being),
        _ => false,
    };

    /// <summary>Returns whether a friend fights a foe beside him, and therefore does not let the walker pass.</summary>
    bool BlocksByFighting(Being friend, Being walker)
    {
        if (friend.Side != Side.Party || friend == walker || Companion.LetsPass(run, friend, walker)) return false;
        return run.Floor.Beings.Exists(being => being.Side == Side.Monsters && run.Sees(being) && run.Floor.Ground.AreNeighbors(friend.At, being.At));
    }

    /// <summary>Returns whether the cell is in a known shop: one where the party has seen the cell of the shopkeeper.</summary>
    internal bool IsKnownShop(Cell cell) =>
        run.Shop is { } shop && run.Floor.Ground.RoomAt(cell) == shop.Room && run.Floor.IsKnown(shop.Keeper.At);

    bool IsBesidePlant(Cell cell) => run.Floor.Beings.Exists(being => being.At.StepsTo(cell) == 1 && IsPlant(being));

    /// <summary>Returns whether a monster is a plant, which never moves.</summary>
    internal static bool IsPlant(Being being) => being is { Side: Side.Monsters, Species.Temper: Temper.Rooted };
}
