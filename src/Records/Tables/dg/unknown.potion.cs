namespace Quorlane.Records.dg.unknown.potion;

public enum Index { NONE, MAX = 51 }

/// <summary>The name of a potion that is not identified yet.</summary>
[Row(0x34510D03)]
public sealed partial class DataInfo;
