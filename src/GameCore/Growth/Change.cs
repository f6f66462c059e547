using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>What a change costs. Materials are told by their codes.</summary>
sealed record Price(int Money = 0, int Junk = 0)
{
    public IReadOnlyList<(string Code, int Count)> Materials { get; init; } = [];
}

/// <summary>
/// A way to grow between runs. Asking for the price and the outcome changes nothing; the execution asks again, takes the price and then changes
/// everything at once.
/// </summary>
abstract class Change(Player player)
{
    protected Player Player => player;

    public virtual Price Price => new();

    /// <summary>What stands in the way besides the price. The target's own state comes first.</summary>
    protected abstract ResultCode Hindrance { get; }

    /// <summary>The codes for a player who lacks materials, money or junk points.</summary>
    protected virtual (ResultCode Material, ResultCode Money, ResultCode Junk) Debts => default;

    protected abstract void Apply();

    public ResultCode Check() => Hindrance is var hindrance and not ResultCode.NoError ? hindrance : Debt;

    public ResultCode Execute()
    {
        var code = Check();
        if (code != ResultCode.NoError) return code;
        var price = Price;
        foreach (var (material, count) in price.Materials) Player.Purse.Materials[material] -= count;
        Player.Earn(MoneySlot.Junk, -price.Junk);
        Player.Pay(price.Money);
        Apply();
        return code;
    }

    ResultCode Debt
    {
        get
        {
            var price = Price;
            if (price.Materials.Any(material => Player.Purse.Materials.GetValueOrDefault(material.Code) < material.Count)) return Debts.Material;
            if (Player.Purse.Money[(int)MoneySlot.Junk] < price.Junk) return Debts.Junk;
            return Player.Purse.Money[(int)MoneySlot.Money] < price.Money ? Debts.Money : ResultCode.NoError;
        }
    }
}
