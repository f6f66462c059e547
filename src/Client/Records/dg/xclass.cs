namespace Quorlane.Client.Records;

/// <summary>The master tables of the dungeon.</summary>
public static partial class dg
{
    /// <summary>The callings of characters.</summary>
    public static class xclass
    {
        public enum Index
        {
            NONE, FIGHTER, GUARDIAN, WIZARD, GUNNER, PRIEST, MERCHANT, COOK, ANGLER, QUELLAN, ZOMBIE, THIEF, HUNTER, NINJA, SAMURAI, DRAGONIC,
            DIGGER, SCIENTIST, SWINDLER, ARLEQUIN, SUMMONER, MECHANIC, FORTUNE, DUMMY, MAX,
        }

        [Pending]
        public sealed class DataInfo
        {
            /// <summary>The text that names its icon.</summary>
            public uint ThumbnailId { get; set; }
        }
    }
}
