using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>Chooses the lamp spirit's comment by the number of possible finds. The four values are the limits between the comments.</summary>
public sealed class GroundDispatchDivuTextCondition : Component
{
    public int condValue1 { get; set; } = 1;
    public int condValue2 { get; set; } = 3;
    public int condValue3 { get; set; } = 5;
    public int condValue4 { get; set; } = 7;

    public MESSAGE_MD_COMMON GetDivuTextId(int rewardValue)
    {
        if (rewardValue < condValue1) return QUEST_CONFIRMATION__TEXT_DIVU_1;
        if (rewardValue < condValue2) return QUEST_CONFIRMATION__TEXT_DIVU_2;
        if (rewardValue < condValue3) return QUEST_CONFIRMATION__TEXT_DIVU_3;
        if (rewardValue < condValue4) return QUEST_CONFIRMATION__TEXT_DIVU_4;
        return QUEST_CONFIRMATION__TEXT_DIVU_5;
    }
}
