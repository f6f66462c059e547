namespace Quorlane.Records;

/// <summary>Values for the conditions of <see cref="xd.DungeonJCost"/>, which a party must meet to enter a dungeon.</summary>
public static class DungeonJCostConst
{
    public static class Mode
    {
        public const int None = 0;
        /// <summary>The player can pay jewels ("Vestrel") to enter more often than the daily limit allows. The price is not always 30.</summary>
        public const int PayVestrel30 = 143;
    }

    /// <summary>The difficulty at which an area must be cleared.</summary>
    public enum AreaDifficulty { None = 0, Normal = 12, Hard = 15, VeryHard = 91 }

    public enum ClassMode { None = 0, BasicClass = 74, SpecialClass = 11, Fighter = 41, Gunner = 29, Zombie = 33 }

    public enum MemberCount { None = 0, LessEqual_1 = 34, GreaterEqualThree_3 = 56 }

    /// <summary>Whether the home terrain of all members must be the terrain of the dungeon.</summary>
    public enum TZFlag { False, True }

    /// <summary>Whether helpers are not allowed.</summary>
    public enum SukettoNGFlag { False, True }

    public enum EquipMode
    {
        None = 0, Empty = 84,
        Weapon_GreaterEqual_Rarity3 = 51, Weapon_GreaterEqual_Rarity4 = 50, Weapon_GreaterEqual_Rarity5 = 47,
        All_GreaterEqual_Rarity3 = 29, All_GreaterEqual_Rarity4 = 91, All_GreaterEqual_Rarity5 = 55,
    }

    public enum EquipAwakeFlag { False, True }

    public enum EquipLevel
    {
        None = 0, WeaponArmor_GreaterEqual_5 = 59, Weapon_GreaterEqual_5 = 37, Weapon_GreaterEqual_6 = 85, Weapon_GreaterEqual_20 = 66,
    }
}
