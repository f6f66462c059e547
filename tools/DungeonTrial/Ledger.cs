using Quorlane.GameCore;
using Quorlane.GameCore.Growth;
using Quorlane.Records;

namespace Quorlane.DungeonTrial;

/// <summary>Counts what a player has earned, spent and made.</summary>
sealed class Ledger(Player player)
{
    public int Earned { get; private set; }
    public int Spent { get; private set; }
    /// <summary>How often the player has made each type of change, by the name of its class.</summary>
    public Dictionary<string, int> Changes { get; } = [];

    int Money => player.Purse.Money[(int)MoneySlot.Money];

    public T CountMoney<T>(Func<T> step)
    {
        int before = Money;
        var result = step();
        if (Money > before) Earned += Money - before;
        else Spent += before - Money;
        return result;
    }

    /// <summary>Carries out a change, and counts it. Returns whether it was possible.</summary>
    public bool Execute(Change change)
    {
        if (CountMoney(change.Execute) != Const.ResultCode.NoError) return false;
        string sort = change.GetType().Name;
        Changes[sort] = Changes.GetValueOrDefault(sort) + 1;
        return true;
    }
}
