using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Journeys;

/// <summary>Chooses for the player who should go to a dungeon, and with what.</summary>
/// <param name="dungeon">None for any.</param>
sealed class Advice(Player player, PlayerParty party, Dungeon? dungeon)
{
    /// <summary>In percent: what a second character of the same role is still worth.</summary>
    const int SameRole = 80;
    const int AtHome = 110;

    int Hindrance => party.IsAway ? (int)ResultCode.EquipItemRecommendedError_InDungeonUnit : 0;

    /// <summary>The strongest three who complete each other, as far as the dungeon lets them in. Another party keeps its members while others are free.
    /// Where nobody can go, everybody stays in place.</summary>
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

    /// <summary>What they wear can still change: whom the dungeon would not let in with bare hands dresses for it.</summary>
    Adventurer Prepare(Adventurer adventurer, IEnumerable<OwnedItem> things)
    {
        var bare = Bare(adventurer);
        return dungeon == null || !new EntryTerms(dungeon, [bare], hasHelper: false).AsksForGear || FailuresOf(bare) == 0 ? bare : Dress(bare, [.. things, .. adventurer.Gear.OfType<OwnedItem>()]);
    }

    /// <summary>The best of what is in the warehouse, and of what they wear already. Who is out with another party keeps theirs.</summary>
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
        // What they lay down has to find room.
        if (player.FreeRoomForItems >= Math.Min(room, 0)) return 0;
        foreach (var (member, gear) in members.Zip(worn)) gear.CopyTo(member.Gear, 0);
        return (int)ResultCode.EquipItemRecommendedError_ItemWarehouseFull;
    }

    /// <summary>All that lies ready to be worn.</summary>
    List<OwnedItem> Things => [.. player.Stored.Where(item => Player.PlaceOf(item) != null)];

    static Adventurer Bare(Adventurer adventurer) => adventurer with { Gear = new OwnedItem?[adventurer.Gear.Length] };

    /// <summary>Gives somebody with bare hands the best of these things.</summary>
    Adventurer Dress(Adventurer adventurer, IReadOnlyCollection<OwnedItem> things)
    {
        for (int place = 0; place < adventurer.Gear.Length; place++)
        {
            // Some dungeons ask for bare hands, and some for good things everywhere: what is still to be chosen counts as much as this.
            var best = things.Where(item => Player.PlaceOf(item) == place && adventurer.CanWear(item)).Append(null)
                .OrderBy(item => FailuresOf(adventurer with { Gear = [.. adventurer.Gear.Select((worn, at) => at < place ? worn : item)] }))
                .ThenByDescending(item => Power(item == null ? adventurer : adventurer.Trying(item))).First();
            if (best != null) adventurer = adventurer.Trying(best);
        }
        return adventurer;
    }

    bool IsElsewhere(OwnedCharacter character) => player.Parties.All.Any(other => other != party && other.Members.Contains(character.Id));

    int FailuresOf(params Adventurer[] members) => dungeon == null ? 0 : new EntryTerms(dungeon, members, hasHelper: false).Failures;

    /// <summary>One strikes with the body or the mind, but is struck on both.</summary>
    int Power(Adventurer adventurer)
    {
        var (own, added) = adventurer.Values;
        int power = 4 * Math.Max(Of(Stat.Attack), Of(Stat.Magic)) + 2 * (Of(Stat.Defense) + Of(Stat.Spirit))
            + Of(Stat.Agility) + Of(Stat.Luck) + Of(Stat.Hp);
        return dungeon != null && adventurer.Species.Home == dungeon.Terrain ? power * AtHome / 100 : power;

        int Of(Stat stat) => own[(int)stat] + added[(int)stat];
    }
}
