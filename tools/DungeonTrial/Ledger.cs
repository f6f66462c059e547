using Quorlane.GameCore;
using Quorlane.GameCore.Growth;
using Quorlane.Records;

namespace Quorlane.DungeonTrial;

/// <summary>What a player earned, spent and made, as an account book has it.</summary>
sealed class Ledger(Player player)
{
    public int Earned { get; private set; }
    public int Spent { get; private set; }
    /// <summary>How often each way to grow was gone.</summary>
    public Dictionary<string, int> Changes { get; } = [];

    int Money => player.Purse.Money[(int)MoneySlot.Money];

    public T Watch<T>(Func<T> step)
    {
        int before = Money;
        var result = step();
        if (Money > before) Earned += Money - before;
        else Spent += before - Money;
        return result;
    }

    /// <returns>Whether it could be done.</returns>
    public bool Do(Change change)
    {
        if (Watch(change.Execute) != Const.ResultCode.NoError) return false;
        string sort = change.GetType().Name;
        Changes[sort] = Changes.GetValueOrDefault(sort) + 1;
        return true;
    }
}
