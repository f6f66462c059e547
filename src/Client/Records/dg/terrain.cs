namespace Quorlane.Client.Records;

public static partial class dg
{
    /// <summary>The kinds of ground.</summary>
    public static class terrain
    {
        public enum Index { NONE, INDOOR, CITY, FOREST, WILD, HIGH, UNDERGROUND, ANOTHER, MAX }

        [Pending]
        public sealed class DataInfo
        {
            /// <summary>Names its icon, one character each, up to the first 0.</summary>
            public sbyte[] Thumbnail { get; set; } = new sbyte[12];
        }
    }
}
