using System.Reflection;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills in the rewards of a dungeon. Each kind of reward has the same fields, with a prefix of its own.</summary>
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

    /// <summary>Fills in the status of a reward and, if it was won now, what it is. The client's tables contain the others.</summary>
    public static void Show(Merit merit, Award reward, int status, KorvoDungeonResultViewParameter view)
    {
        SetField("Status", (byte)status);
        if (status != KorvoConst.RewardStatus.NormalGet) return;
        switch (reward.Sort)
        {
            case RewardSort.Item when GameTables.Shared.Items[reward.What] is { Kind: ItemKind.Money }:
                SetField("Vellin", reward.Count);
                break;
            case RewardSort.Item:
                var type = GameTables.Shared.Items[reward.What];
                SetField("ItemIndex", type.Key());
                SetField("ItemCount", Short(reward.Count));
                SetText("ItemName", type.Name);
                break;
            case RewardSort.Character:
                SetField("CreatureCount", Short(reward.Count));
                SetText("CreatureName", GameTables.Shared.Species[reward.What].Name);
                break;
            case RewardSort.Recipe:
                uint recipeKey = Gift.TypeAndKeyOf(reward).Data;
                var recipe = MasterTables.Shared.Row<xd.SynthItemRecipe.DataInfo>(recipeKey)!;
                SetField("RecipeIndex", recipe.index);
                SetText("RecipeName", MasterTables.Shared.Texts[(KorvoConst.MessageChannel.DatabaseSynthItemRecipeString, recipe.messageId)]);
                break;
            case RewardSort.Title:
                uint titleKey = Gift.TypeAndKeyOf(reward).Data;
                var title = MasterTables.Shared.Row<xd.XTitle.DataInfo>(titleKey)!;
                SetField("XTitleIndex", title.index);
                SetText("XTitleName", MasterTables.Shared.Texts[(KorvoConst.MessageChannel.DatabaseXTitleName, title.messageId)]);
                break;
            case RewardSort.Jewels:
                // Any number except 0 tells the client that the reward is jewels.
                SetField("MagicRequestID", 1u);
                SetField("MagicCount", Short(reward.Count));
                break;
            case RewardSort.GuildPoints:
                SetField("GuildPoint", (uint)reward.Count);
                break;
        }

        // The full name of a field begins with the merit, such as "firstClearReward" for "ItemIndex".
        void SetField(string name, object value) => Field(merit, name).SetValue(view, value);
        void SetText(string name, string text) => text.Write((char[])Field(merit, name).GetValue(view)!);
    }

    /// <summary>Fills in what became of a reward at home: a character's ID, or whether there was room for an item.</summary>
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
