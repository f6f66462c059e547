using Quorlane.Client.Backend;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;

namespace Quorlane.Client.Features.Gacha;

/// <summary>All lotteries of one kind, for example those that cost jewels.</summary>
public sealed class UiaCachePaymentProductGacha
{
    /// <summary>The sets of prizes from the server, by name.</summary>
    readonly Dictionary<string, SkJsonNode> itemSetDict = [];

    public List<CGachaSet> GachaSetList { get; private set; } = [];

    public void Clear()
    {
        GachaSetList.Clear();
        itemSetDict.Clear();
    }

    /// <summary>Reads the lotteries from the server's products, without those that the player cannot buy any more.</summary>
    public void Set(SkJsonNode sjn)
    {
        var products = Read(sjn).Where(product => !product.IsLimitOver && (product.IsSingleGacha || product.IsTenTimesGacha));
        var lotteries = products.GroupBy(product => product.GroupKey)
            .Select(group => CGachaSet.Of(group.LastOrDefault(product => product.IsSingleGacha), group.LastOrDefault(product => product.IsTenTimesGacha)));
        GachaSetList = [.. lotteries.OfType<CGachaSet>().OrderBy(set => set.GachaCtrl.SortId)];
    }

    public void SetForBox(SkJsonNode sjn)
    {
        GachaSetList.Clear();
        AddForBox(sjn);
    }

    public void AddForBox(SkJsonNode sjn) => GachaSetList.AddRange(Read(sjn).Select(box => CGachaSet.Of(box, null)).OfType<CGachaSet>());

    public void AddItemSetInfo(string key, SkJsonNode sjn) => itemSetDict[key] = sjn;

    public void AdjustItemSetInfo()
    {
        foreach (var product in GachaSetList.SelectMany(set => set.Products)) product.SetItemSetDict(itemSetDict);
    }

    public HashSet<string> GetItemSetNameForApiSetAll() => [.. GachaSetList.SelectMany(set => set.GetItemSetNameForApiSetAll())];

    /// <summary>Returns whether one of these lotteries is paid with this currency, for example with the points of an event.</summary>
    public bool HasTarget(int vcCode) => GachaSetList.Exists(set => set.GachaCtrl.VcType == vcCode);

    static IEnumerable<CProduct> Read(SkJsonNode sjn) => sjn["products"].Select(product => new CProduct(product));

    /// <summary>A lottery with its products: one for a single draw, one for ten draws at once, or both.</summary>
    public sealed class CGachaSet
    {
        const string Permanent = "NORMAL_";

        CProduct.CItemSet? _ProbabilityAll, _ProbabilityFixed;

        public CProduct? Single { get; set; }
        public CProduct? TenTimes { get; set; }
        public required SkMasterData.CMstGachaCtrl GachaCtrl { get; set; }

        public IEnumerable<CProduct> Products => new[] { Single, TenTimes }.OfType<CProduct>();

        /// <summary>Whether the lottery is always open.</summary>
        public bool IsNormal => Products.FirstOrDefault()?.Description?.StartsWith(Permanent, StringComparison.Ordinal) == true;
        /// <summary>Whether the player can draw again until he likes the result, and only then pays.</summary>
        public bool IsRedraw => GachaCtrl.Redrawable;
        public bool IsDungeonClearRestricted => GachaCtrl.IsShut;

        /// <summary>Returns a lottery; null if the server's table has no description of it.</summary>
        public static CGachaSet? Of(CProduct? single, CProduct? tenTimes)
        {
            int id = (single ?? tenTimes)?.GroupKey ?? 0;
            var description = SkMasterData.Instance.GetGachaCtrl(id);
            return description == null ? null : new() { Single = single, TenTimes = tenTimes, GachaCtrl = description };
        }

        public HashSet<string> GetItemSetNameForApiSetAll() => [.. Products.SelectMany(product => product.ItemSetNameForApi)];

        /// <summary>Returns the prizes of draws without a guaranteed rarity, with their probabilities.</summary>
        public CProduct.CItemSet? GetProbabilityAll() => _ProbabilityAll ??= Find(Products.FirstOrDefault(), "_all");

        /// <summary>Returns the prizes and probabilities of draws with a guaranteed rarity, which only exist in ten draws at once.</summary>
        public CProduct.CItemSet? GetProbabilityFixed() => _ProbabilityFixed ??= Find(TenTimes, "_fixed");

        static CProduct.CItemSet? Find(CProduct? product, string ending) =>
            product?.GetItemSets().LastOrDefault(set => set.Key.EndsWith(ending, StringComparison.Ordinal)).Value;
    }
}
