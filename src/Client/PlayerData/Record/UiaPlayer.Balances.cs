using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

// Money that the server keeps.
public sealed partial class UiaPlayer
{
    readonly List<CVirtualCurrency> _Balances = [];

    /// <summary>The player's premium currency; none until the server has told it.</summary>
    public CVirtualCurrency? GetVestrel() => GetBrennikEventPoint(SkConst.VIRTUAL_CURRENCY_MAIN);

    /// <param name="vc">The number of a currency.</param>
    public CVirtualCurrency? GetBrennikEventPoint(int vc)
    {
        // The header asks in every frame, so nothing is allocated here.
        foreach (var balance in _Balances)
            if (balance.Id == vc) return balance;
        return null;
    }

    /// <param name="sjn">Any reply of the server. Most tell what the player has now, at least of some currencies.</param>
    public void SetVirtualCurrency(SkJsonNode sjn)
    {
        if (!sjn.Contains("balances")) return;
        foreach (var told in sjn["balances"])
        {
            var balance = told.As<CVirtualCurrency>();
            _Balances.RemoveAll(known => known.Id == balance.Id);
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
