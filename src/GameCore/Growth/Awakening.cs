using Quorlane.GameCore.Data;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>The awakening of a character, which turns into a stronger one.</summary>
/// <param name="today">The date by the client's clock.</param>
sealed class Awakening(Player player, int id, int today) : Change(player)
{
    static MasterTables Tables => MasterTables.Shared;

    /// <summary>The character as it is now; null if the player has no character with this number.</summary>
    public OwnedCharacter? Before { get; } = player.Characters.Find(id);

    dg.creature.DataInfo? Row => field ??= Before == null ? null
        : Tables.Row<dg.creature.DataInfo>(Before.Code);
    xd.CharAwake.DataInfo? Cost => Row == null ? null : Tables.Row<xd.CharAwake.DataInfo>(Row.AwakeCost);

    /// <summary>The row of the character after its awakening; null if it cannot awaken.</summary>
    public dg.creature.DataInfo? NewRow => Row == null ? null : Tables.Row<dg.creature.DataInfo>(Row.EvolutionIndex);
    public OwnedCharacter? After => NewRow == null ? null : Before! with { Code = Tables.Of<dg.creature.DataInfo>().CodeOf(NewRow.Index)! };

    public int NeedLevel => Row == null ? 0 : Rates.Of(Row.Rarity).AwakeLevel;

    public override Price Price => Cost is not { } cost || NewRow == null ? new()
        : new((int)cost.vellin)
        {
            Materials = [.. from material in cost.materialID.Index()
                            where material.Item != 0
                            select (Tables.Of<dg.item.DataInfo>().CodeOf(material.Item)!, cost.GetMaterialCount(material.Index))],
        };

    protected override (ResultCode, ResultCode, ResultCode) Debts =>
        (ResultCode.PartyAwakeError_LessMaterial, ResultCode.PartyAwakeError_ShortMoney, default);

    protected override ResultCode Hindrance =>
        Before == null ? ResultCode.PartyAwakeError_LostParty
        : NewRow is not { } other ? ResultCode.PartyAwakeError_NoAwakeParty
        : ((dg.creature.Flags)other.Flags).HasFlag(dg.creature.Flags.FLAGS_DUMMY) ? ResultCode.PartyAwakeError_ReservedFuture
        : other.StartDate > today ? ResultCode.PartyAwakeError_NotRiseYet
        : Player.IsAway(Before) ? ResultCode.PartyAwakeError_NotOnGround
        : Tables.Row<dg.dungeon.DataInfo>(Row!.AwakeScenario) is { } chapter && !Player.Progress.HasCleared(chapter)
            ? ResultCode.PartyAwakeError_NotRiseForScenario
        : Player.With(Before)!.Level < NeedLevel ? ResultCode.PartyAwakeError_LessLevel : ResultCode.NoError;

    protected override void Apply()
    {
        Player.Characters.Replace(After!);
        Player.Books.Characters.TryAdd(After!.Code, true);
    }
}
