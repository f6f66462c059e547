using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.GameCore.Missions;
using Quorlane.Rules;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst.ModifyDungeonBookStateMethod;

namespace Quorlane.GameCore.Journeys;

/// <summary>What has come to the player from a run.</summary>
/// <param name="Things">
/// By the numbers in the run, each piece of what came home with its number there; 0 for what is only counted, and nothing for what had no room.
/// </param>
sealed record Arrival(IReadOnlyDictionary<Merit, KorvoGiftRewardResult> Prizes, ILookup<int, int?> Things)
{
    public static readonly Arrival None = new(new Dictionary<Merit, KorvoGiftRewardResult>(), Array.Empty<int?>().ToLookup(_ => 0));
}

/// <summary>What a run that is over means for the player: things, money, experience, and where the party is now.</summary>
static class Homecoming
{
    /// <param name="hospitalUntil">Unix seconds; 0 when nobody has to go there.</param>
    public static Arrival Settle(Player player, PlayerParty party, Run run, Extras extras, int hospitalUntil)
    {
        party.Floor = run.FloorNumber;
        RewardStages(player, run);
        if (run.Ending is Outcome.Suspend or Outcome.Request)
        {
            party.Status = run.Ending == Outcome.Request ? PartyUnitPlayingStatus.Request
                : run.Setup.RescueFloor > 0 ? PartyUnitPlayingStatus.SuspendResq : PartyUnitPlayingStatus.SuspendPlay;
            return Arrival.None;
        }
        var result = run.Result!;
        foreach (var member in result.Members)
        {
            if (player.Characters.Find(member.Id) is not { } character) continue;
            character.Experience = member.Experience;
            character.HospitalUntil = hospitalUntil;
        }
        player.Earn(MoneySlot.Money, result.Money);
        var things = BringThings(player, run, result);
        var gifts = result.Prizes.Where(prize => prize.IsWon).ToDictionary(prize => prize.Merit, prize => Gift.Give(player, prize.Reward));
        player.Purse.Experience = Math.Min(player.Purse.Experience + ExperienceFor(run) * extras.ExperienceRate / 100, GameData.UserExperienceMax);
        if (EventReward.Of(run, extras.EventPointRate) is { } reward)
        {
            player.EarnEventPoints(reward.Area, reward.Points);
            player.Guild.Earn(reward.Area, reward.Points, player.Missions.Date);
        }
        if (run.Ending == Outcome.Clear) player.Purse.FriendDungeonPoints += FriendDungeonPointsFor(run);
        Note(player, run);
        RunDeeds.Note(player.Missions, run);
        Release(party);
        return new(gifts, things);
    }

    /// <summary>
    /// Nobody asks how the run went. The party is at home with all that it took along and had sent there, and can go back by the portal through which it
    /// had come.
    /// </summary>
    public static void TakeBack(Player player, PlayerParty party, params IEnumerable<Item> sent)
    {
        foreach (var found in sent) Receive(player, found, found.Count);
        if (party.PortalFloor > 0 && GameTables.Shared.Dungeons.Find(party.Dungeon) is { } dungeon)
        {
            var record = player.Progress.RecordOf(dungeon.StoryCode());
            record.PortalFloor = Math.Max(record.PortalFloor, party.PortalFloor);
        }
        Release(party);
    }

    static void Release(PlayerParty party)
    {
        party.Status = PartyUnitPlayingStatus.OnGround;
        party.Dungeon = "";
        party.Floor = 0;
        party.PortalFloor = 0;
        party.Helper = null;
        party.Dispatch = null;
        party.Bag.Clear();
    }

    static ILookup<int, int?> BringThings(Player player, Run run, Result result)
    {
        var things = new List<(int InRun, int? AtHome)>();
        var carried = run.Bag.Items.Concat(run.Party.Haul).Except(result.Lost).ToDictionary(item => item, item => item.Count);
        foreach (var brought in run.Setup.Bag)
        {
            if (player.Items.Find(brought.Id) is not { } own) continue;
            // Stones from home lie in bundles with those that were found.
            var left = carried.Keys.FirstOrDefault(item => carried[item] > 0
                && (item.Id == brought.Id || item.Type == brought.Type && item.Type.Kind == ItemKind.Stone));
            if (left == null)
            {
                player.Items.Remove(own);
                continue;
            }
            carried[left] -= own.Count = Math.Min(own.Count, carried[left]);
            own.IsTakenOut = false;
            things.Add((left.Id, own.Id));
        }
        foreach (var (found, count) in carried.Where(item => item.Value > 0))
            things.AddRange(Receive(player, found, count).Select(piece => (found.Id, piece)));
        foreach (var gear in run.Party.Members.SelectMany(member => member.Gear).Intersect(result.Lost))
        {
            if (player.Items.Find(gear.Id) is not { } own) continue;
            if (player.WearerOf(own.Id) is { } wearer) wearer.Gear[Array.IndexOf(wearer.Gear, own.Id)] = 0;
            player.Items.Remove(own);
        }
        return things.ToLookup(thing => thing.InRun, thing => thing.AtHome);
    }

    /// <returns>The number of each piece at home, as an <see cref="Arrival"/> tells it.</returns>
    static int?[] Receive(Player player, Item found, int count)
    {
        int places = Player.PlacesFor(found.Type.Code, count);
        var pieces = new int?[Math.Max(1, places)];
        for (int piece = 0; piece < pieces.Length; piece++)
        {
            var item = player.Receive(new(RewardSort.Item, found.Type.Code, pieces.Length > 1 ? 1 : count)) as OwnedItem;
            if (item != null) item.IsTakenOut = true;
            pieces[piece] = item?.Id ?? (places > 0 ? null : 0);
        }
        return pieces;
    }

    /// <summary>Whoever got far has learnt much, except from a defeat.</summary>
    static int ExperienceFor(Run run) => run.Ending is Outcome.Dead or Outcome.Fail or Outcome.GiveUp ? 0
        : run.Tally.Floors * (10 + run.Dungeon.Level);

    /// <summary>They follow from what the run took out of the player, give or take a little.</summary>
    public static int FriendDungeonPointsFor(Run run)
    {
        double share = Tuning.Share(dg.probability.Index.FD_RANDOM) * (Dice.For(run.Setup.Seed, -2).Between(-100, 100) / 100.0);
        return (int)Math.Round(run.Dungeon.Data()!.Stamina * Tuning.Share(dg.probability.Index.FD_RATIO) * (1 + share));
    }

    /// <summary>The longer and harder the way, the more a rescue is worth.</summary>
    public static int RescuePointsFor(Dungeon dungeon, int from, int to) => Math.Max(1, to - from + 1) * (10 + dungeon.Level);

    /// <summary>The party was told that these wait at home. Should it rest, others who come by are not told so again.</summary>
    static void RewardStages(Player player, Run run)
    {
        var record = player.Progress.RecordOf(run.Dungeon.StoryCode());
        if (!record.IsReached(run.Setup.Floor)) return;
        int before = record.FloorsPassed, now = run.Ending == Outcome.Clear ? run.Dungeon.Floors : run.FloorNumber - 1;
        foreach (var stage in run.Tables.Stages.Where(stage => stage.Dungeon == run.Dungeon && stage.Floors.High > before
            && stage.Floors.High <= now))
            if (stage.Reward != null) player.Receive(stage.Reward);
        record.FloorsPassed = Math.Max(before, now);
    }

    /// <summary>The first dungeons have copies for newcomers, who win a diamond there with less. The page shows what it takes otherwise.</summary>
    static int ScoreOf(Run run) =>
        Math.Max(run.Result!.Score.Sum, run.Tables.Dungeons[run.Dungeon.StoryCode()].Stars.Take(run.Result.Score.Stars).LastOrDefault());

    static void Note(Player player, Run run)
    {
        var record = player.Progress.RecordOf(run.Dungeon.StoryCode());
        if (run.Ending == Outcome.Clear) record.Clears++;
        record.NoteBest(StarPoint, run.Result!.Score.Stars);
        // It stands beside the diamonds, which only a cleared dungeon gives. Towers have none, and count how far a party has come that was there to climb.
        if (run.Ending == Outcome.Clear || run is { Dungeon.Stars.Length: 0, Setup.RescueFloor: 0 }) record.NoteBest(HighScoreLow, ScoreOf(run));
        record.NoteBest(MaxFloorForMission, run.FloorNumber);
        record.Notes[ClearCountForMission] = record.Clears;
        foreach (var (species, defeats) in run.Tally.Foes)
        {
            player.Books.Monsters.TryAdd(species.Code, true);
            player.Books.Defeats[species.Code] = Math.Min(player.Books.Defeats.GetValueOrDefault(species.Code) + defeats, PlayerBooks.MaxDefeats);
        }
        // The player's own way back is not for rescuers, and a portal on the first floor leads no further than the stairs.
        if (run is { Ending: Outcome.Portal, Setup.RescueFloor: 0 } && run.FloorNumber > Math.Max(1, record.PortalFloor))
        {
            record.PortalFloor = run.FloorNumber;
            record.PortalSeed = (int)(uint)run.Setup.Seed;
        }
    }
}
