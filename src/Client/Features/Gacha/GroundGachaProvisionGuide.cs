using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using CItemSet = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct.CItemSet;

namespace Quorlane.Client.Features.Gacha;

/// <summary>The screen that lists what a lottery can give and how likely it is, or how much is left in its box.</summary>
public sealed class GroundGachaProvisionGuide : FrameBase, IUpdate
{
    const int UsualTab = 0, GuaranteedTab = 1, HighestRarity = 7, FramesToLayOut = 5, OutOfSight = 5000;

    /// <summary>The number of frames until the lists become visible, because their rows must be placed first.</summary>
    int framesUntilVisible;
    GroundGachaTop.GachaBannerItem? gachaSet;
    UiaCacheLotBox.CLotBox? lotBox;
    CItemSet? prizesOfUsualDraws, prizesOfGuaranteedDraws;

    /// <summary>The texts that tell how likely each rarity is, from rarity 1 on.</summary>
    public Label[] rarityRateTextArray { get; set; } = [];
    public ScrollView singleScrollRect_ { get; set; } = null!;
    public SceneObject singleContent_ { get; set; } = null!;
    public ScrollView confirmScrollRect_ { get; set; } = null!;
    public SceneObject confirmContent_ { get; set; } = null!;
    public SceneObject provisionItem_ { get; set; } = null!;
    public SceneObject Lists { get; set; } = null!;
    public Label TitleText_ { get; set; } = null!;
    public Label InfoText_ { get; set; } = null!;
    public Label BoxAmountText_ { get; set; } = null!;
    public SceneObject Realitys { get; set; } = null!;
    public CommonTab tab_ { get; set; } = null!;

    protected override bool IsThere(FrameOption opt) => opt.Param is object?[] and [GroundGachaTop.GachaBannerItem, ..];

    public override void OnStartFrame(FrameOption opt)
    {
        opt.BGM = "BGM_GACHA";
        opt.InfoButtonEntry = "LIST_GACHA";
        // The calling screen passes the lottery and, if it draws from a box, the box.
        if (!opt.IsBack && opt.Param is object?[] passed && passed.FirstOrDefault() is GroundGachaTop.GachaBannerItem lottery)
        {
            var box = passed.ElementAtOrDefault(1) as UiaCacheLotBox.CLotBox;
            Fill(lottery, box);
        }
        // Keep the lists off the screen until their rows are placed. Update brings them back after these frames.
        framesUntilVisible = FramesToLayOut;
        Lists.Rect!.AnchoredPosition = new(OutOfSight, 0);
    }

    public void Update()
    {
        if (framesUntilVisible == 0) return;
        framesUntilVisible--;
        if (framesUntilVisible == 0) Lists.Rect!.AnchoredPosition = default;
    }

    public void OnSetSingleTab() => ChangeProbabilityList(UsualTab);
    public void OnSetConfirmTab() => ChangeProbabilityList(GuaranteedTab);

    void Fill(GroundGachaTop.GachaBannerItem lottery, UiaCacheLotBox.CLotBox? box)
    {
        gachaSet = lottery;
        lotBox = box;
        prizesOfUsualDraws = lottery.IsBox ? null : lottery.data.GetProbabilityAll();
        prizesOfGuaranteedDraws = lottery.IsBox ? null : lottery.data.GetProbabilityFixed();
        ShowHeading(lottery.IsBox);
        tab_.SetTabVisible(GuaranteedTab, prizesOfGuaranteedDraws != null);
        SetProbabilityList(singleContent_, prizesOfUsualDraws);
        SetProbabilityList(confirmContent_, prizesOfGuaranteedDraws);
        if (lotBox != null) SetInBoxList(lotBox);
        singleScrollRect_.NormalizedPosition = new(0, 1);
        confirmScrollRect_.NormalizedPosition = new(0, 1);
        ChangeProbabilityList(UsualTab);
    }

    void ShowHeading(bool isBox)
    {
        TitleText_.Text = Words.Of(isBox ? GACHA_GUIDE__TITLE_BOX : GACHA_GUIDE__TITLE);
        InfoText_.Text = Words.Of(isBox ? GACHA_GUIDE__INFO_BOX : GACHA_GUIDE__INFO);
        // Show the probabilities ("Realitys") only for a lottery without a box.
        Realitys.Active = !isBox;
        tab_.Object.Active = !isBox;
        BoxAmountText_.Object.Active = isBox;
    }

    void ChangeProbabilityList(int tab)
    {
        tab_.SetTabNumber(tab);
        singleScrollRect_.Object.Active = tab == UsualTab;
        confirmScrollRect_.Object.Active = tab == GuaranteedTab;
        var prizes = tab == UsualTab ? prizesOfUsualDraws : prizesOfGuaranteedDraws;
        var rateByRarity = prizes?.ProbabilityPerGroupKey ?? [];
        foreach (var (i, text) in rarityRateTextArray.Index())
        {
            int rarity = i + 1;
            text.Text = rateByRarity.GetValueOrDefault($"{rarity}") ?? Words.Of(GACHA_GUIDE__TEXT_RATE, ("n0", 0));
        }
    }

    /// <summary>Lists the prizes by rarity, the highest first. Prizes without a rarity are listed with those of rarity 1.</summary>
    void SetProbabilityList(SceneObject content, CItemSet? set)
    {
        Clear(content);
        if (set == null) return;
        for (int rarity = HighestRarity; rarity > 0; rarity--)
        {
            var items = set.Items.Where(item => RarityOf(item) == rarity).ToList();
            if (items.Count > 0) Add(content).Set(rarity, items, gachaSet!.data.GachaCtrl.PickupCreatures);
        }

        static int RarityOf(CItemSet.CItem item) => int.TryParse(item.GroupKey, out int rarity) ? Math.Max(1, rarity) : 1;
    }

    void SetInBoxList(UiaCacheLotBox.CLotBox box)
    {
        Add(singleContent_).SetInBox(box);
        BoxAmountText_.Text = Words.Of(GACHA_GUIDE__TEXT_BOX_LEFT, ("n0", box.RestAll), ("n1", box.NormAll));
    }

    GachaProvisionItem Add(SceneObject content)
    {
        var row = provisionItem_.Copy(content);
        row.Active = true;
        return row.Get<GachaProvisionItem>()!;
    }

    static void Clear(SceneObject content)
    {
        foreach (var row in content.Children.ToArray()) row.Destroy();
    }
}
