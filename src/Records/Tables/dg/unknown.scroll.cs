namespace Quorlane.Records.dg.unknown.scroll;

public enum Index { NONE, MAX = 51 }

/// <summary>The name of a scroll that is not identified yet.</summary>
[Row(0x93F0832D)]
public sealed partial class DataInfo;
