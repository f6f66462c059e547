namespace Quorlane.Records.dg.unknown.potion;

public enum Index { NONE, MAX = 51 }

/// <summary>How a potion is called until somebody knows it.</summary>
[Row(0x34510D03)]
public sealed partial class DataInfo;
