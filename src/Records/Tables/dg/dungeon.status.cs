/*
 * Numbers the dungeon statuses; the row type declares no fields here.
 */
namespace Quorlane.Records.dg.dungeon.status;

public enum Index { NONE, AKARI, DOROBOU, SHOP, HOUSE, SPOT, DUMMY, EYEWASH, MAX }

[Row(0x4E4025E4)]
public sealed partial class DataInfo;
