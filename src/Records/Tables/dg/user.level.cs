namespace Quorlane.Records.dg.user.level;

/// <summary>The level itself.</summary>
public enum Index { NONE, MAX = 202 }

/// <summary>A level of the player.</summary>
[Row(0x3EC29B81)]
public sealed partial class DataInfo
{
    /// <summary>All that it takes to reach the level.</summary>
    public uint Experience;
    public uint Stamina;
    public ushort FriendCount, ItemBagUsefulSize;
}
