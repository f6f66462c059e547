using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Records;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>Lets careful players play for some days with all the stamina that a day brings, and tells how they grow and what becomes of their money.</summary>
static class MonthTrial
{
    /// <summary>After so many defeats a day goes on elsewhere.</summary>
    const int Patience = 2;
    /// <summary>Outside of feasts.</summary>
    static readonly DateTime first = new(2026, 5, 7, 15, 0, 0);

    /// <summary>How somebody stands at the end of a day.</summary>
    sealed record Evening(int Day, double Level, int Limit, int HomeLevel, int Cleared, int Nodes, int Rings, int Earned, int Spent, int Money, int Junk,
        int Crafted, int Seals, IReadOnlyDictionary<string, int> Materials, IReadOnlyDictionary<string, int> Changes, IReadOnlySet<Dungeon> Open);

    public static IEnumerable<string> Of(int days, int accounts)
    {
        var months = Accounts.Play(accounts, number => Play(days, number));
        yield return $"{"day",4}{"level",7}{"limit",7}{"rank",6}{"cleared",9}{"nodes",7}{"rings",7}{"earned",8}{"spent",8}{"money",8}{"junk",7}{"crafted",9}{"seals",7}"
            + $"   on average of {accounts} accounts";
        for (int day = 0; day < days; day++)
        {
            double Of(Func<Evening, double> what) => months.Average(month => what(month[day]));
            yield return $"{day + 1,4}{Of(on => on.Level),7:0.0}{Of(on => on.Limit),7:0}{Of(on => on.HomeLevel),6:0}{Of(on => on.Cleared),9:0.0}{Of(on => on.Nodes),7:0.0}"
                + $"{Of(on => on.Rings),7:0.0}{Of(on => on.Earned),8:0}{Of(on => on.Spent),8:0}{Of(on => on.Money),8:0}{Of(on => on.Junk),7:0}{Of(on => on.Crafted),9:0.0}{Of(on => on.Seals),7:0.0}";
        }
        var last = months.Select(month => month[^1]).ToArray();
        var stocks = MasterTables.Shared.Rows<xd.HomeItem.DataInfo>().Where(material => material.GetViewKey() != 0)
            .Select(material => MasterTables.Shared.Of<dg.item.DataInfo>().CodeOf(material.index)!)
            .Select(code => KeyValuePair.Create(code, (int)last.Average(on => on.Materials.GetValueOrDefault(code)))).ToArray();
        yield return $"  more than 100 left: {Report.List(stocks.Where(stock => stock.Value > 100).OrderByDescending(stock => stock.Value))}";
        yield return $"  none left: {string.Join(", ", stocks.Where(stock => stock.Value == 0).Select(stock => stock.Key))}";
        yield return $"  half of them never came through: {string.Join(' ', OnTheMap.Where(dungeon => last.Count(on => on.Open.Contains(dungeon)) * 2 > accounts))}";
        yield return $"  grown by: {Report.List(last.SelectMany(on => on.Changes).GroupBy(change => change.Key).Select(alike => KeyValuePair.Create(alike.Key, alike.Sum(change => change.Value) / accounts)))}";
    }

    static Evening[] Play(int days, uint number)
    {
        var account = new Account();
        var chance = new Random((int)number);
        var evenings = new Evening[days];
        for (int day = 0; day < days; day++)
        {
            var (earned, spent) = (account.Ledger.Earned, account.Ledger.Spent);
            account.Wake(first.AddDays(day), chance);
            Spend(account, () => (uint)chance.Next());
            evenings[day] = Sum(account, day, earned, spent);
        }
        return evenings;
    }

    /// <summary>Goes out as long as there is stamina: on in the story, then wherever nobody has been, then where there is most to learn.</summary>
    static void Spend(Account account, Func<uint> draw)
    {
        int stamina = account.Stamina;
        var defeats = new Dictionary<Dungeon, int>();
        while (Choose(account, stamina, dungeon => defeats.GetValueOrDefault(dungeon) < Patience) is { } dungeon)
        {
            stamina -= dungeon.Data()!.Stamina;
            if (!account.Play(dungeon, draw()).IsClear) defeats[dungeon] = defeats.GetValueOrDefault(dungeon) + 1;
        }
    }

    static Dungeon? Choose(Account account, int stamina, Func<Dungeon, bool> isWorthIt)
    {
        var near = OnTheMap.Where(dungeon => dungeon.Data()!.Stamina <= stamina && isWorthIt(dungeon)).ToArray();
        if (account.Next is { } next && next.Data()!.Stamina <= stamina && isWorthIt(next)) return next;
        double level = account.Level;
        bool HasCleared(Dungeon dungeon) => account.Player.Progress.HasCleared(dungeon.Data()!);
        return near.Where(dungeon => dungeon.Level <= level && !HasCleared(dungeon)).OrderBy(dungeon => dungeon.Level).FirstOrDefault(account.CanEnter)
            ?? near.Where(HasCleared).OrderByDescending(dungeon => dungeon.Level).FirstOrDefault(account.CanEnter);
    }

    /// <summary>Others are for newcomers, come once by themselves, or have to be discovered.</summary>
    static IEnumerable<Dungeon> OnTheMap => GameTables.Shared.Dungeons.Where(dungeon =>
        dungeon.Data() is { TutorialMode: 0, Stamina: > 0 } row && MasterTables.Shared.Row<world.area.DataInfo>(row.AreaId)!.WorldId != 0);

    static Evening Sum(Account account, int day, int earned, int spent)
    {
        var (player, ledger, members) = (account.Player, account.Ledger, account.Members);
        return new(day, account.Level, members.Max(member => member.MostLevel), account.HomeLevel, player.Progress.Dungeons.Values.Count(record => record.Clears > 0),
            player.Progress.ClassLevels.Sum(bits => System.Numerics.BitOperations.PopCount(bits)),
            members.Count(member => member.Character.Gear[KorvoConst.ItemEquipMethod.Accessory] != 0), ledger.Earned - earned, ledger.Spent - spent,
            player.Purse.Money[(int)MoneySlot.Money], player.Purse.Money[(int)MoneySlot.Junk], ledger.Changes.GetValueOrDefault("Crafting"),
            ledger.Changes.GetValueOrDefault("ItemAwakening"), new Dictionary<string, int>(player.Purse.Materials), new Dictionary<string, int>(ledger.Changes),
            OnTheMap.Where(dungeon => !player.Progress.HasCleared(dungeon.Data()!)).ToHashSet());
    }
}
