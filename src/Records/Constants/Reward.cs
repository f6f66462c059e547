namespace Quorlane.Records;

public static class Reward
{
    /// <summary>Rewards of dungeons also know 8, points of a guild event, and 9, a title.</summary>
    public enum Type
    {
        NONE, ITEM, CREATURE, RECIPE,
        /// <summary>Premium currency.</summary>
        MAGIC,
        ITEM_WAREHOUSE_INCREASE, PARTY_WAREHOUSE_INCREASE, GUILD_POINT,
    }
}
