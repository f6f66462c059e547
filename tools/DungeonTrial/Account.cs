using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;
using Quorlane.GameCore.Missions;
using Quorlane.Records;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>A newcomer's account, and somebody who plays on it with nothing but what it has earned.</summary>
/// <param name="isCareful">
/// Grows, crafts and sells whenever it can. Others only touch the game's own buttons, and do what they are told when they have fallen.
/// </param>
sealed class Account
{
    /// <summary>Packed in this order, as far as the warehouse has it.</summary>
    static readonly Purpose[] provisions =
        [Purpose.Food, Purpose.Heal, Purpose.Revive, Purpose.Food, Purpose.Heal, Purpose.Food, Purpose.Revive, Purpose.Food];

    /// <summary>Strangers in the list of helpers, besides those who know the dungeon.</summary>
    const int Strangers = 6;
    const int HelperId = int.MaxValue;
    const string Tea = "STAMINA_POTION_01";

    sealed record Good(string Label, int Price, int Amount);
    static readonly Good rice = TableReader.Read<Good>("server/shop_daily").First(good => good.Label == "FOOD_RICE_1");

    readonly SaveData save = new();
    readonly Section<PlayerOptions> options;
    readonly bool isCareful;
    readonly Random chance;
    readonly MissionBoard missions;
    readonly Company company;
    readonly Household household;
    readonly Scouting scouting;
    readonly Lessons lessons;
    int visits, levelBefore, falls;

    public Account(uint seed, bool isCareful = true)
    {
        this.isCareful = isCareful;
        chance = new((int)seed);
        options = save.Add<PlayerOptions>("option");
        Player = new(save, options);
        missions = new(Player);
        Ledger = new(Player);
        Stars = new(Player);
        company = new(Player);
        household = new(Player, Ledger, company);
        scouting = new(Player, chance);
        lessons = new(Player, scouting);
        Player.Begin();
    }

    public Player Player { get; }
    public Ledger Ledger { get; }
    public Stars Stars { get; }
    /// <summary>What the last run brought home, for those who sell it all.</summary>
    public int Haul { get; private set; }
    /// <summary>Today, as the game has it.</summary>
    public int Date { get; private set; } = new GameClock().Date;

    PlayerParty Party => Player.Parties.All[0];
    public Adventurer[] Members => [.. Party.Members.Select(Player.Find).OfType<Adventurer>()];

    /// <summary>Where the story goes on; none when it is over. Newcomers first have two dungeons of their own.</summary>
    public Dungeon? Next => GameTables.Shared.Dungeons.FirstOrDefault(dungeon => dungeon.Data() is { TutorialMode: not 0 } row && !Player.Progress.HasCleared(row))
        ?? (Story.Next(Player.Progress) is { } next ? ClientKeys.DungeonOf(next.Index) : null);

    /// <summary>Of the best three.</summary>
    public double Level => Player.Characters.Select(Player.With).OfType<Adventurer>().Where(one => one.Species.Class != null).Select(one => one.Level)
        .OrderDescending().Take(PlayerParty.MaxMembers).Average();
    public int HomeLevel => (int)PlayerLevels.At(Player.Purse.Experience).Index;
    public int Stamina => (int)PlayerLevels.At(Player.Purse.Experience).Stamina;

    /// <summary>Whether somebody would like to practise on known ways, before the party goes on.</summary>
    public bool WantsPractice => isCareful && company.HasPupil;

    /// <summary>How much advice somebody has had. At the first fall one only hears of the hospital.</summary>
    int Advised => Math.Max(0, falls - 1);

    /// <summary>Goes on in the story whatever level that takes. Whoever is careful is strong enough, and others fall until they know better.</summary>
    public bool IsBold => isCareful || Advised < Household.MaxAdvice;

    /// <summary>Whether somebody would like to go there once more for the stars.</summary>
    public bool WantsStars(Dungeon dungeon) => isCareful && !Stars.HasAll(dungeon);

    /// <summary>Refills the bar, if there is something for it.</summary>
    public bool Refresh()
    {
        if (Player.CountOf(Tea) == 0) return false;
        Player.Purse.Materials[Tea]--;
        return true;
    }

    /// <summary>A new day, with what the shop has on it and what the school gives.</summary>
    public void Wake(DateTime day)
    {
        Date = ABS_UTIL.GetQelDateTime(day);
        foreach (var gift in Presents.On(++visits, levelBefore, HomeLevel)) Ledger.Watch(() => Player.Receive(gift));
        levelBefore = HomeLevel;
        scouting.Wake();
        household.Market = new(HomeLevel, chance);
    }

    /// <summary>Plays a dungeon by itself, and brings home what there was.</summary>
    public Playthrough Play(Dungeon dungeon, uint seed) => Playthrough.Of(seed, () => SetOut(dungeon, seed), ComeHome);

    /// <summary>Whether the dungeon would let the best party in today.</summary>
    public bool CanEnter(Dungeon dungeon)
    {
        if (!Stars.Open(dungeon)) return false;
        new Advice(Player, Party, dungeon).Gather();
        return IsLetIn(dungeon);
    }

    bool IsLetIn(Dungeon dungeon)
    {
        new Advice(Player, Party, dungeon).Equip();
        return new Departure(Player, Wish(dungeon, 0)).CheckAll() == Const.ResultCode.NoError;
    }

    KorvoEnterDungeonParameter Wish(Dungeon dungeon, uint seed) => new() { dungeonIndex = dungeon.Key(), floorIndex = 1, seedValue = seed, dateTime = Date };

    /// <summary>Chooses, equips and packs as the game's own buttons would, and sets out.</summary>
    Run SetOut(Dungeon dungeon, uint seed)
    {
        scouting.Spend();
        var advice = new Advice(Player, Party, dungeon);
        if (isCareful) company.Gather(Party, Player.Progress.HasCleared(dungeon.Data()!));
        var casting = WantsStars(dungeon) && Player.Progress.HasCleared(dungeon.Data()!)
            ? Casting.For(dungeon, company.Ready, HelperFor(dungeon)) : null;
        if (casting != null) Company.Line(Party, casting.Members);
        if (!isCareful || !IsLetIn(dungeon))
        {
            casting = null;
            _ = advice.Gather();
        }
        advice.Equip();
        if (isCareful)
        {
            household.Sell(Members);
            household.Grow(Members, dungeon, Date);
            advice.Equip();
        }
        else if (Advised > 0)
        {
            household.Heed(Members, Advised);
            advice.Equip();
        }
        Pack();
        var departure = new Departure(Player, Wish(dungeon, seed));
        if (departure.CheckAll() is var hindrance and not Const.ResultCode.NoError) throw new InvalidOperationException($"{dungeon.Code} cannot be entered: {hindrance}");
        Party.Helper = casting is { HasHelper: false } ? null : HelperFor(dungeon);
        // Some dungeons are for the party alone.
        if (departure.CheckAll() != Const.ResultCode.NoError) Party.Helper = null;
        var run = departure.Begin(Lender.Nobody).Run;
        casting?.Direct(run);
        return run;
    }

    int Wealth => Player.Purse.Money[(int)MoneySlot.Money]
        + Player.Items.Sum(item => (int)GameTables.Shared.Items[item.Code].Data()!.Price[1] * item.Count);

    void ComeHome(Run run) => Ledger.Watch(() =>
    {
        int before = Wealth;
        Homecoming.Settle(Player, Party, run, new(), hospitalUntil: 0);
        Haul = Wealth - before;
        if (run.Ending == Outcome.Dead) falls++;
        missions.Update(Date);
        foreach (var mission in missions.Open.Where(missions.IsDue).ToArray())
            if (missions.Check(mission) == Const.ResultCode.NoError) missions.Give(mission);
        lessons.Give();
        return run;
    });

    void Pack()
    {
        var inUse = Player.ItemsInUse;
        if (Player.Items.Count(item => Serves(item, Purpose.Food)) < provisions.Count(purpose => purpose == Purpose.Food)
            && Player.Purse.Money[(int)MoneySlot.Money] >= rice.Price)
        {
            Ledger.Watch(() =>
            {
                Player.Pay(rice.Price);
                return Player.Receive(new(RewardSort.Item, rice.Label, rice.Amount));
            });
        }
        Party.Bag.Clear();
        foreach (var purpose in provisions)
            if (Player.Items.Where(item => Serves(item, purpose) && !inUse.Contains(item.Id)).MaxBy(item => GameTables.Shared.Items[item.Code].Price) is { } best)
            {
                inUse.Add(best.Id);
                Party.Bag.Add(new(best.Id, best.Code, false));
            }
    }

    /// <summary>From there the game goes on with it.</summary>
    public void Leave(string folder) => Keepsake.Leave(save, Player, options.Value, folder);

    static bool Serves(OwnedItem item, Purpose purpose) =>
        GameTables.Shared.Items[item.Code] is { IsEquipment: false } type && type.Effects.Any(effect => effect.Purpose == purpose);

    /// <summary>The strongest of those whom the list offers.</summary>
    static Adventurer HelperFor(Dungeon dungeon)
    {
        int lowest = dungeon.Level - Tuning.Find(dg.probability.Index.GUEST_LIST_LOWER_LEVEL_RANGE),
            highest = dungeon.Level + Tuning.Find(dg.probability.Index.GUEST_LIST_UPPER_LEVEL_RANGE);
        var near = MasterTables.Shared.Rows<xd.AdministerGuest.DataInfo>().Where(guest => guest.GetLevel() >= lowest && guest.GetLevel() <= highest).ToArray();
        return near.Where(guest => guest.dungeonIndex.Contains(dungeon.Key())).Concat(near.Where(guest => guest.dungeonIndex[0] == 0).Take(Strangers))
            .Select(Adventurer.Of).Select(guest => Adventurer.Read(guest.Write(), HelperId)!).MaxBy(guest => guest.Level)!;
    }
}
