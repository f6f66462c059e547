namespace Quorlane.Records;

public static class Reward
{
    /// <summary>The kinds of rewards. Dungeons also use 8 for guild event points, and 9 for a title.</summary>
    public enum Type
    {
        NONE, ITEM, CREATURE, RECIPE,
        /// <summary>Premium currency.</summary>
        MAGIC,
        ITEM_WAREHOUSE_INCREASE, PARTY_WAREHOUSE_INCREASE, GUILD_POINT,
    }
}
