/*
 * Replaces a character's code with that of its evolved form and keeps the rest of its record.
 * Before is read once at construction, and Row, Cost, AwakenedForm and After all follow from it.
 * Check tests Hindrance first and the price second, so Price gives an empty price when nothing can
 * awaken. Execute takes the payment before it calls Apply.
 */
using Quorlane.GameCore.Data;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>The awakening of a character, which turns it into a stronger form.</summary>
/// <param name="today">The date by the client's clock.</param>
sealed class Awakening(Player player, int id, int today) : Change(player)
{
    static MasterTables Tables => MasterTables.Shared;

    /// <summary>The character before its awakening; null if the player has no character with this id.</summary>
    public OwnedCharacter? Before { get; } = player.Characters.Find(id);

    /// <summary>
    /// Keeps the row after the first successful lookup; a null result is looked up again at each
    /// access.
    /// </summary>
    dg.creature.DataInfo? Row => field ??= Before == null ? null : Tables.Row<dg.creature.DataInfo>(Before.Code);
    xd.CharAwake.DataInfo? Cost => Row == null ? null : Tables.Row<xd.CharAwake.DataInfo>(Row.AwakeCost);

    /// <summary>The row of the character after its awakening; null if it cannot awaken.</summary>
    public dg.creature.DataInfo? AwakenedForm => Row == null ? null : Tables.Row<dg.creature.DataInfo>(Row.EvolutionIndex);
    public OwnedCharacter? After => AwakenedForm == null ? null : Before! with { Code = Tables.Of<dg.creature.DataInfo>().CodeOf(AwakenedForm.Index)! };

    public int NeedLevel => Row == null ? 0 : Rates.Of(Row.Rarity).AwakeLevel;

    public override Price Price
    {
        get
        {
            if (Cost is not { } cost || AwakenedForm == null) return new();
            // The count is found by the material's slot, so the slots are numbered before empty
            // ones (0) are left out.
            return new((int)cost.vellin)
            {
                Materials = [.. from material in cost.materialID.Index()
                                where material.Item != 0
                                select (Tables.Of<dg.item.DataInfo>().CodeOf(material.Item)!, cost.GetMaterialCount(material.Index))],
            };
        }
    }

    protected override (ResultCode, ResultCode, ResultCode) PriceErrors =>
        (ResultCode.PartyAwakeError_LessMaterial, ResultCode.PartyAwakeError_ShortMoney, default);

    protected override ResultCode Hindrance
    {
        get
        {
            // The order matters: the lines below use Before and Row without a null check, and the
            // first hindrance found is the one reported.
            if (Before == null) return ResultCode.PartyAwakeError_LostParty;
            if (AwakenedForm is not { } newRow) return ResultCode.PartyAwakeError_NoAwakeParty;
            if (((dg.creature.Flags)newRow.Flags).HasFlag(dg.creature.Flags.FLAGS_DUMMY)) return ResultCode.PartyAwakeError_ReservedFuture;
            // A form whose start date equals today can already be reached.
            if (newRow.StartDate > today) return ResultCode.PartyAwakeError_NotRiseYet;
            if (Player.IsAway(Before)) return ResultCode.PartyAwakeError_NotOnGround;
            // Without a row for this chapter, no chapter has to be cleared.
            var chapter = Tables.Row<dg.dungeon.DataInfo>(Row!.AwakeScenario);
            if (chapter != null && !Player.Progress.HasCleared(chapter)) return ResultCode.PartyAwakeError_NotRiseForScenario;
            return Player.AdventurerOf(Before)!.Level < NeedLevel ? ResultCode.PartyAwakeError_LessLevel : ResultCode.NoError;
        }
    }

    protected override void Apply()
    {
        Player.Characters.Replace(After!);
        // TryAdd leaves an entry that the book already has as it is.
        Player.Books.Characters.TryAdd(After!.Code, true);
    }
}
