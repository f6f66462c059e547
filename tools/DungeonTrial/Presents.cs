using Quorlane.GameCore.Data;
using Quorlane.Records;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>
/// The presents that the school gives to players who come every day, outside of festivals: one from a card for each day, and others for certain visits and
/// levels.
/// </summary>
static class Presents
{
    const int FirstDay = 5;

    static readonly Notation notation = new(new Dictionary<Type, Func<string, object?>>());
    static Award[] Read(string cell) => (Award[])notation.Read(typeof(Award[]), cell)!;

    static readonly Award[] cards = [.. new Sheet("server/login_cards").Lines.Where(card => card.Cells[3] == "").SelectMany(card => card.Cells.Skip(FirstDay)).SelectMany(Read)];

    static readonly (Award[] Gift, string What, int Least)[] gifts = [.. from gift in new Sheet("server/gifts").Lines
        let opens = gift.Cells.ElementAtOrDefault(3) ?? ""
        let needs = (gift.Cells.ElementAtOrDefault(5) ?? "").Split(' ')
        where opens == "" && needs is [""] or [_, _]
        select (Read(gift.Cells[2]), needs[0], needs is [_, var least] ? int.Parse(least) : 1)];

    /// <param name="visits">On how many days the player has come, including today.</param>
    /// <param name="levelBefore">The player's level at the beginning of the day before; 0 on the first day.</param>
    public static IEnumerable<Award> On(int visits, int levelBefore, int level)
    {
        return gifts.Where(gift => IsDue(gift.What, gift.Least)).SelectMany(gift => gift.Gift).Append(cards[(visits - 1) % cards.Length]).Select(Unpack);

        bool IsDue(string condition, int number)
        {
            if (condition != "level") return number == visits;
            return number > levelBefore && number <= level;
        }
    }

    /// <summary>Returns a present as the player receives it. Characters who can only teach others come with their highest level.</summary>
    public static Award Unpack(Award gift) => gift.Sort == RewardSort.Character && GameTables.Shared.Species[gift.What] is { Class: null } helper
        ? gift with { Level = Strength.MaxLevel(helper.Rarity) } : gift;
}
