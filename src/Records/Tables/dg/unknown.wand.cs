namespace Quorlane.Records.dg.unknown.wand;

public enum Index { NONE, MAX = 51 }

/// <summary>How a wand is called until somebody knows it.</summary>
[Row(0x5DCF2B73)]
public sealed partial class DataInfo;
