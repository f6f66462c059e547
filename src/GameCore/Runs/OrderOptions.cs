using Quorlane.Rules;
using Word = Quorlane.Records.Const.GameOptionIndex;

namespace Quorlane.GameCore.Runs;

/// <summary>
/// Reads the orders for companions and automatic play from the player's options. In the options, each order has the number of a <see cref="Permission"/>.
/// </summary>
static class OrderOptions
{
    static readonly (Order Order, Word Word)[] all =
    [
        (Order.Fight, Word.AutoWalkMonsterFlag), (Order.TakeItems, Word.AutoWalkItemFlag), (Order.GoToStairs, Word.AutoWalkStairFlag),
        (Order.HealByItems, Word.PartyAI_UseHealHPItem), (Order.SpByItems, Word.PartyAI_UseHealSPItem),
            (Order.CureByItems, Word.PartyAI_UseStatusItem),
        (Order.ReviveByItems, Word.PartyAI_UseReviveItem), (Order.Eat, Word.PartyAI_UseFoodItem), (Order.UseOtherItems, Word.PartyAI_UseEtcItem),
        (Order.AttackSkills, Word.PartyAI_UseAttackSkill), (Order.HealSkills, Word.PartyAI_UseHealSkill),
            (Order.SupportSkills, Word.PartyAI_UseEtcSkill),
        (Order.HelperAttackSkills, Word.SukettoAI_UseAttackSkill), (Order.HelperHealSkills, Word.SukettoAI_UseHealSkill),
        (Order.HelperSupportSkills, Word.SukettoAI_UseEtcSkill),
    ];

    public static IEnumerable<(Order Order, Permission Permission)> Of(PlayerOptions options)
    {
        var words = options.Read().ToArray();
        // The player has declined the stairs of this floor, so do not lead him back there.
        if (words[(int)Word.AutoWalkStairResetFlag] != 0) words[(int)Word.AutoWalkStairFlag] = 0;
        return all.Select(pair => (pair.Order, (Permission)Math.Min(words[(int)pair.Word], (uint)Permission.ForBosses)));
    }

    public static Favour FavourOf(PlayerOptions options) => (Favour)Math.Min(options.Read()[(int)Word.AutoWalkNeedMaterialGroup], (uint)Favour.Value);
}
