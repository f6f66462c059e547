using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Journeys;

/// <summary>Chooses the members of a party and their equipment for the player.</summary>
/// <param name="dungeon">Null if the player has not chosen one.</param>
sealed class Advice(Player player, PlayerParty party, Dungeon? dungeon)
{
    /// <summary>If the party already has a member with the same role, a character's power counts only with this percentage.</summary>
    const int SameRolePercent = 80;
    /// <summary>In a dungeon of its own terrain, a character's power counts with this percentage.</summary>
    const int OwnTerrainPercent = 110;

    /// <summary>The error code if the party cannot be changed now, because it is in a dungeon; otherwise 0.</summary>
    int ChangeError => party.IsAway ? (int)ResultCode.EquipItemRecommendedError_InDungeonUnit : 0;

    /// <summary>Puts up to three strong characters into the party, preferably with different roles.</summary>
    /// <returns>0, or an error code.</returns>
    public int ChooseMembers()
    {
        if (ChangeError != 0) return ChangeError;
        var chosen = ChooseStrongest();
        if (chosen.Count == 0) return (int)ResultCode.EnterDungeonError_MemberAbsence;
        Array.Clear(party.Members);
        chosen.OrderBy(RoleOf).Select(member => member.Character.Id).ToArray().CopyTo(party.Members, 0);
        return 0;
    }

    List<Adventurer> ChooseStrongest()
    {
        var candidates = FindFreeCharacters();
        var freeGear = FreeGear;
        var chosen = new List<Adventurer>();
        while (candidates.Count > 0 && chosen.Count < PlayerParty.MaxMembers)
        {
            var (character, equipped) = ChooseNext(candidates, chosen, freeGear);
            // Check whether the new member makes the party fail more terms of the dungeon, such as a limit for the number of members.
            bool wouldBeRefused = chosen.Count > 0 && CountFailedTerms([.. chosen, equipped]) > CountFailedTerms([.. chosen]);
            if (wouldBeRefused) break;
            chosen.Add(equipped);
            freeGear.RemoveAll(equipped.Gear.Contains);
            // The same person cannot be in the party twice, not even in an awakened form.
            candidates.RemoveAll(candidate => candidate.FirstForm == character.FirstForm);
        }
        return chosen;
    }

    /// <summary>Returns all characters that could go into a dungeon now.</summary>
    List<Adventurer> FindFreeCharacters() => player.Characters.Where(character => character.HospitalUntil == 0 && !player.IsAway(character))
        .Select(player.AdventurerOf).OfType<Adventurer>().Where(adventurer => adventurer.Species.Class != null).ToList();

    /// <summary>Returns the best candidate for the party, twice: the character as it is now, and a copy with equipment for the dungeon.</summary>
    (Adventurer Character, Adventurer Equipped) ChooseNext(List<Adventurer> candidates, List<Adventurer> chosen, List<OwnedItem> freeGear) =>
        candidates.Select(candidate => (Character: candidate, Equipped: EquipForTerms(candidate, freeGear)))
            .OrderBy(candidate => CountFailedTerms(candidate.Equipped))
            .ThenBy(candidate => IsInOtherParty(candidate.Character.Character))
            .ThenByDescending(candidate => PowerBeside(chosen, candidate.Character))
            .First();

    /// <summary>Returns how much a candidate strengthens the party. A second character with the same role counts less.</summary>
    int PowerBeside(List<Adventurer> chosen, Adventurer candidate)
    {
        bool hasSameRole = chosen.Exists(member => RoleOf(member) == RoleOf(candidate));
        return PowerOf(candidate) * (hasSameRole ? SameRolePercent : 100);
    }

    static Role RoleOf(Adventurer adventurer) => adventurer.Species.Class!.Role;

    /// <summary>Returns a copy of the character without equipment or, if the dungeon demands equipment, with the best that is free.</summary>
    Adventurer EquipForTerms(Adventurer adventurer, IEnumerable<OwnedItem> freeGear)
    {
        var unequipped = adventurer with { Gear = new OwnedItem?[adventurer.Gear.Length] };
        if (dungeon == null || !new EntryTerms(dungeon, [unequipped], hasHelper: false).AsksForGear) return unequipped;
        if (CountFailedTerms(unequipped) == 0) return unequipped;
        return EquipBest(unequipped, [.. freeGear, .. adventurer.Gear.OfType<OwnedItem>()]);
    }

    /// <summary>Gives the members the best equipment that is free. Members that are away with another party keep theirs.</summary>
    /// <returns>0, or an error code.</returns>
    public int ChooseGear()
    {
        if (ChangeError != 0) return ChangeError;
        int roomBefore = player.FreeRoomForItems;
        var allMembers = party.Members.Select(player.Characters.Find).OfType<OwnedCharacter>();
        OwnedCharacter[] members = [.. allMembers.Where(member => !player.IsAway(member))];
        int[][] gearBefore = Array.ConvertAll(members, member => member.Gear.ToArray());
        GiveBestGear(members);
        // The warehouse must not become too full. If it already was, it must at least not get any fuller.
        int leastRoomAllowed = Math.Min(roomBefore, 0);
        if (player.FreeRoomForItems >= leastRoomAllowed) return 0;
        // The warehouse has no room for the equipment that the members no longer wear, so give it back to them.
        foreach (var (member, oldGear) in members.Zip(gearBefore)) oldGear.CopyTo(member.Gear, 0);
        return (int)ResultCode.EquipItemRecommendedError_ItemWarehouseFull;
    }

    void GiveBestGear(OwnedCharacter[] members)
    {
        foreach (var member in members) Array.Clear(member.Gear);
        var freeGear = FreeGear;
        foreach (var member in members)
        {
            var newGear = EquipBest(player.AdventurerOf(member)!, freeGear).Gear;
            for (int slot = 0; slot < newGear.Length; slot++) member.Gear[slot] = newGear[slot]?.Id ?? 0;
            freeGear.RemoveAll(newGear.Contains);
        }
    }

    /// <summary>All equipment in the warehouse that a character could wear.</summary>
    List<OwnedItem> FreeGear => [.. player.Stored.Where(item => Player.PlaceOf(item) != null)];

    /// <summary>Returns a copy of the character that wears the best of the free items. The given character must not wear anything yet.</summary>
    Adventurer EquipBest(Adventurer adventurer, IReadOnlyCollection<OwnedItem> freeGear)
    {
        for (int slot = 0; slot < adventurer.Gear.Length; slot++)
        {
            var bestItem = FindBestItem(adventurer, slot, freeGear);
            if (bestItem != null) adventurer = adventurer.Wearing(bestItem);
        }
        return adventurer;
    }

    /// <summary>Returns the best item for an equipment slot; null if it is best to leave the slot empty.</summary>
    OwnedItem? FindBestItem(Adventurer adventurer, int slot, IReadOnlyCollection<OwnedItem> freeGear)
    {
        var wearable = freeGear.Where(item => Player.PlaceOf(item) == slot && adventurer.CanWear(item));
        // null stands for leaving the slot empty.
        var choices = wearable.Append(null);
        // Judge each item as if all later slots contained a copy of it. These slots are still empty, but some dungeons demand good items in all slots.
        return choices.OrderBy(item => CountFailedTerms(WithItemInThisAndLaterSlots(item))).ThenByDescending(PowerWith).First();

        int PowerWith(OwnedItem? item) => PowerOf(item == null ? adventurer : adventurer.Wearing(item));

        Adventurer WithItemInThisAndLaterSlots(OwnedItem? item) =>
            adventurer with { Gear = [.. adventurer.Gear.Select((wornItem, otherSlot) => otherSlot < slot ? wornItem : item)] };
    }

    bool IsInOtherParty(OwnedCharacter character) => player.Parties.All.Any(other => other != party && other.Members.Contains(character.Id));

    /// <summary>Returns how many of the dungeon's entry terms a party with these members fails.</summary>
    int CountFailedTerms(params Adventurer[] members) => dungeon == null ? 0 : new EntryTerms(dungeon, members, hasHelper: false).Failures;

    /// <summary>Returns how strong a character is.</summary>
    int PowerOf(Adventurer adventurer)
    {
        var (ownValues, addedValues) = adventurer.Values;
        int bestAttack = Math.Max(ValueOf(Stat.Attack), ValueOf(Stat.Magic));
        // Only the better attack counts, but both defences do, because foes attack in both ways.
        int power = 4 * bestAttack + 2 * (ValueOf(Stat.Defense) + ValueOf(Stat.Spirit)) + ValueOf(Stat.Agility) + ValueOf(Stat.Luck) + ValueOf(Stat.Hp);
        bool isInOwnTerrain = dungeon != null && adventurer.Species.Home == dungeon.Terrain;
        return isInOwnTerrain ? power * OwnTerrainPercent / 100 : power;

        int ValueOf(Stat stat) => ownValues[(int)stat] + addedValues[(int)stat];
    }
}
