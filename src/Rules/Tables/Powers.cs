namespace Quorlane.Rules;

/// <summary>Whom something is meant for, seen from who does it.</summary>
public enum Aim : byte { Foes, Friends, All }

/// <summary>Something with effects that can be brought about: a skill, an item or a trap.</summary>
public abstract class Power : Row
{
    public Reach Reach { get; init; } = new();
    public Aim Aim { get; init; }
    /// <summary>How many of a hundred foes it hits, before they dodge; 0 for what never misses.</summary>
    public int Hit { get; init; }
    public Effect[] Effects { get; init; } = [];
    public string Info { get; init; } = "";

    /// <summary>What it is for, by the first effect that says so.</summary>
    public Purpose Purpose
    {
        get
        {
            foreach (var effect in Effects)
                if (effect.Purpose != Purpose.Other) return effect.Purpose;
            return Purpose.Other;
        }
    }

    /// <summary>How much somebody needs what it is for.</summary>
    public int LackOf(Being target) => Effects.Where(effect => effect.Purpose == Purpose).Sum(effect => effect.Lack(target));
}

/// <summary>When a skill comes to use.</summary>
public enum Occasion : byte
{
    /// <summary>When its bearer decides so.</summary>
    Chosen,
    /// <summary>Always, by its boosts and traits.</summary>
    Always,
    /// <summary>After a blow by its bearer.</summary>
    Struck,
    /// <summary>After the blow of a friend, on whom it hit.</summary>
    Joined,
    /// <summary>After a wound, on who dealt it and is near enough.</summary>
    Wounded,
    /// <summary>When something bad takes hold of its bearer.</summary>
    Afflicted,
    /// <summary>After defeating somebody.</summary>
    Defeated,
    /// <summary>Before a wound that would be the last.</summary>
    Dying,
    /// <summary>When its bearer falls.</summary>
    Fallen,
    /// <summary>When it stands up again.</summary>
    Risen,
    /// <summary>On entering the dungeon.</summary>
    SetOut,
    /// <summary>On arriving at a floor.</summary>
    Arrived,
    /// <summary>With the first wound of a boss. The way to it is longer than any strength lasts.</summary>
    Dared,
    /// <summary>When a room full of monsters wakes.</summary>
    Surprised,
}

public sealed class Skill : Power
{
    /// <summary>Skill points that it takes.</summary>
    public int Cost { get; init; }
    public Occasion When { get; init; }
    /// <summary>How often it comes to use on its occasion; for monsters, how often they think of it.</summary>
    public int Rate { get; init; } = 100;
    public Boost[] Boosts { get; init; } = [];
    public Traits Traits { get; init; }
    /// <summary>The same skill, but better.</summary>
    public Skill? NextLevel { get; init; }
}

/// <summary>By its order <see cref="ItemType"/> tells equipment, up to the ring, from other finds, and these from what belongs to the floor, from the trap on.</summary>
public enum ItemKind : byte
{
    Sword, Shield, Staff, Gun, Bell, Bag, Ladle, Rod, Lantern, Claw, Bow, Fang,
    Dagger, Shuriken, Katana, Pickaxe, Flask, Cards, Mask, Grimoire, Wrench, Orb, Armor, Ring,
    Potion, Scroll, Wand, Stone, Food, Meat, Element, Crystal, Poster, Money, Other,
    Trap, Chest, Ore, Door, Gloom, Stairs, Portal, Exit,
}

public sealed class ItemType : Power
{
    public ItemKind Kind { get; init; }
    public int Price { get; init; }
    /// <summary>How often it lies on floors, against others, and from what depth of danger on.</summary>
    public int Found { get; init; }
    public int Depth { get; init; }
    /// <summary>How many come at once, or how far a crystal has grown.</summary>
    public Spread Bunch { get; init; } = new(1, 1);
    /// <summary>How many of a hundred uses break it; others use it up.</summary>
    public int Breaks { get; init; }
    public int Rarity { get; init; } = 1;
    /// <summary>Everybody knows what it is, also where others of its kind have to be found out.</summary>
    public bool Plain { get; init; }

    /// <summary>What it does for who wears it.</summary>
    public Boost[] Boosts { get; init; } = [];
    public Skill[] Skills { get; init; } = [];
    public Bane[] Against { get; init; } = [];
    static readonly Reach thrown = new(Shape.Shot, 10);
    /// <summary>How it flies when somebody throws it. Only stones are made for that.</summary>
    public Reach Flight => Kind == ItemKind.Stone ? Reach : thrown;
    /// <summary>The terrain where it is worth more.</summary>
    public Terrain? Home { get; init; }

    /// <summary>What equipment of a level does, in percent of what the table tells.</summary>
    public static int StrengthAt(int level) => 100 + 10 * Math.Max(0, level - 1);

    public bool IsEquipment => Kind <= ItemKind.Ring;
    public bool IsMeal => Kind is ItemKind.Food or ItemKind.Meat;
    /// <summary>Equipment, materials and the like are no use in a dungeon: a capsule takes them home at once.</summary>
    public bool GoesHome => IsEquipment || Kind is ItemKind.Element or ItemKind.Crystal or ItemKind.Poster;
    /// <summary>Can be picked up.</summary>
    public bool IsLoose => Kind < ItemKind.Trap;
    public bool IsCarried => IsLoose && Kind != ItemKind.Money;
    /// <summary>Stands in the way until a blow opens or breaks it.</summary>
    public bool IsSolid => Kind is ItemKind.Chest or ItemKind.Ore or ItemKind.Door or ItemKind.Gloom;
    /// <summary>Leads away from the floor.</summary>
    public bool IsWayOut => Kind is ItemKind.Stairs or ItemKind.Portal or ItemKind.Exit;
}

/// <summary>How an unidentified thing may look: a colour, a seal, a wood.</summary>
public sealed class Guise : Row
{
    public ItemKind Kind { get; init; }
}
