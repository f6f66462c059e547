namespace Quorlane.Records;

public static class Reward
{
    /// <summary>The kinds of rewards. For dungeons there are also 8, the points of a guild event, and 9, a title.</summary>
    public enum Type
    {
        NONE, ITEM, CREATURE, RECIPE,
        /// <summary>Premium currency.</summary>
        MAGIC,
        ITEM_WAREHOUSE_INCREASE, PARTY_WAREHOUSE_INCREASE, GUILD_POINT,
    }
}
