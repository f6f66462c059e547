using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>The price of a change: money, junk points and materials, each material by its code.</summary>
sealed record Price(int Money = 0, int Junk = 0)
{
    public IReadOnlyList<(string Code, int Count)> Materials { get; init; } = [];
}

/// <summary>The base class of all ways to improve characters and items between runs. Only <see cref="Execute"/> changes anything.</summary>
abstract class Change(Player player)
{
    protected Player Player => player;

    public virtual Price Price => new();

    /// <summary>The first reason against the change, apart from its price; NoError if there is none.</summary>
    protected abstract ResultCode Hindrance { get; }

    /// <summary>The error codes for the case that the player has too few materials, too little money or too few junk points.</summary>
    protected virtual (ResultCode Material, ResultCode Money, ResultCode Junk) PriceErrors => default;

    protected abstract void Apply();

    public ResultCode Check()
    {
        var hindrance = Hindrance;
        return hindrance == ResultCode.NoError ? CheckPrice() : hindrance;
    }

    public ResultCode Execute()
    {
        var code = Check();
        if (code != ResultCode.NoError) return code;
        var price = Price;
        foreach (var (material, count) in price.Materials) Player.Purse.Materials[material] -= count;
        Player.AddMoney(MoneySlot.Junk, -price.Junk);
        Player.Pay(price.Money);
        Apply();
        return code;
    }

    ResultCode CheckPrice()
    {
        var price = Price;
        if (price.Materials.Any(material => Player.CountOf(material.Code) < material.Count)) return PriceErrors.Material;
        if (Player.Purse.Money[(int)MoneySlot.Junk] < price.Junk) return PriceErrors.Junk;
        return Player.Purse.Money[(int)MoneySlot.Money] < price.Money ? PriceErrors.Money : ResultCode.NoError;
    }
}
