namespace Quorlane.Rules;

/// <summary>Which beings a skill or an item is meant for, from the view of its user.</summary>
public enum Aim : byte { Foes, Friends, All }

/// <summary>A skill, an item or a trap: anything that has effects.</summary>
public abstract class Power : Row
{
    public Reach Reach { get; init; } = new();
    public Aim Aim { get; init; }
    /// <summary>The chance in percent to hit a foe of equal agility; 0 if it always hits.</summary>
    public int Hit { get; init; }
    public Effect[] Effects { get; init; } = [];
    public string Info { get; init; } = "";

    /// <summary>What the skill or item is for. Taken from the first effect that has a purpose.</summary>
    public Purpose Purpose
    {
        get
        {
            foreach (var effect in Effects)
                if (effect.Purpose != Purpose.Other) return effect.Purpose;
            return Purpose.Other;
        }
    }

    /// <summary>Returns how much a being needs this skill or item, as the sum of <see cref="Effect.NeedOf"/>.</summary>
    public int NeedOf(Being target) => Effects.Where(effect => effect.Purpose == Purpose).Sum(effect => effect.NeedOf(target));
}

/// <summary>When a skill is used.</summary>
public enum Occasion : byte
{
    /// <summary>Used when the being decides to do so.</summary>
    Chosen,
    /// <summary>A passive skill. Its boosts and traits always count, so the being need not use it.</summary>
    Always,
    /// <summary>Used automatically after the being has struck another one with a plain attack.</summary>
    Struck,
    /// <summary>Used automatically after another being of the same side has struck a foe with a plain attack.</summary>
    Joined,
    /// <summary>Used automatically after a foe has wounded the being.</summary>
    Wounded,
    /// <summary>Used automatically when the being gets a bad or weakening status.</summary>
    Afflicted,
    /// <summary>Used automatically after the being has defeated another being. Defeated party members do not count.</summary>
    Defeated,
    /// <summary>Used automatically before a deadly wound, which the skill can prevent. Not used if the being has only 1 point of life left.</summary>
    Dying,
    /// <summary>Used automatically when the being has been defeated.</summary>
    Fallen,
    /// <summary>Used automatically when the being is revived.</summary>
    Risen,
    /// <summary>Used automatically when the party enters the dungeon.</summary>
    SetOut,
    /// <summary>Used automatically when the party enters a floor.</summary>
    Arrived,
    /// <summary>Used automatically when a boss is first wounded. If the skill were used earlier, its effect could end before the fight.</summary>
    Dared,
    /// <summary>Used automatically when a room full of sleeping monsters wakes up.</summary>
    Surprised,
}

public sealed class Skill : Power
{
    /// <summary>The number of skill points that the skill costs.</summary>
    public int Cost { get; init; }
    public Occasion When { get; init; }
    /// <summary>The chance in percent that an automatic skill is used when its event happens, or that a monster considers the skill in its turn.</summary>
    public int Rate { get; init; } = 100;
    public Boost[] Boosts { get; init; } = [];
    public Traits Traits { get; init; }
    /// <summary>The next level of the skill; null if this is the highest.</summary>
    public Skill? NextLevel { get; init; }
}

/// <summary>The kinds of items. <see cref="ItemType"/> compares their numbers: equipment ends at Ring, and fixtures begin at Trap.</summary>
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
    /// <summary>How likely it is that this type is picked for a floor, compared to others. 0 means never.</summary>
    public int Found { get; init; }
    public int Depth { get; init; }
    /// <summary>How many items lie together. For crystals, this is their size. For chests and ore, it is the number of blows that open or break them.</summary>
    public Spread Bunch { get; init; } = new(1, 1);
    /// <summary>The chance in percent that the item breaks at each use. With 0, traps never break, and other items are used up by their first use.</summary>
    public int Breaks { get; init; }
    public int Rarity { get; init; } = 1;
    /// <summary>Whether every party knows this type of item, even if other items of its kind are unidentified.</summary>
    public bool Plain { get; init; }

    /// <summary>What the item does for a character who wears it.</summary>
    public Boost[] Boosts { get; init; } = [];
    public Skill[] Skills { get; init; } = [];
    public Bane[] Against { get; init; } = [];
    static readonly Reach thrown = new(Shape.Shot, 10);
    /// <summary>Which cells the item can hit when it is thrown. Stones have a reach of their own in the table; all other items share the same reach.</summary>
    public Reach ReachWhenThrown => Kind == ItemKind.Stone ? Reach : thrown;
    /// <summary>The terrain where the equipment counts as one level higher.</summary>
    public Terrain? Home { get; init; }

    /// <summary>Returns how strong the boosts of equipment are at a certain level, in percent of the table's values.</summary>
    public static int StrengthAt(int level) => 100 + 10 * Math.Max(0, level - 1);

    public bool IsEquipment => Kind <= ItemKind.Ring;
    public bool IsMeal => Kind is ItemKind.Food or ItemKind.Meat;
    /// <summary>Whether the item is sent home at once, because it has no use in a dungeon. True for equipment, materials and the like.</summary>
    public bool GoesHome => IsEquipment || Kind is ItemKind.Element or ItemKind.Crystal or ItemKind.Poster;
    /// <summary>Whether the item can be picked up.</summary>
    public bool CanBePickedUp => Kind < ItemKind.Trap;
    public bool IsCarried => CanBePickedUp && Kind != ItemKind.Money;
    /// <summary>Whether the item blocks the way until a blow opens or breaks it.</summary>
    public bool IsSolid => Kind is ItemKind.Chest or ItemKind.Ore or ItemKind.Door or ItemKind.Gloom;
    /// <summary>Whether the item leads away from the floor.</summary>
    public bool IsWayOut => Kind is ItemKind.Stairs or ItemKind.Portal or ItemKind.Exit;
}

/// <summary>The look of an unidentified item, such as a colour, a seal or a kind of wood.</summary>
public sealed class Guise : Row
{
    public ItemKind Kind { get; init; }
}
