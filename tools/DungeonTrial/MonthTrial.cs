using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Records;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>
/// Lets careful and careless players play for some days. Each day they have their full stamina once, and once more if they own a potion for it. Reports how
/// they grow, what opens to them, what they do with their money, and what is new on each day.
/// </summary>
static class MonthTrial
{
    const int Week = 7, ReportedPlaces = 8;
    /// <summary>Places with fewer trips than this are not reported, because chance decides too much there.</summary>
    const int MinTrips = 3;
    /// <summary>
    /// After this many runs without success in a dungeon, a player goes elsewhere for the rest of the day. When careful players return to a dungeon, a clear
    /// that leaves stars missing counts too.
    /// </summary>
    const int MaxDefeats = 2;
    /// <summary>How many levels below the level of a new dungeon the party may be. Bold players enter the next dungeon of the story at any level.</summary>
    const int MaxLevelsBelow = 3;
    /// <summary>The number of careful players for each careless one.</summary>
    const int CarefulPerCareless = 3;
    /// <summary>The first day of the trial.</summary>
    static readonly DateTime first = new(2026, 5, 7, 15, 0, 0);

    /// <summary>The state of an account at the end of a day.</summary>
    sealed record Evening(int Day, double Level, int Limit, int HomeLevel, int Cleared, int Nodes, int Rings, int Earned, int Spent, int Money, int Junk,
        int Crafted, int Seals, IReadOnlyDictionary<string, int> Materials, IReadOnlyDictionary<string, int> Changes, IReadOnlySet<Dungeon> Open,
        string[] Wishes, IReadOnlySet<Dungeon> Nights, string[] News);

    /// <summary>The first visit of a player to a dungeon.</summary>
    sealed record Visit(Dungeon Dungeon, int Day, double Level, Playthrough Run);

    /// <summary>A run in which the player cleared a dungeon.</summary>
    /// <param name="Haul">How much more the player's money and items are worth after this run.</param>
    /// <param name="IsHunt">Whether a careful player had been in the dungeon before, and still lacked stars there.</param>
    sealed record Trip(Dungeon Dungeon, int Day, int Haul, bool IsHunt, Playthrough Run);

    sealed record Month(Evening[] Evenings, List<Visit> Visits, List<Trip> Trips);

    /// <param name="folder">The folder in which to save the account of the first careful player; null to save none.</param>
    public static IEnumerable<string> Of(int days, int accounts, string? folder)
    {
        var months = Accounts.Play(accounts, number => Play(days, number, isCareful: true, number == 1 ? folder : null));
        var careless = Accounts.Play(Math.Max(1, accounts / CarefulPerCareless), number => Play(days, number, isCareful: false));
        return
        [
            .. Growth(months), "", .. Leftovers([.. months.Select(month => month.Evenings[^1])]), .. Nights(months), "", .. FirstVisits(months), "", .. Money(months), "",
            .. Places(months), "", "careless players, who only grow when they have fallen", .. Growth(careless), "", .. News("careful", months), "", .. News("careless", careless),
        ];
    }

    static IEnumerable<string> Growth(Month[] months)
    {
        yield return $"{"day",4}{"level",7}{"limit",7}{"rank",6}{"cleared",9}{"nodes",7}{"rings",7}{"earned",8}{"spent",8}{"money",8}{"junk",7}{"crafted",9}{"seals",7}"
            + $"   on average of {months.Length} accounts";
        for (int day = 0; day < months[0].Evenings.Length; day++)
        {
            double Average(Func<Evening, double> value) => months.Average(month => value(month.Evenings[day]));
            yield return $"{day + 1,4}{Average(e => e.Level),7:0.0}{Average(e => e.Limit),7:0}{Average(e => e.HomeLevel),6:0}{Average(e => e.Cleared),9:0.0}"
                + $"{Average(e => e.Nodes),7:0.0}{Average(e => e.Rings),7:0.0}{Average(e => e.Earned),8:0}{Average(e => e.Spent),8:0}"
                + $"{Average(e => e.Money),8:0}{Average(e => e.Junk),7:0}{Average(e => e.Crafted),9:0.0}{Average(e => e.Seals),7:0.0}";
        }
    }

    /// <summary>Reports which materials pile up, which are missing, and which dungeons are not cleared after the last day.</summary>
    static IEnumerable<string> Leftovers(Evening[] lastEvenings)
    {
        var stocks = MasterTables.Shared.Rows<xd.HomeItem.DataInfo>().Where(material => material.GetViewKey() != 0)
            .Select(material => MasterTables.Shared.Of<dg.item.DataInfo>().CodeOf(material.index)!)
            .Select(code => KeyValuePair.Create(code, (int)lastEvenings.Average(e => e.Materials.GetValueOrDefault(code)))).ToArray();
        yield return $"  more than 100 left: {Report.List(stocks.Where(stock => stock.Value > 100).OrderByDescending(stock => stock.Value))}";
        yield return $"  none left: {string.Join(", ", stocks.Where(stock => stock.Value == 0).Select(stock => stock.Key))}";
        yield return $"  to awaken, the party lacks: {Report.List(Report.Count(lastEvenings.SelectMany(e => e.Wishes)).OrderByDescending(wish => wish.Value))}";
        var changes = lastEvenings.SelectMany(e => e.Changes).GroupBy(change => change.Key);
        yield return $"  grown by: {Report.List(changes.Select(type => KeyValuePair.Create(type.Key, type.Sum(change => change.Value) / lastEvenings.Length)))}";
        var uncleared = OnTheMap.Where(dungeon => lastEvenings.Count(e => e.Open.Contains(dungeon)) * 2 > lastEvenings.Length);
        yield return $"  dungeons that most accounts have not cleared: {string.Join(' ', uncleared)}";
        double unclearedNights = lastEvenings.Average(e => e.Open.Count(dungeon => dungeon.Data()!.DifficultyNumber > 0));
        yield return $"  night and midnight dungeons that are not cleared: {unclearedNights:0.0} on average";
    }

    /// <summary>Reports when the first dungeon opens by night and at midnight, and how many of them stay closed.</summary>
    static IEnumerable<string> Nights(Month[] months)
    {
        string[] modes = ["by night", "at midnight"];
        for (int mode = 1; mode <= modes.Length; mode++)
        {
            Dungeon[] nightDungeons = [.. OnTheMap.Where(dungeon => dungeon.Data()!.DifficultyNumber == mode)];
            var firstOpenings = months.Select(month => Array.Find(month.Evenings, evening => evening.Nights.Overlaps(nightDungeons))).OfType<Evening>()
                .OrderBy(evening => evening.Day).ToArray();
            var days = firstOpenings.Select(evening => $"{evening.Day + 1} {string.Join(' ', nightDungeons.Where(evening.Nights.Contains).Select(night => night.Code))}");
            yield return $"  {modes[mode - 1]}, {months.Average(month => nightDungeons.Except(month.Evenings[^1].Nights).Count()):0.0} of {nightDungeons.Length} are shut; "
                + $"open to {firstOpenings.Length * 100 / months.Length}%, first on the days {string.Join(", ", days)}";
        }
    }

    /// <summary>
    /// Reports for each week which places bring the most money for a point of stamina. No place should be the best for long. Runs for stars are left out,
    /// because they often meet all conditions, which doubles the reward for a clear.
    /// </summary>
    static IEnumerable<string> Places(Month[] months)
    {
        for (int from = 0; from + Week <= months[0].Evenings.Length; from += Week)
        {
            var places = months.SelectMany(month => month.Trips).Where(trip => !trip.IsHunt && trip.Day >= from && trip.Day < from + Week).GroupBy(trip => trip.Dungeon)
                .Where(trips => trips.Count() >= MinTrips).Select(trips => (trips.Key, Worth: trips.Average(trip => trip.Haul) / trips.Key.Data()!.Stamina))
                .OrderByDescending(place => place.Worth);
            var bestPlaces = places.Take(ReportedPlaces).Select(place => $"{place.Key.Code} {place.Worth:0}");
            yield return $"money for stamina, days {from + 1} to {from + Week}: {string.Join(", ", bestPlaces)}";
        }
    }

    /// <summary>Reports what was new for the first player on each day, and how many days brought nothing new on average.</summary>
    static IEnumerable<string> News(string who, Month[] months) => months[0].Evenings
        .Select(e => $"{who}, day {e.Day + 1,2}: {(e.News.Length == 0 ? "nothing new" : string.Join(", ", e.News))}")
        .Append($"{who}, on average: {months.Average(month => month.Evenings.Count(e => e.News.Length == 0)):0.0} days without anything new; on day: how many of {months.Length} "
            + Report.List(Report.Count(months.SelectMany(month => month.Evenings).Where(e => e.News.Length == 0).Select(e => e.Day + 1)).OrderBy(day => day.Key)));

    static IEnumerable<string> FirstVisits(Month[] months)
    {
        yield return $"{"first visits",-13}{"who",4}{"day",5}{"level",7}{"won",5}{"two stars",11}{"three",7}{"fits",7}{"again",7}{"three",7}{"half",7}"
            + "   in percent of the accounts that came so far; \"fits\" is the score for two stars that nearly all successful accounts reach, "
            + "and \"half\" the score that half of the accounts reach that come again for the third star";
        foreach (var visits in months.SelectMany(month => month.Visits).GroupBy(visit => visit.Dungeon).OrderBy(group => group.Average(visit => visit.Day)))
        {
            Playthrough[] clears = [.. visits.Select(visit => visit.Run).Where(run => run.IsClear)];
            Playthrough[] hunts = [.. months.SelectMany(month => month.Trips).Where(trip => trip.IsHunt && trip.Dungeon.StoryCode() == visits.Key.StoryCode())
                .Select(trip => trip.Run).OrderBy(run => run.Score)];
            yield return $"{visits.Key.Code,-13}{visits.Count(),4}{visits.Average(visit => visit.Day) + 1,5:0}{visits.Average(visit => visit.Level),7:0}"
                + $"{clears.Length * 100 / visits.Count(),5}"
                + $"{Report.Percent(clears, run => run.Stars >= 2),11}{Report.Percent(clears, run => run.Stars >= 3),7}{Report.FittingScore(clears),7}"
                + $"{hunts.Length,7}{Report.Percent(hunts, run => run.Stars >= 3),7}{hunts.ElementAtOrDefault(hunts.Length / 2)?.Score,7}"
                + $"   {visits.Key.Name}: {Surveys.ConditionsOf(visits.Key, clears)}";
        }
    }

    static IEnumerable<string> Money(Month[] months)
    {
        yield return $"{"money a day",-15}{"earned",8}{"aim",8}{"spent",10}{"aim",8}{"left",10}{"aim",8}";
        foreach (var (from, to, earned, spent, left) in Aims.Money.Where(stage => stage.To <= months[0].Evenings.Length))
        {
            double Average(Func<Evening, int> value) => months.Average(month => month.Evenings[(from - 1)..to].Average(value));
            yield return $"{$"days {from} to {to}",-15}{Average(e => e.Earned),8:0}{earned,8}{Average(e => e.Spent),10:0}{spent,8}"
                + $"{months.Average(month => month.Evenings[to - 1].Money),10:0}{left,8}";
        }
    }

    static Month Play(int days, uint number, bool isCareful, string? folder = null)
    {
        var visits = new List<Visit>();
        var trips = new List<Trip>();
        var account = new Account(number, isCareful);
        var diary = new Diary(account);
        var chance = new Random((int)number);
        var evenings = new Evening[days];
        for (int day = 0; day < days; day++)
        {
            int earnedBefore = account.Ledger.Earned;
            int spentBefore = account.Ledger.Spent;
            account.BeginDay(first.AddDays(day));
            PlayDay(account, dungeon => trips.Count(trip => trip.IsHunt && trip.Dungeon == dungeon), dungeon =>
            {
                bool isNew = !HasCleared(account, dungeon) && !visits.Exists(visit => visit.Dungeon == dungeon);
                bool isHunt = !isNew && account.WantsStars(dungeon);
                double level = account.Level;
                var run = account.Play(dungeon, (uint)chance.Next());
                if (isNew) visits.Add(new(dungeon, day, level, run));
                if (run.IsClear) trips.Add(new(dungeon, day, account.Haul, isHunt, run));
                return run.IsClear && (isNew || !account.WantsStars(dungeon));
            });
            evenings[day] = EveningOf(account, day, earnedBefore, spentBefore, diary.Write());
        }
        if (folder != null) account.SaveTo(folder);
        return new(evenings, visits, trips);
    }

    /// <summary>
    /// Plays as long as there is stamina: once with a weaker friend who has to catch up, then the story, then new dungeons, then dungeons with missing stars,
    /// and then the hardest known dungeon.
    /// </summary>
    static void PlayDay(Account account, Func<Dungeon, int> hunts, Func<Dungeon, bool> play)
    {
        int stamina = account.Stamina;
        var defeats = new Dictionary<Dungeon, int>();
        bool IsWorthIt(Dungeon dungeon) => defeats.GetValueOrDefault(dungeon) < MaxDefeats;

        if (account.WantsPractice && FindKnown(account, AffordableDungeons(stamina)) is { } known) PlayOnce(known);
        PlayWhilePossible();
        if (account.DrinkStaminaPotion())
        {
            stamina += account.Stamina;
            PlayWhilePossible();
        }

        void PlayWhilePossible()
        {
            while (ChooseDungeon(account, AffordableDungeons(stamina).Where(IsWorthIt), hunts) is { } dungeon) PlayOnce(dungeon);
        }

        void PlayOnce(Dungeon dungeon)
        {
            stamina -= dungeon.Data()!.Stamina;
            if (!play(dungeon)) defeats[dungeon] = defeats.GetValueOrDefault(dungeon) + 1;
        }
    }

    static IEnumerable<Dungeon> AffordableDungeons(int stamina) => GameTables.Shared.Dungeons.Where(dungeon => dungeon.Data()!.Stamina <= stamina);

    static Dungeon? ChooseDungeon(Account account, IEnumerable<Dungeon> affordable, Func<Dungeon, int> hunts)
    {
        double level = account.Level;
        if (account.Next is { } next && affordable.Contains(next))
        {
            bool isStrongEnough = next.Level <= level + MaxLevelsBelow;
            if (account.IsBold || isStrongEnough) return next;
        }
        var newDungeon = OnTheMap.Intersect(affordable).Where(dungeon => dungeon.Level <= level + MaxLevelsBelow && !HasCleared(account, dungeon))
            .OrderBy(dungeon => dungeon.Level).FirstOrDefault(account.CanEnter);
        if (newDungeon != null) return newDungeon;
        var withMissingStars = OnTheMap.Intersect(affordable).Where(dungeon => HasCleared(account, dungeon) && account.WantsStars(dungeon) && dungeon.Level <= level)
            .OrderByDescending(Stars.HelpsToOpenOthers).ThenBy(hunts).ThenBy(dungeon => dungeon.Level).FirstOrDefault(account.CanEnter);
        return withMissingStars ?? FindKnown(account, affordable);
    }

    /// <summary>Returns the hardest affordable dungeon that the player has cleared before and can enter; null if there is none.</summary>
    static Dungeon? FindKnown(Account account, IEnumerable<Dungeon> affordable) =>
        OnTheMap.Intersect(affordable).Where(dungeon => HasCleared(account, dungeon)).OrderByDescending(dungeon => dungeon.Level).FirstOrDefault(account.CanEnter);

    static bool HasCleared(Account account, Dungeon dungeon) => account.Player.Progress.HasCleared(dungeon.Data()!);

    /// <summary>
    /// The dungeons that players find on the map, some of them only on certain days. Others are for newcomers, appear once by themselves, or have to be
    /// discovered.
    /// </summary>
    static IEnumerable<Dungeon> OnTheMap => GameTables.Shared.Dungeons.Where(dungeon =>
        dungeon.Data() is { TutorialMode: 0, Stamina: > 0 } row
            && !((world.area.Flags)MasterTables.Shared.Row<world.area.DataInfo>(row.AreaId)!.Flags).HasFlag(world.area.Flags.FLAGS_FRIEND_DUNGEON));

    static Evening EveningOf(Account account, int day, int earnedBefore, int spentBefore, string[] news)
    {
        var player = account.Player;
        var ledger = account.Ledger;
        var members = account.Members;
        return new(
            Day: day,
            Level: account.Level,
            Limit: members.Max(member => member.MaxLevel),
            HomeLevel: account.HomeLevel,
            Cleared: player.Progress.Dungeons.Values.Count(record => record.Clears > 0),
            Nodes: player.Progress.ClassLevels.Sum(bits => System.Numerics.BitOperations.PopCount(bits)),
            Rings: members.Count(member => member.Character.Gear[KorvoConst.ItemEquipMethod.Accessory] != 0),
            Earned: ledger.Earned - earnedBefore,
            Spent: ledger.Spent - spentBefore,
            Money: player.Purse.Money[(int)MoneySlot.Money],
            Junk: player.Purse.Money[(int)MoneySlot.Junk],
            Crafted: ledger.Changes.GetValueOrDefault("Crafting"),
            Seals: ledger.Changes.GetValueOrDefault("ItemAwakening"),
            Materials: new Dictionary<string, int>(player.Purse.Materials),
            Changes: new Dictionary<string, int>(ledger.Changes),
            Open: OnTheMap.Where(dungeon => !player.Progress.HasCleared(dungeon.Data()!)).ToHashSet(),
            Wishes: [.. members.SelectMany(member => LackFor(player, new Awakening(player, member.Character.Id, account.Date)))],
            Nights: OnTheMap.Where(dungeon => dungeon.Data()!.DifficultyNumber > 0 && account.Stars.IsOpen(dungeon)).ToHashSet(),
            News: news);
    }

    /// <summary>
    /// Returns the materials that are missing for a change. If the check of the change has any other result, returns the name of that result.
    /// </summary>
    static IEnumerable<string> LackFor(Player player, Awakening change)
    {
        var result = change.Check();
        if (result != Const.ResultCode.PartyAwakeError_LessMaterial) return [$"{result}".Split('_')[^1]];
        return change.Price.Materials.Where(material => player.CountOf(material.Code) < material.Count).Select(material => material.Code);
    }
}
