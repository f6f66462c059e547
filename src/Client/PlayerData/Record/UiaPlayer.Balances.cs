using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

// The player's balances in the currencies that the server manages.
public sealed partial class UiaPlayer
{
    readonly List<CVirtualCurrency> _Balances = [];

    /// <summary>Returns the balance in premium currency; null until the server has sent it.</summary>
    public CVirtualCurrency? GetVestrel() => GetBrennikEventPoint(SkConst.VIRTUAL_CURRENCY_MAIN);

    /// <summary>Returns the balance in a currency; null if the server has not sent it.</summary>
    /// <param name="vc">The id of the currency.</param>
    public CVirtualCurrency? GetBrennikEventPoint(int vc)
    {
        // Use a plain loop without allocations, because the header of the hub calls this in each frame.
        foreach (var balance in _Balances)
            if (balance.Id == vc) return balance;
        return null;
    }

    /// <summary>Takes over the balances in a reply of the server.</summary>
    /// <param name="sjn">Any reply of the server. Most replies contain some of the balances.</param>
    public void SetVirtualCurrency(SkJsonNode sjn)
    {
        if (!sjn.Contains("balances")) return;
        foreach (var row in sjn["balances"])
        {
            var balance = row.As<CVirtualCurrency>();
            _Balances.RemoveAll(oldBalance => oldBalance.Id == balance.Id);
            _Balances.Add(balance);
        }
    }

    public sealed class CVirtualCurrency
    {
        public int Id { get; private set; }
        public string? Name { get; private set; }
        public int Free { get; private set; }
        public int Paid { get; private set; }
        public int Total { get; private set; }
    }
}
