using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Journeys;

/// <summary>Chooses the members of a party and their equipment for the player.</summary>
/// <param name="dungeon">The dungeon for which the party gets ready; null if the player has not chosen one.</param>
sealed class Advice(Player player, PlayerParty party, Dungeon? dungeon)
{
    /// <summary>What a character is worth in percent if the party already has a member with the same role.</summary>
    const int SameRole = 80;
    const int AtHome = 110;

    int Hindrance => party.IsAway ? (int)ResultCode.EquipItemRecommendedError_InDungeonUnit : 0;

    /// <summary>
    /// Puts up to three strong characters with different roles into the party. Characters that the dungeon does not admit, and members of other parties, are
    /// only chosen if there are no others. If no character is free, the party stays as it is.
    /// </summary>
    /// <returns>0, or an error code if the party cannot be changed.</returns>
    public int Gather()
    {
        if (Hindrance != 0) return Hindrance;
        var ready = player.Characters.Where(character => character.HospitalUntil == 0 && !player.IsAway(character))
            .Select(player.With).OfType<Adventurer>().Where(adventurer => adventurer.Species.Class != null).ToList();
        var things = Things;
        var chosen = new List<Adventurer>();
        while (ready.Count > 0 && chosen.Count < PlayerParty.MaxMembers)
        {
            var best = ready.Select(one => (Who: one, Ready: Prepare(one, things))).OrderBy(one => FailuresOf(one.Ready)).ThenBy(one => IsElsewhere(one.Who.Character))
                .ThenByDescending(one => Power(one.Who) * (chosen.Exists(other => RoleOf(other) == RoleOf(one.Who)) ? SameRole : 100)).First();
            if (chosen.Count > 0 && FailuresOf([.. chosen, best.Ready]) > FailuresOf([.. chosen])) break;
            chosen.Add(best.Ready);
            things.RemoveAll(best.Ready.Gear.Contains);
            ready.RemoveAll(one => one.FirstSelf == best.Who.FirstSelf);
        }
        if (chosen.Count == 0) return (int)ResultCode.EnterDungeonError_MemberAbsence;
        Array.Clear(party.Members);
        chosen.OrderBy(RoleOf).Select(one => one.Character.Id).ToArray().CopyTo(party.Members, 0);
        return 0;

        static Role RoleOf(Adventurer adventurer) => adventurer.Species.Class!.Role;
    }

    /// <summary>
    /// Returns the character as it would enter the dungeon. It gets equipment only if the dungeon has terms for equipment and does not admit the character
    /// without any.
    /// </summary>
    Adventurer Prepare(Adventurer adventurer, IEnumerable<OwnedItem> things)
    {
        var bare = Bare(adventurer);
        return dungeon == null || !new EntryTerms(dungeon, [bare], hasHelper: false).AsksForGear || FailuresOf(bare) == 0 ? bare : Dress(bare, [.. things, .. adventurer.Gear.OfType<OwnedItem>()]);
    }

    /// <summary>
    /// Gives the members the best equipment from the warehouse and from what they wear already. Members that are away with another party keep their
    /// equipment.
    /// </summary>
    /// <returns>0, or an error code if the equipment cannot be changed.</returns>
    public int Equip()
    {
        if (Hindrance != 0) return Hindrance;
        int room = player.FreeRoomForItems;
        OwnedCharacter[] members = [.. party.Members.Select(player.Characters.Find).OfType<OwnedCharacter>().Where(member => !player.IsAway(member))];
        int[][] worn = Array.ConvertAll(members, member => (int[])[.. member.Gear]);
        foreach (var member in members) Array.Clear(member.Gear);
        var things = Things;
        foreach (var member in members)
        {
            var gear = Dress(player.With(member)!, things).Gear;
            for (int place = 0; place < gear.Length; place++) member.Gear[place] = gear[place]?.Id ?? 0;
            things.RemoveAll(gear.Contains);
        }
        // If the equipment that the members no longer wear has no room in the warehouse, give them back what they wore before.
        if (player.FreeRoomForItems >= Math.Min(room, 0)) return 0;
        foreach (var (member, gear) in members.Zip(worn)) gear.CopyTo(member.Gear, 0);
        return (int)ResultCode.EquipItemRecommendedError_ItemWarehouseFull;
    }

    /// <summary>All equipment in the warehouse that a character could wear.</summary>
    List<OwnedItem> Things => [.. player.Stored.Where(item => Player.PlaceOf(item) != null)];

    static Adventurer Bare(Adventurer adventurer) => adventurer with { Gear = new OwnedItem?[adventurer.Gear.Length] };

    /// <summary>Returns a character with the best of the given items. The character must not wear anything yet.</summary>
    Adventurer Dress(Adventurer adventurer, IReadOnlyCollection<OwnedItem> things)
    {
        for (int place = 0; place < adventurer.Gear.Length; place++)
        {
            // When checking the terms of the dungeon, assume that this item also fills all places that are still empty. Otherwise a dungeon that wants good
            // items in every place would refuse each single one.
            var best = things.Where(item => Player.PlaceOf(item) == place && adventurer.CanWear(item)).Append(null)
                .OrderBy(item => FailuresOf(adventurer with { Gear = [.. adventurer.Gear.Select((worn, at) => at < place ? worn : item)] }))
                .ThenByDescending(item => Power(item == null ? adventurer : adventurer.Trying(item))).First();
            if (best != null) adventurer = adventurer.Trying(best);
        }
        return adventurer;
    }

    bool IsElsewhere(OwnedCharacter character) => player.Parties.All.Any(other => other != party && other.Members.Contains(character.Id));

    int FailuresOf(params Adventurer[] members) => dungeon == null ? 0 : new EntryTerms(dungeon, members, hasHelper: false).Failures;

    /// <summary>
    /// Returns how strong a character is. Only the better of its two attack values counts, but both defence values do, because foes attack in both ways.
    /// </summary>
    int Power(Adventurer adventurer)
    {
        var (own, added) = adventurer.Values;
        int power = 4 * Math.Max(Of(Stat.Attack), Of(Stat.Magic)) + 2 * (Of(Stat.Defense) + Of(Stat.Spirit))
            + Of(Stat.Agility) + Of(Stat.Luck) + Of(Stat.Hp);
        return dungeon != null && adventurer.Species.Home == dungeon.Terrain ? power * AtHome / 100 : power;

        int Of(Stat stat) => own[(int)stat] + added[(int)stat];
    }
}
