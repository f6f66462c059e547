using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>Chooses what the lamp spirit says about an errand, by how much the party can find.</summary>
public sealed class GroundDispatchDivuTextCondition : Component
{
    /// <summary>The second text is for parties that can find at least this many things. The other values are the limits for the later texts.</summary>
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
