using Quorlane.Rules;
using Option = Quorlane.Records.Const.GameOptionIndex;

namespace Quorlane.GameCore.Runs;

/// <summary>Reads the orders for companions and automatic play from the player's options, as a <see cref="Permission"/> each.</summary>
static class OrderOptions
{
    static readonly (Order Order, Option Option)[] all =
    [
        (Order.Fight, Option.AutoWalkMonsterFlag), (Order.TakeItems, Option.AutoWalkItemFlag), (Order.GoToStairs, Option.AutoWalkStairFlag),
        (Order.HealByItems, Option.PartyAI_UseHealHPItem), (Order.SpByItems, Option.PartyAI_UseHealSPItem),
            (Order.CureByItems, Option.PartyAI_UseStatusItem),
        (Order.ReviveByItems, Option.PartyAI_UseReviveItem), (Order.Eat, Option.PartyAI_UseFoodItem), (Order.UseOtherItems, Option.PartyAI_UseEtcItem),
        (Order.AttackSkills, Option.PartyAI_UseAttackSkill), (Order.HealSkills, Option.PartyAI_UseHealSkill),
            (Order.SupportSkills, Option.PartyAI_UseEtcSkill),
        (Order.HelperAttackSkills, Option.SukettoAI_UseAttackSkill), (Order.HelperHealSkills, Option.SukettoAI_UseHealSkill),
        (Order.HelperSupportSkills, Option.SukettoAI_UseEtcSkill),
    ];

    public static IEnumerable<(Order Order, Permission Permission)> Of(PlayerOptions options)
    {
        var words = options.Read().ToArray();
        // The player has declined the stairs of this floor, so do not lead him back there.
        if (words[(int)Option.AutoWalkStairResetFlag] != 0) words[(int)Option.AutoWalkStairFlag] = 0;
        return all.Select(pair => (pair.Order, (Permission)Math.Min(words[(int)pair.Option], (uint)Permission.ForBosses)));
    }

    public static Favour FavourOf(PlayerOptions options) => (Favour)Math.Min(options.Read()[(int)Option.AutoWalkNeedMaterialGroup], (uint)Favour.Value);
}
