using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Runs;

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
            .Select(player.With).OfType<Adventurer>().Where(adventurer => adventurer.Species.Class != null)
            .Select(adventurer => (Who: Bare(adventurer), adventurer.Species.Class!.Role, Power: Power(adventurer),
                Failures: FailuresOf(Bare(adventurer)), IsFree: !IsElsewhere(adventurer.Character)))
            .ToList();
        var chosen = ready[..0];
        while (ready.Count > 0 && chosen.Count < PlayerParty.MostMembers)
        {
            var best = ready.OrderBy(one => one.Failures).ThenByDescending(one => one.IsFree)
                .ThenByDescending(one => one.Power * (chosen.Exists(other => other.Role == one.Role) ? SameRole : 100)).First();
            Adventurer[] others = [.. chosen.Select(one => one.Who)];
            if (others.Length > 0 && FailuresOf([.. others, best.Who]) > FailuresOf(others)) break;
            chosen.Add(best);
            ready.RemoveAll(one => one.Who.FirstSelf == best.Who.FirstSelf);
        }
        if (chosen.Count == 0) return (int)ResultCode.EnterDungeonError_MemberAbsence;
        Array.Clear(party.Members);
        chosen.OrderBy(one => one.Role).Select(one => one.Who.Character.Id).ToArray().CopyTo(party.Members, 0);
        return 0;

        // What they wear can still change.
        static Adventurer Bare(Adventurer adventurer) => adventurer with { Gear = new OwnedItem?[adventurer.Gear.Length] };
    }

    /// <summary>The best of what is in the warehouse, and of what they wear already. Who is out with another party keeps theirs.</summary>
    public int Equip()
    {
        if (Hindrance != 0) return Hindrance;
        int room = player.FreeRoomForItems;
        OwnedCharacter[] members = [.. party.Members.Select(player.Characters.Find).OfType<OwnedCharacter>().Where(member => !player.IsAway(member))];
        int[][] worn = Array.ConvertAll(members, member => (int[])[.. member.Gear]);
        foreach (var member in members) Array.Clear(member.Gear);
        var free = player.Stored.Where(item => Player.PlaceOf(item) != null).ToList();
        foreach (var member in members)
            for (int place = 0; place < member.Gear.Length; place++)
            {
                var adventurer = player.With(member)!;
                // Some dungeons ask for bare hands, and some for good things everywhere: what is still to be chosen counts as much as this.
                var best = free.Where(item => Player.PlaceOf(item) == place && adventurer.CanWear(item)).Append(null)
                    .OrderBy(item => FailuresOf(adventurer with { Gear = [.. adventurer.Gear.Select((worn, at) => at < place ? worn : item)] }))
                    .ThenByDescending(item => Power(item == null ? adventurer : adventurer.Trying(item))).First();
                if (best == null) continue;
                member.Gear[place] = best.Id;
                free.Remove(best);
            }
        // What they lay down has to find room.
        if (player.FreeRoomForItems >= Math.Min(room, 0)) return 0;
        foreach (var (member, gear) in members.Zip(worn)) gear.CopyTo(member.Gear, 0);
        return (int)ResultCode.EquipItemRecommendedError_ItemWarehouseFull;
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
