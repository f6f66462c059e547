using System.Reflection;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;

namespace Quorlane.GameCore.Runs;

/// <summary>The dungeon's rewards. The record has the same fields four times, once for each merit.</summary>
static class PrizeView
{
    public static void Show(Prize prize, Run run, KorvoDungeonResultViewParameter view) => Show(prize.Merit, prize.Reward,
        prize.IsWon ? KorvoConst.RewardStatus.NormalGet : HadBefore(prize, run) ? KorvoConst.RewardStatus.Achieved
            : KorvoConst.RewardStatus.None, view);

    /// <summary>What was not won now is not told, as the dungeon's own row has it.</summary>
    public static void Show(Merit merit, Award reward, int status, KorvoDungeonResultViewParameter view)
    {
        Set("Status", (byte)status);
        if (status != KorvoConst.RewardStatus.NormalGet) return;
        switch (reward.Sort)
        {
            case RewardSort.Item when GameTables.Shared.Items[reward.What] is { Kind: ItemKind.Money }:
                Set("Vellin", reward.Count);
                break;
            case RewardSort.Item:
                var type = GameTables.Shared.Items[reward.What];
                Set("ItemIndex", type.Key());
                Set("ItemCount", Short(reward.Count));
                Name("ItemName", type.Name);
                break;
            case RewardSort.Character:
                Set("CreatureCount", Short(reward.Count));
                Name("CreatureName", GameTables.Shared.Species[reward.What].Name);
                break;
            case RewardSort.Recipe:
                var recipe = MasterTables.Shared.Row<xd.SynthItemRecipe.DataInfo>(Gift.NumbersOf(reward).Data)!;
                Set("RecipeIndex", recipe.index);
                Name("RecipeName", MasterTables.Shared.Texts[(KorvoConst.MessageChannel.DatabaseSynthItemRecipeString, recipe.messageId)]);
                break;
            case RewardSort.Title:
                var title = MasterTables.Shared.Row<xd.XTitle.DataInfo>(Gift.NumbersOf(reward).Data)!;
                Set("XTitleIndex", title.index);
                Name("XTitleName", MasterTables.Shared.Texts[(KorvoConst.MessageChannel.DatabaseXTitleName, title.messageId)]);
                break;
            case RewardSort.Jewels:
                Set("MagicRequestID", 1u);
                Set("MagicCount", Short(reward.Count));
                break;
            case RewardSort.GuildPoints:
                Set("GuildPoint", (uint)reward.Count);
                break;
        }

        void Set(string name, object value) => Field(merit, name).SetValue(view, value);
        void Name(string name, string text) => text.Write((char[])Field(merit, name).GetValue(view)!);
    }

    /// <summary>Tells what has become of a reward when it came to the player.</summary>
    public static void Complete(Merit merit, KorvoGiftRewardResult gift, KorvoDungeonResultViewParameter view)
    {
        Field(merit, "CreatureXID").SetValue(view, gift.creatureXID);
        Field(merit, "ItemLostFlag").SetValue(view, gift.itemLostFlag);
    }

    static FieldInfo Field(Merit merit, string name) => typeof(KorvoDungeonResultViewParameter).GetField(merit switch
    {
        Merit.FirstClear => "firstClearReward",
        Merit.EveryClear => "everyClearReward",
        Merit.ThreeStars => "tripleStarClearReward",
        _ => "bossDropReward",
    } + name)!;

    static bool HadBefore(Prize prize, Run run) => prize.Merit switch
    {
        Merit.FirstClear => run.Setup.WasCleared, Merit.ThreeStars => run.Setup.StarsBefore == 3, _ => false,
    };
}
