/*
 * Stores a boss and its companions as one ratio and four blocks of ten fields, numbered 0 to 3,
 * with the same layout. The blocks are separate fields and not an array, so a change to one block
 * must be repeated in the other three.
 */
namespace Quorlane.Records.xd.Boss;

public enum Index { NONE, MAX = 284 }

/// <summary>A boss with up to three companions.</summary>
[PackedRow(0x3350DDB4)]
public sealed partial class DataInfo
{
    public uint trapRatio;

    public uint index0, enable0AndOd01, od0v1andOd0v2, od0v3andOd0v4, od0v5andOd0Turn;
    public uint hp0andLevel0, exp0, pAttack0andpDefense0, sAttack0andsDefense0, speed0andLuck0;

    public uint index1, enable1AndOd11, od1v1andOd1v2, od1v3andOd1v4, od1v5andOd1Turn;
    public uint hp1andLevel1, exp1, pAttack1andpDefense1, sAttack1andsDefense1, speed1andLuck1;

    public uint index2, enable2AndOd21, od2v1andOd2v2, od2v3andOd2v4, od2v5andOd2Turn;
    public uint hp2andLevel2, exp2, pAttack2andpDefense2, sAttack2andsDefense2, speed2andLuck2;

    public uint index3, enable3AndOd31, od3v1andOd3v2, od3v3andOd3v4, od3v5andOd3Turn;
    public uint hp3andLevel3, exp3, pAttack3andpDefense3, sAttack3andsDefense3, speed3andLuck3;
}
