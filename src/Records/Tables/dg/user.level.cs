namespace Quorlane.Records.dg.user.level;

/// <summary>The keys of this table are the levels themselves.</summary>
public enum Index { NONE, MAX = 202 }

/// <summary>A level of the player.</summary>
[Row(0x3EC29B81)]
public sealed partial class DataInfo
{
    /// <summary>The total experience that the player needs for the level.</summary>
    public uint Experience;
    public uint Stamina;
    public ushort FriendCount, ItemBagUsefulSize;
}
