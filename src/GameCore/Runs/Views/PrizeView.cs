using System.Reflection;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills in the rewards of a dungeon. The record has the same fields four times, once for each kind of merit, with different prefixes.</summary>
static class PrizeView
{
    /// <summary>Shows a reward as won now, won in an earlier run, or not won yet.</summary>
    public static void Show(Prize prize, Run run, KorvoDungeonResultViewParameter view)
    {
        int status = KorvoConst.RewardStatus.None;
        if (prize.IsWon) status = KorvoConst.RewardStatus.NormalGet;
        else if (HadBefore(prize, run)) status = KorvoConst.RewardStatus.Achieved;
        Show(prize.Merit, prize.Reward, status, view);
    }

    /// <summary>Fills in the status of a reward, and its details if it was won now. The client takes the details of other rewards from its own tables.</summary>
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

        // The name of the field begins with the merit, such as "firstClearRewardItemIndex".
        void Set(string name, object value) => Field(merit, name).SetValue(view, value);
        void Name(string name, string text) => text.Write((char[])Field(merit, name).GetValue(view)!);
    }

    /// <summary>Fills in the number that the new character has at home, and whether there was room for the item.</summary>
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
