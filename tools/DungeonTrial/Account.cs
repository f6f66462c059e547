using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.GameCore.Missions;
using Quorlane.GameCore.Runs;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>A newcomer's account, and somebody careful who plays on it with nothing but what it has earned.</summary>
sealed class Account
{
    /// <summary>Packed in this order, as far as the warehouse has it.</summary>
    static readonly Purpose[] provisions =
        [Purpose.Food, Purpose.Heal, Purpose.Revive, Purpose.Food, Purpose.Heal, Purpose.Food, Purpose.Revive, Purpose.Food];

    /// <summary>Strangers in the list of helpers, besides those who know the dungeon.</summary>
    const int Strangers = 6;
    const int HelperId = int.MaxValue;

    sealed record Good(string Label, int Price, int Amount);
    static readonly Good rice = TableReader.Read<Good>("server/shop_daily").First(good => good.Label == "FOOD_RICE_1");

    readonly Player player;
    readonly MissionBoard missions;
    readonly int date = new GameClock().Date;

    public Account()
    {
        var save = new SaveData();
        player = new(save, save.Add<PlayerOptions>("option"));
        missions = new(player);
        player.Begin();
    }

    PlayerParty Party => player.Parties.All[0];
    IEnumerable<Adventurer> Members => Party.Members.Select(player.Find).OfType<Adventurer>();

    /// <summary>Where the story goes on; none when it is over. Behind the first dungeons stand their copies for newcomers.</summary>
    public Dungeon? Next => Story.Next(player.Progress) is not { } next ? null
        : GameTables.Shared.Dungeons.Last(dungeon => dungeon.StoryCode() == MasterTables.Shared.Of<dg.dungeon.DataInfo>().CodeOf(next.Index));

    public IReadOnlyList<int> Levels => [.. Members.Select(member => member.Level)];
    public int Stamina => (int)PlayerLevels.At(player.Purse.Experience).Stamina;

    /// <summary>Chooses, equips and packs as the game's own buttons would, and sets out.</summary>
    public Run SetOut(Dungeon dungeon, uint seed)
    {
        var advice = new Advice(player, Party, dungeon);
        advice.Gather();
        Learn();
        Craft();
        advice.Equip();
        Strengthen();
        Pack();
        Party.Helper = HelperFor(dungeon);
        var wish = new KorvoEnterDungeonParameter { dungeonIndex = dungeon.Key(), floorIndex = 1, seedValue = seed, dateTime = date };
        var departure = new Departure(player, wish);
        return departure.CheckAll() is var hindrance and not Const.ResultCode.NoError
            ? throw new InvalidOperationException($"{dungeon.Code} lets nobody in: {hindrance}") : departure.Begin(Lender.Nobody).Run;
    }

    public void ComeHome(Run run)
    {
        Homecoming.Settle(player, Party, run, new(), hospitalUntil: 0);
        missions.Update(date);
        foreach (var mission in missions.Open.Where(missions.IsDue).ToArray())
            if (missions.Check(mission) == Const.ResultCode.NoError) missions.Give(mission);
    }

    // Whatever can be paid is done at once.

    void Learn()
    {
        foreach (var member in Members)
            foreach (var node in MasterTables.Shared.Rows<xd.ClassLevel.DataInfo>().Where(node => node.classIndex == member.Species.Class!.Key()))
                new ClassLesson(player, node).Execute();
    }

    /// <summary>As many of each as there are members who could wear it.</summary>
    void Craft()
    {
        foreach (var recipe in MasterTables.Shared.Rows<xd.SynthItemRecipe.DataInfo>())
        {
            var made = new OwnedItem { Code = MasterTables.Shared.Of<dg.item.DataInfo>().CodeOf(recipe.dstIndex)! };
            if (Members.Count(member => member.CanWear(made)) > player.Items.Count(item => item.Code == made.Code)) new Crafting(player, recipe).Execute();
        }
    }

    void Strengthen()
    {
        foreach (int worn in Members.SelectMany(member => member.Character.Gear))
            while (new Enhancement(player, worn).Execute() == Const.ResultCode.NoError) { }
    }

    void Pack()
    {
        var inUse = player.ItemsInUse;
        if (player.Items.Count(item => Serves(item, Purpose.Food)) < provisions.Count(purpose => purpose == Purpose.Food)
            && player.Purse.Money[(int)MoneySlot.Money] >= rice.Price)
        {
            player.Pay(rice.Price);
            player.Receive(new(RewardSort.Item, rice.Label, rice.Amount));
        }
        Party.Bag.Clear();
        foreach (var purpose in provisions)
            if (player.Items.Where(item => Serves(item, purpose) && !inUse.Contains(item.Id)).MaxBy(item => GameTables.Shared.Items[item.Code].Price) is { } best)
            {
                inUse.Add(best.Id);
                Party.Bag.Add(new(best.Id, best.Code, false));
            }
    }

    static bool Serves(OwnedItem item, Purpose purpose) =>
        GameTables.Shared.Items[item.Code] is { IsEquipment: false } type && type.Effects.Any(effect => effect.Purpose == purpose);

    /// <summary>The strongest of those whom the list offers.</summary>
    static Adventurer HelperFor(Dungeon dungeon)
    {
        var near = MasterTables.Shared.Rows<xd.AdministerGuest.DataInfo>().Where(guest =>
            Math.Abs(guest.GetLevel() - dungeon.Level) <= Tuning.Find(dg.probability.Index.GUEST_LIST_UPPER_LEVEL_RANGE)).ToArray();
        return near.Where(guest => guest.dungeonIndex.Contains(dungeon.Key())).Concat(near.Where(guest => guest.dungeonIndex[0] == 0).Take(Strangers))
            .Select(Adventurer.Of).Select(guest => Adventurer.Read(guest.Write(), HelperId)!).MaxBy(guest => guest.Level)!;
    }
}
