using Quorlane.Client.Backend;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;

namespace Quorlane.Client.Features.Gacha;

/// <summary>The lotteries that are paid in the same way, in the order in which they are shown.</summary>
public sealed class UiaCachePaymentProductGacha
{
    /// <summary>What all of them can give, by the names of the sets.</summary>
    readonly Dictionary<string, SkJsonNode> itemSetDict = [];

    public List<CGachaSet> GachaSetList { get; private set; } = [];

    public void Clear()
    {
        GachaSetList.Clear();
        itemSetDict.Clear();
    }

    /// <summary>Single draws and ten at once, a lottery each for those that belong together. What is sold out is left out, and so is what nobody can show.</summary>
    public void Set(SkJsonNode sjn) => GachaSetList = [.. Read(sjn).Where(product => !product.IsLimitOver && (product.IsSingleGacha || product.IsTenTimesGacha))
        .GroupBy(product => product.GroupKey)
        .Select(group => CGachaSet.Of(group.LastOrDefault(product => product.IsSingleGacha), group.LastOrDefault(product => product.IsTenTimesGacha)))
        .OfType<CGachaSet>().OrderBy(set => set.GachaCtrl.SortId)];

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

    /// <param name="vcCode">A currency that counts draws.</param>
    public bool HasTarget(int vcCode) => GachaSetList.Exists(set => set.GachaCtrl.VcType == vcCode);

    static IEnumerable<CProduct> Read(SkJsonNode sjn) => sjn["products"].Select(product => new CProduct(product));

    /// <summary>A lottery: one draw, ten at once, or both.</summary>
    public sealed class CGachaSet
    {
        const string Permanent = "NORMAL_";

        CProduct.CItemSet? _ProbabilityAll, _ProbabilityFixed;

        public CProduct? Single { get; set; }
        public CProduct? TenTimes { get; set; }
        public required SkMasterData.CMstGachaCtrl GachaCtrl { get; set; }

        public IEnumerable<CProduct> Products => new[] { Single, TenTimes }.OfType<CProduct>();

        /// <summary>Always open.</summary>
        public bool IsNormal => Products.FirstOrDefault()?.Description?.StartsWith(Permanent, StringComparison.Ordinal) == true;
        /// <summary>Drawn again and again, until the player likes what they see.</summary>
        public bool IsRedraw => GachaCtrl.Redrawable;
        public bool IsDungeonClearRestricted => GachaCtrl.IsShut;

        /// <summary>None when there is no row that tells how it looks.</summary>
        public static CGachaSet? Of(CProduct? single, CProduct? tenTimes) => SkMasterData.Instance.GetGachaCtrl((single ?? tenTimes)?.GroupKey ?? 0) is { } row
            ? new() { Single = single, TenTimes = tenTimes, GachaCtrl = row } : null;

        public HashSet<string> GetItemSetNameForApiSetAll() => [.. Products.SelectMany(product => product.ItemSetNameForApi)];

        /// <summary>Everything that one draw can give.</summary>
        public CProduct.CItemSet? GetProbabilityAll() => _ProbabilityAll ??= Find(Products.FirstOrDefault(), "_all");

        /// <summary>What the draws give of which ten at once have some for sure.</summary>
        public CProduct.CItemSet? GetProbabilityFixed() => _ProbabilityFixed ??= Find(TenTimes, "_fixed");

        static CProduct.CItemSet? Find(CProduct? product, string ending) =>
            product?.GetItemSets().LastOrDefault(set => set.Key.EndsWith(ending, StringComparison.Ordinal)).Value;
    }
}
