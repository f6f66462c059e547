using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;
using Quorlane.GameCore.Missions;
using Quorlane.Records;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>A new account, and the simulated player who uses it. The player has only what the account has earned.</summary>
sealed class Account
{
    /// <summary>The uses of items to pack, in this order, as far as the warehouse has such items.</summary>
    static readonly Purpose[] usesToPack =
        [Purpose.Food, Purpose.Heal, Purpose.Revive, Purpose.Food, Purpose.Heal, Purpose.Food, Purpose.Revive, Purpose.Food];

    /// <summary>The number of strangers in the list of helpers, besides the helpers who know the dungeon.</summary>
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

    /// <param name="isCareful">
    /// Whether the player grows, crafts and sells whenever possible. Others only press the game's own buttons, and follow its advice after a fall.
    /// </param>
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
    /// <summary>How much more the player's money and items are worth after the last run. Materials are not counted.</summary>
    public int Haul { get; private set; }
    /// <summary>Today's date, in the game's own format.</summary>
    public int Date { get; private set; } = new GameClock().Date;

    PlayerParty Party => Player.Parties.All[0];
    public Adventurer[] Members => [.. Party.Members.Select(Player.Find).OfType<Adventurer>()];

    /// <summary>The next dungeon of the story; null if the story is over. Newcomers first play the dungeons for beginners.</summary>
    public Dungeon? Next
    {
        get
        {
            var forBeginners = GameTables.Shared.Dungeons.Where(dungeon => dungeon.Data() is { TutorialMode: not 0 });
            if (forBeginners.FirstOrDefault(dungeon => !Player.Progress.HasCleared(dungeon.Data()!)) is { } open) return open;
            return Story.Next(Player.Progress) is { } next ? ClientKeys.DungeonOf(next.Index) : null;
        }
    }

    /// <summary>The average level of the three best characters.</summary>
    public double Level => Player.Characters.Select(Player.AdventurerOf).OfType<Adventurer>().Where(friend => friend.Species.Class != null).Select(friend => friend.Level)
        .OrderDescending().Take(PlayerParty.MaxMembers).Average();
    public int HomeLevel => (int)PlayerLevels.At(Player.Purse.Experience).Index;
    public int Stamina => (int)PlayerLevels.At(Player.Purse.Experience).Stamina;

    /// <summary>Whether the player first wants to train a weaker friend in a known dungeon.</summary>
    public bool WantsPractice => isCareful && company.HasPupil;

    /// <summary>How much advice the player has got after falls. The first fall only explains the hospital.</summary>
    int AdviceCount => Math.Max(0, falls - 1);

    /// <summary>Whether the player continues the story at any level. Careful players always do, and others until they have got all advice.</summary>
    public bool IsBold => isCareful || AdviceCount < Household.MaxAdvice;

    /// <summary>Returns whether the player wants to play the dungeon again for more stars.</summary>
    public bool WantsStars(Dungeon dungeon) => isCareful && !Stars.HasAll(dungeon);

    /// <summary>Drinks a potion that refills the stamina. Returns whether there was one.</summary>
    public bool DrinkStaminaPotion()
    {
        if (Player.CountOf(Tea) == 0) return false;
        Player.Purse.Materials[Tea]--;
        return true;
    }

    /// <summary>Begins a new day: the player gets the presents of the school, and the shop has new goods.</summary>
    public void BeginDay(DateTime day)
    {
        Date = ABS_UTIL.GetQelDateTime(day);
        foreach (var gift in Presents.On(++visits, levelBefore, HomeLevel)) Ledger.CountMoney(() => Player.Receive(gift));
        levelBefore = HomeLevel;
        scouting.BeginDay();
        household.Market = new(HomeLevel, chance);
    }

    /// <summary>Plays a dungeon automatically, and brings home what the party found.</summary>
    public Playthrough Play(Dungeon dungeon, uint seed) => Playthrough.Of(seed, () => SetOut(dungeon, seed), ComeHome);

    /// <summary>Returns whether the best party could enter the dungeon today.</summary>
    public bool CanEnter(Dungeon dungeon)
    {
        if (!Stars.IsOpen(dungeon)) return false;
        new Advice(Player, Party, dungeon).ChooseMembers();
        return IsLetIn(dungeon);
    }

    bool IsLetIn(Dungeon dungeon)
    {
        new Advice(Player, Party, dungeon).ChooseGear();
        return new Departure(Player, EntryFor(dungeon, 0)).CheckAll() == Const.ResultCode.NoError;
    }

    KorvoEnterDungeonParameter EntryFor(Dungeon dungeon, uint seed) => new() { dungeonIndex = dungeon.Key(), floorIndex = 1, seedValue = seed, dateTime = Date };

    /// <summary>Chooses, equips and strengthens the party, packs its bag, and enters the dungeon.</summary>
    Run SetOut(Dungeon dungeon, uint seed)
    {
        scouting.DrawFriends();
        var advice = new Advice(Player, Party, dungeon);
        var casting = ChooseMembers(dungeon, advice);
        advice.ChooseGear();
        ImproveParty(dungeon, advice);
        PackBag();
        var departure = new Departure(Player, EntryFor(dungeon, seed));
        if (departure.CheckAll() is var hindrance and not Const.ResultCode.NoError) throw new InvalidOperationException($"{dungeon.Code} cannot be entered: {hindrance}");
        Party.Helper = casting is { HasHelper: false } ? null : HelperFor(dungeon);
        // Leave the helper at home if the dungeon does not allow one.
        if (departure.CheckAll() != Const.ResultCode.NoError) Party.Helper = null;
        var run = departure.Begin(HelperOwner.Nobody).Run;
        casting?.GiveOrders(run);
        return run;
    }

    /// <summary>Puts members into the party. Returns the plan for the missing stars of the dungeon; null if there is none.</summary>
    Casting? ChooseMembers(Dungeon dungeon, Advice advice)
    {
        if (isCareful)
        {
            bool isKnown = Player.Progress.HasCleared(dungeon.Data()!);
            company.FormParty(Party, isKnown);
            var casting = isKnown && WantsStars(dungeon) ? Casting.For(dungeon, company.Ready, HelperFor(dungeon)) : null;
            if (casting != null) Company.LineUp(Party, casting.Members);
            if (IsLetIn(dungeon)) return casting;
        }
        _ = advice.ChooseMembers();
        return null;
    }

    void ImproveParty(Dungeon dungeon, Advice advice)
    {
        if (isCareful)
        {
            household.Sell(Members);
            household.StrengthenParty(Members, dungeon, Date);
            advice.ChooseGear();
        }
        else if (AdviceCount > 0)
        {
            household.FollowAdvice(Members, AdviceCount);
            advice.ChooseGear();
        }
    }

    int Wealth => Player.Purse.Money[(int)MoneySlot.Money]
        + Player.Items.Sum(item => (int)GameTables.Shared.Items[item.Code].Data()!.Price[1] * item.Count);

    void ComeHome(Run run) => Ledger.CountMoney(() =>
    {
        int before = Wealth;
        Homecoming.Settle(Player, Party, run, new(), hospitalUntil: 0);
        Haul = Wealth - before;
        if (run.Ending == Outcome.Dead) falls++;
        missions.Update(Date);
        foreach (var mission in missions.Open.Where(missions.IsRewardDue).ToArray())
            if (missions.Check(mission) == Const.ResultCode.NoError) missions.Give(mission);
        lessons.GiveRewards();
        return run;
    });

    void PackBag()
    {
        var inUse = Player.ItemsInUse;
        bool lacksFood = Player.Items.Count(item => IsFor(item, Purpose.Food)) < usesToPack.Count(purpose => purpose == Purpose.Food);
        bool canPayForRice = Player.Purse.Money[(int)MoneySlot.Money] >= rice.Price;
        if (lacksFood && canPayForRice)
        {
            Ledger.CountMoney(() =>
            {
                Player.Pay(rice.Price);
                return Player.Receive(new(RewardSort.Item, rice.Label, rice.Amount));
            });
        }
        Party.Bag.Clear();
        foreach (var purpose in usesToPack)
            if (Player.Items.Where(item => IsFor(item, purpose) && !inUse.Contains(item.Id)).MaxBy(item => GameTables.Shared.Items[item.Code].Price) is { } best)
            {
                inUse.Add(best.Id);
                Party.Bag.Add(new(best.Id, best.Code, false));
            }
    }

    /// <summary>Saves the account in a folder, so that the game can continue with it.</summary>
    public void SaveTo(string folder) => Keepsake.Leave(save, Player, options.Value, folder);

    static bool IsFor(OwnedItem item, Purpose purpose) =>
        GameTables.Shared.Items[item.Code] is { IsEquipment: false } type && type.Effects.Any(effect => effect.Purpose == purpose);

    /// <summary>Returns the strongest of the helpers that the game would offer for the dungeon.</summary>
    static Adventurer HelperFor(Dungeon dungeon)
    {
        int lowest = dungeon.Level - Tuning.IntOf(dg.probability.Index.GUEST_LIST_LOWER_LEVEL_RANGE),
            highest = dungeon.Level + Tuning.IntOf(dg.probability.Index.GUEST_LIST_UPPER_LEVEL_RANGE);
        var ofSimilarLevel = MasterTables.Shared.Rows<xd.AdministerGuest.DataInfo>().Where(guest => guest.GetLevel() >= lowest && guest.GetLevel() <= highest).ToArray();
        return ofSimilarLevel.Where(guest => guest.dungeonIndex.Contains(dungeon.Key())).Concat(ofSimilarLevel.Where(guest => guest.dungeonIndex[0] == 0).Take(Strangers))
            .Select(Adventurer.Of).Select(guest => Adventurer.Read(guest.Write(), HelperId)!).MaxBy(guest => guest.Level)!;
    }
}
