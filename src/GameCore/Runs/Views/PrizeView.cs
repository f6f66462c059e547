using System.Reflection;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills in the rewards of a dungeon. For each reason, such as the first clear, the record has the same fields with another prefix.</summary>
static class PrizeView
{
    /// <summary>Shows a reward as won now, won in an earlier run, or not won yet.</summary>
    public static void Show(Prize prize, Run run, KorvoDungeonResultViewParameter view)
    {
        int status = KorvoConst.RewardStatus.None;
        if (prize.IsWon) status = KorvoConst.RewardStatus.NormalGet;
        else if (HadBefore(prize, run)) status = KorvoConst.RewardStatus.Achieved;
        Show(prize.Reason, prize.Reward, status, view);
    }

    /// <summary>Fills in the status of a reward. Describes only a reward that was won now: the client finds all others in its own tables.</summary>
    public static void Show(RewardReason reason, Award reward, int status, KorvoDungeonResultViewParameter view)
    {
        SetField("Status", (byte)status);
        bool wasWonNow = status == KorvoConst.RewardStatus.NormalGet;
        if (!wasWonNow) return;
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
                uint recipeKey = Gift.TypeAndKeyOf(reward).Key;
                var recipe = MasterTables.Shared.Row<xd.SynthItemRecipe.DataInfo>(recipeKey)!;
                SetField("RecipeIndex", recipe.index);
                SetText("RecipeName", MasterTables.Shared.Texts[(KorvoConst.MessageChannel.DatabaseSynthItemRecipeString, recipe.messageId)]);
                break;
            case RewardSort.Title:
                uint titleKey = Gift.TypeAndKeyOf(reward).Key;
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

        // Sets the field whose name consists of a prefix for the reason and the given name, such as "firstClearReward" + "ItemIndex".
        void SetField(string name, object value) => Field(reason, name).SetValue(view, value);
        void SetText(string name, string text) => text.Write((char[])Field(reason, name).GetValue(view)!);
    }

    /// <summary>
    /// Fills in what is only known after the player has received a reward: the ID of a new character, or that an item was lost for lack of room.
    /// </summary>
    public static void ShowReceived(RewardReason reason, KorvoGiftRewardResult reward, KorvoDungeonResultViewParameter view)
    {
        Field(reason, "CreatureXID").SetValue(view, reward.creatureXID);
        Field(reason, "ItemLostFlag").SetValue(view, reward.itemLostFlag);
    }

    static FieldInfo Field(RewardReason reason, string name) => typeof(KorvoDungeonResultViewParameter).GetField(reason switch
    {
        RewardReason.FirstClear => "firstClearReward",
        RewardReason.EveryClear => "everyClearReward",
        RewardReason.ThreeStars => "tripleStarClearReward",
        _ => "bossDropReward",
    } + name)!;

    static bool HadBefore(Prize prize, Run run) => prize.Reason switch
    {
        RewardReason.FirstClear => run.Setup.WasCleared, RewardReason.ThreeStars => run.Setup.StarsBefore == 3, _ => false,
    };
}
