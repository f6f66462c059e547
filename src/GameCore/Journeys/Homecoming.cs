using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.GameCore.Missions;
using Quorlane.Rules;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst.ModifyDungeonBookStateMethod;

namespace Quorlane.GameCore.Journeys;

/// <summary>What the player has received from a run.</summary>
/// <param name="HomeIdsByIdInRun">Maps ids in the run to ids at home. An id at home is 0 for money and the like, and null if there was no room.</param>
sealed record ReceivedThings(IReadOnlyDictionary<RewardReason, KorvoGiftRewardResult> Rewards, ILookup<int, int?> HomeIdsByIdInRun)
{
    public static readonly ReceivedThings None = new(new Dictionary<RewardReason, KorvoGiftRewardResult>(), Array.Empty<int?>().ToLookup(_ => 0));
}

/// <summary>Applies the outcome of a run to the player's data: items, money, experience, and the state of the party.</summary>
static class Homecoming
{
    /// <summary>Applies the outcome of a run. If it is only paused, or waits for rescue, the party stays in the dungeon.</summary>
    /// <param name="hospitalUntil">When the members leave the hospital, in Unix seconds; 0 if they need no treatment.</param>
    public static ReceivedThings Settle(Player player, PlayerParty party, Run run, Extras boosts, int hospitalUntil)
    {
        party.Floor = run.FloorNumber;
        // Give the rewards for stages even if the run is only paused. Otherwise, another party could get them before the run continues.
        RewardStages(player, run);
        bool isPaused = run.Ending == Outcome.Suspend;
        bool waitsForRescue = run.Ending == Outcome.Request;
        if (isPaused || waitsForRescue)
        {
            party.Status = PausedStatusOf(run);
            return ReceivedThings.None;
        }
        var result = run.Result!;
        UpdateMembers(player, result, hospitalUntil);
        player.AddMoney(MoneySlot.Money, result.Money);
        var things = BringThingsHome(player, run, result);
        var gifts = result.Prizes.Where(prize => prize.IsWon).ToDictionary(prize => prize.Reason, prize => Gift.Give(player, prize.Reward));
        GivePoints(player, run, boosts);
        UpdateRecords(player, run);
        RunDeeds.Note(player.Missions, run);
        ResetParty(party);
        return new(gifts, things);
    }

    static void GivePoints(Player player, Run run, Extras boosts)
    {
        player.Purse.Experience = Math.Min(player.Purse.Experience + ExperienceFor(run) * boosts.ExperienceRate / 100, GameData.UserExperienceMax);
        if (EventReward.Of(run, boosts.EventPointRate) is { } reward)
        {
            player.AddEventPoints(reward.Area, reward.Points);
            player.Guild.Earn(reward.Area, reward.Points, player.Missions.Date);
        }
        if (run.Ending == Outcome.Clear) player.Purse.FriendDungeonPoints += FriendDungeonPointsFor(run);
    }

    /// <summary>Returns the status of a party whose run is paused or that waits for rescue.</summary>
    static PartyUnitPlayingStatus PausedStatusOf(Run run)
    {
        if (run.Ending == Outcome.Request) return PartyUnitPlayingStatus.Request;
        bool isRescue = run.Setup.RescueFloor > 0;
        return isRescue ? PartyUnitPlayingStatus.SuspendResq : PartyUnitPlayingStatus.SuspendPlay;
    }

    static void UpdateMembers(Player player, Result result, int hospitalUntil)
    {
        foreach (var member in result.Members)
        {
            if (player.Characters.Find(member.Id) is not { } character) continue;
            character.Experience = member.Experience;
            character.HospitalUntil = hospitalUntil;
        }
    }

    /// <summary>Brings a party home from a run that cannot continue. The player keeps what the party had taken along or has sent home.</summary>
    public static void TakeBack(Player player, PlayerParty party, params IEnumerable<Item> itemsSentHome)
    {
        foreach (var item in itemsSentHome) GiveItem(player, item, item.Count);
        if (party.PortalFloor > 0 && GameTables.Shared.Dungeons.Find(party.Dungeon) is { } dungeon)
        {
            var record = player.Progress.RecordOf(dungeon.StoryCode());
            record.PortalFloor = Math.Max(record.PortalFloor, party.PortalFloor);
        }
        ResetParty(party);
    }

    static void ResetParty(PlayerParty party)
    {
        party.Status = PartyUnitPlayingStatus.OnGround;
        party.Dungeon = "";
        party.Floor = 0;
        party.PortalFloor = 0;
        party.Helper = null;
        party.Dispatch = null;
        party.Bag.Clear();
    }

    /// <summary>Gives the player everything that the party has brought back, and removes what the party has used up or lost.</summary>
    /// <returns>The ids of the items in the player's data, by their ids in the run. See <see cref="ReceivedThings.HomeIdsByIdInRun"/>.</returns>
    static ILookup<int, int?> BringThingsHome(Player player, Run run, Result result)
    {
        // Collect the id of each item in the run, and its id at home. HomeId is null if the player had no room for the item.
        var idPairs = new List<(int IdInRun, int? HomeId)>();
        // Count what comes home: the items in the bag, and those that the party has sent home before (Haul).
        var countsToGive = run.Bag.Items.Concat(run.Party.Haul).Except(result.Lost).ToDictionary(item => item, item => item.Count);
        // First update the items that the party had packed at home, and subtract them from countsToGive. The rest was found in the run.
        foreach (var packed in run.Setup.Bag)
            if (BringHomePackedItem(player, packed, countsToGive) is { } idsOfPacked) idPairs.Add(idsOfPacked);
        foreach (var (found, count) in countsToGive.Where(item => item.Value > 0))
            idPairs.AddRange(GiveItem(player, found, count).Select(homeId => (found.Id, homeId)));
        RemoveLostGear(player, run, result);
        return idPairs.ToLookup(pair => pair.IdInRun, pair => pair.HomeId);
    }

    /// <summary>Updates an item that the party had packed, or removes it if the party has not brought it back.</summary>
    /// <param name="countsToGive">How many pieces of each item the player must still get. This method subtracts the packed ones.</param>
    /// <returns>The item's id in the run, and its id at home. Null if the player no longer has the item, or if the party has not brought it back.</returns>
    static (int IdInRun, int HomeId)? BringHomePackedItem(Player player, Provision packed, Dictionary<Item, int> countsToGive)
    {
        if (player.Items.Find(packed.Id) is not { } ownItem) return null;
        // Find the item or stack in which the packed item comes home. Packed stones may now lie in one stack with stones that were found.
        var broughtBack = countsToGive.Keys.FirstOrDefault(item => countsToGive[item] > 0 && IsSameItemOrStack(packed, item));
        if (broughtBack == null)
        {
            player.Items.Remove(ownItem);
            return null;
        }
        int unusedPieces = Math.Min(ownItem.Count, countsToGive[broughtBack]);
        ownItem.Count = unusedPieces;
        // Despite its name, IsTakenOut marks an item as new. The player has had this one before.
        ownItem.IsTakenOut = false;
        // The player has these pieces now, so the caller must not give them to him again.
        countsToGive[broughtBack] -= unusedPieces;
        return (broughtBack.Id, ownItem.Id);
    }

    /// <summary>Returns whether this is the packed item. For stones, any stack of the same type counts, because equal stones are merged.</summary>
    static bool IsSameItemOrStack(Provision packed, Item item)
    {
        bool isStoneOfSameType = item.Type == packed.Type && item.Type.Kind == ItemKind.Stone;
        return item.Id == packed.Id || isStoneOfSameType;
    }

    static void RemoveLostGear(Player player, Run run, Result result)
    {
        foreach (var gear in run.Party.Members.SelectMany(member => member.Gear).Intersect(result.Lost))
        {
            if (player.Items.Find(gear.Id) is not { } ownItem) continue;
            if (player.WearerOf(ownItem.Id) is { } wearer) wearer.Gear[Array.IndexOf(wearer.Gear, ownItem.Id)] = 0;
            player.Items.Remove(ownItem);
        }
    }

    /// <summary>Gives an item that was found in a run to the player.</summary>
    /// <returns>The new ids of the pieces; null for pieces without room. For things without ids, such as money, a single 0.</returns>
    static int?[] GiveItem(Player player, Item found, int count)
    {
        int neededPlaces = Player.PlacesFor(found.Type.Code, count);
        bool isOnlyCounted = neededPlaces == 0;
        if (isOnlyCounted)
        {
            // Things such as money and materials are only counted. Their pieces have no ids.
            const int NoId = 0;
            Receive(player, found, count);
            return [NoId];
        }
        // A crystal is a single item, whose count tells how far it has grown. Of all other items, each piece is stored separately.
        bool isCrystal = found.Type.Kind == ItemKind.Crystal;
        int countInEachPlace = isCrystal ? count : 1;
        var ids = new int?[neededPlaces];
        // Receive returns null if the player has no room.
        for (int i = 0; i < neededPlaces; i++) ids[i] = Receive(player, found, countInEachPlace)?.Id;
        return ids;
    }

    /// <summary>Adds pieces of an item to the player's data. Returns null if there is no room, or for things without ids, such as money.</summary>
    static OwnedItem? Receive(Player player, Item found, int pieces)
    {
        var item = player.Receive(new(RewardSort.Item, found.Type.Code, pieces)) as OwnedItem;
        // IsTakenOut marks the item as new until the player has looked at it.
        if (item != null) item.IsTakenOut = true;
        return item;
    }

    /// <summary>Returns the player's own experience for a run. More floors and harder dungeons bring more, and a defeat brings none.</summary>
    static int ExperienceFor(Run run)
    {
        bool isDefeat = run.Ending is Outcome.Dead or Outcome.Fail or Outcome.GiveUp;
        return isDefeat ? 0 : run.Tally.FloorsPassed * (10 + run.Dungeon.Level);
    }

    /// <summary>Returns the points that a run adds towards the discovery of a dungeon. Runs that cost more stamina bring more; chance varies them.</summary>
    public static int FriendDungeonPointsFor(Run run)
    {
        // Each purpose has dice of its own, so these dice do not influence any others of the run.
        const int PurposeOfDice = -2;
        double chance = Dice.For(run.Setup.Seed, PurposeOfDice).Between(-100, 100) / 100.0;
        double variation = Tuning.FactorOf(dg.probability.Index.FD_RANDOM) * chance;
        return (int)Math.Round(run.Dungeon.Data()!.Stamina * Tuning.FactorOf(dg.probability.Index.FD_RATIO) * (1 + variation));
    }

    /// <summary>Returns the points for a rescue. More floors and harder dungeons bring more.</summary>
    public static int RescuePointsFor(Dungeon dungeon, int firstFloor, int lastFloor) => Math.Max(1, lastFloor - firstFloor + 1) * (10 + dungeon.Level);

    /// <summary>Gives the player the rewards of the stages that he has passed for the first time.</summary>
    static void RewardStages(Player player, Run run)
    {
        var record = player.Progress.RecordOf(run.Dungeon.StoryCode());
        // A rescue can start on a floor that the player has not reached himself. It brings no rewards for stages.
        if (!record.IsReached(run.Setup.FirstFloor)) return;
        int passedBefore = record.FloorsPassed;
        int passedNow = run.Ending == Outcome.Clear ? run.Dungeon.Floors : run.FloorNumber - 1;
        foreach (var stage in run.Tables.Stages.Where(stage => stage.Dungeon == run.Dungeon))
        {
            bool isNewlyPassed = stage.Floors.High > passedBefore && stage.Floors.High <= passedNow;
            if (isNewlyPassed && stage.Reward != null) player.Receive(stage.Reward);
        }
        record.FloorsPassed = Math.Max(passedBefore, passedNow);
    }

    /// <summary>Returns the score that is saved for the run.</summary>
    static int ScoreOf(Run run)
    {
        var score = run.Result!.Score;
        int[] pointsForStars = run.Tables.Dungeons[run.Dungeon.StoryCode()].Stars;
        // Save at least the points that the usual dungeon demands for this number of stars. Its version for new players can demand fewer.
        return Math.Max(score.Sum, pointsForStars.Take(score.Stars).LastOrDefault());
    }

    /// <summary>Updates the player's records of the dungeon and of the defeated monsters.</summary>
    static void UpdateRecords(Player player, Run run)
    {
        var record = player.Progress.RecordOf(run.Dungeon.StoryCode());
        if (run.Ending == Outcome.Clear) record.Clears++;
        record.NoteBest(StarPoint, run.Result!.Score.Stars);
        // The client keeps a score in two halves. The lower one is enough for all scores.
        if (DoesScoreCount(run)) record.NoteBest(HighScoreLow, ScoreOf(run));
        record.NoteBest(MaxFloorForMission, run.FloorNumber);
        record.Notes[ClearCountForMission] = record.Clears;
        NoteDefeats(player, run);
        if (OpensBetterPortal(run, record))
        {
            record.PortalFloor = run.FloorNumber;
            // The record only has room for the lower half of the seed.
            record.PortalSeed = (int)(uint)run.Setup.Seed;
        }
    }

    static void NoteDefeats(Player player, Run run)
    {
        foreach (var (species, defeats) in run.Tally.FoughtSpecies)
        {
            // In the picture books, true marks a page that the player has not looked at yet.
            player.Books.Monsters.TryAdd(species.Code, true);
            player.Books.Defeats[species.Code] = Math.Min(player.Books.Defeats.GetValueOrDefault(species.Code) + defeats, PlayerBooks.MaxDefeats);
        }
    }

    /// <summary>Returns whether the score can become the best score of the dungeon.</summary>
    static bool DoesScoreCount(Run run)
    {
        // Only towers have no stars. There, the score also counts if the party has not reached the top.
        bool isOwnClimb = run.Dungeon.Stars.Length == 0 && run.Setup.RescueFloor == 0;
        return run.Ending == Outcome.Clear || isOwnClimb;
    }

    /// <summary>Returns whether the party has left through a deeper portal than the one that the player already has.</summary>
    static bool OpensBetterPortal(Run run, DungeonRecord record)
    {
        bool isOwnPortal = run.Ending == Outcome.Portal && run.Setup.RescueFloor == 0;
        // A portal on the first floor would be no better than the entrance.
        return isOwnPortal && run.FloorNumber > Math.Max(1, record.PortalFloor);
    }
}
