namespace Quorlane.Records.dg.unknown.wand;

public enum Index { NONE, MAX = 51 }

/// <summary>The name of a wand that is not identified yet.</summary>
[Row(0x5DCF2B73)]
public sealed partial class DataInfo;
