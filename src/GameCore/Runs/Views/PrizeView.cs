using Quorlane.GameCore.Rules;
using static Quorlane.GameCore.Runs.Known;

namespace Quorlane.GameCore.Runs;

/// <summary>The dungeon's rewards. The record has the same fields four times, once for each merit.</summary>
static class PrizeView
{
    public static void Show(Prize prize, Run run, KorvoDungeonResultViewParameter view)
    {
        string slot = prize.Merit switch
        {
            Merit.FirstClear => "firstClearReward", Merit.EveryClear => "everyClearReward", Merit.ThreeStars => "tripleStarClearReward", _ => "bossDropReward",
        };
        int status = prize.IsWon ? KorvoConst.RewardStatus.NormalGet : HadBefore(prize, run) ? KorvoConst.RewardStatus.Achieved : KorvoConst.RewardStatus.None;
        Set("Status", (byte)status);
        if (status == KorvoConst.RewardStatus.None) return;
        var reward = prize.Reward;
        switch (reward.Sort)
        {
            case RewardSort.Item when run.Tables.Items[reward.What] is { Kind: ItemKind.Money }:
                Set("Vellin", reward.Count);
                break;
            case RewardSort.Item:
                var type = run.Tables.Items[reward.What];
                Set("ItemIndex", type.Key());
                Set("ItemCount", Short(reward.Count));
                Name("ItemName", type.Name);
                break;
            case RewardSort.Character:
                Set("CreatureCount", Short(reward.Count));
                Name("CreatureName", run.Tables.Species[reward.What].Name);
                break;
            case RewardSort.Jewels:
                Set("MagicRequestID", 1u);
                Set("MagicCount", Short(reward.Count));
                break;
        }

        System.Reflection.FieldInfo Field(string name) => typeof(KorvoDungeonResultViewParameter).GetField(slot + name)!;
        void Set(string name, object value) => Field(name).SetValue(view, value);
        void Name(string name, string text) => text.Write((char[])Field(name).GetValue(view)!);
    }

    static bool HadBefore(Prize prize, Run run) => prize.Merit switch
    {
        Merit.FirstClear => run.Setup.WasCleared, Merit.ThreeStars => run.Setup.StarsBefore == 3, _ => false,
    };
}
