using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using static Quorlane.Records.Const;
using Person = Quorlane.Records.xd.WantedPerson.DataInfo;

namespace Quorlane.GameCore.Missions;

/// <summary>The exchange of materials for a wanted character, who joins the player. The price rises with each exchange.</summary>
sealed class WantedExchange(Player player, Person? person, int date) : Change(player)
{
    static MasterTables Tables => MasterTables.Shared;

    public static string CodeOf(Person person) => Tables.Of<Person>().CodeOf(person.index)!;

    static Period OfferOf(Person person) => new(person.startDate, person.endDate);

    /// <summary>Updates the offers of the shop by the date. A character who is offered again starts at the lowest price.</summary>
    public static void Renew(PlayerWanted wanted, int date)
    {
        foreach (var person in Tables.Rows<Person>())
        {
            int? offerStart = OfferOf(person).CurrentOrNext(date)?.Start;
            bool isOffered = offerStart <= date;
            if (isOffered) RenewOffer(wanted, CodeOf(person), offerStart);
            else wanted.Offers.Remove(CodeOf(person));
        }
    }

    /// <summary>Saves the current offer of a character in place of an older one. If the current offer is already saved, keeps it.</summary>
    static void RenewOffer(PlayerWanted wanted, string code, int? start)
    {
        if (wanted.Offers.TryGetValue(code, out var oldOffer))
        {
            // Older saved games do not contain the start of an offer. Assume that the saved offer is the current one.
            oldOffer.Since ??= start;
            bool isNewOffer = oldOffer.Since != start;
            if (isNewOffer) wanted.Offers.Remove(code);
        }
        wanted.Offers.TryAdd(code, new() { Since = start });
    }

    WantedState? State => Player.Wanted.Offers.GetValueOrDefault(CodeOf(person!));

    public override Price Price
    {
        get
        {
            string material = Tables.Of<dg.item.DataInfo>().CodeOf(person!.itemIndex)!;
            // After the last entry of the table the price no longer rises.
            int costIndex = Math.Min(State!.Count, Person.CostCount - 1);
            return new() { Materials = [(material, person.GetCost(costIndex))] };
        }
    }

    protected override (ResultCode Material, ResultCode Money, ResultCode Junk) PriceErrors =>
        (ResultCode.WantedPersonError_LessMaterial, default, default);

    protected override ResultCode Hindrance
    {
        get
        {
            if (person == null) return ResultCode.WantedPersonError_Internal;
            if (!OfferOf(person).Includes(date)) return ResultCode.WantedPersonError_OutOfDate;
            if (State == null) return ResultCode.WantedPersonError_NotRiseYet;
            return Player.Characters.Count >= Player.RoomForCharacters ? ResultCode.WantedPersonError_WarehouseOver : ResultCode.NoError;
        }
    }

    protected override void Apply()
    {
        Player.Receive(new(RewardSort.Character, Tables.Of<dg.creature.DataInfo>().CodeOf(person!.creatureIndex)!));
        State!.Count++;
    }
}
