namespace Quorlane.Records.dg.unknown.scroll;

public enum Index { NONE, MAX = 51 }

/// <summary>How a scroll is called until somebody knows it.</summary>
[Row(0x93F0832D)]
public sealed partial class DataInfo;
