using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Lists;
using CItem = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct.CItemSet.CItem;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

/// <summary>The screen that presents the characters that a lottery features.</summary>
public sealed class GroundGachaCatalog : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    SkillExplanationSkillWindowUI? skillExplanationSkillWindowUI_;

    public PoolBehaviour poolBehaviour_ { get; set; } = null!;
    public ScrollListBehaviour scrollListBehaviour_ { get; set; } = null!;
    public SceneObject ExplanationPos { get; set; } = null!;

    protected override bool IsThere(FrameOption opt) => opt.Param is GroundGachaTop.GachaBannerItem;

    public override void OnInitializeFrame(FrameOption opt) =>
        skillExplanationSkillWindowUI_ = SkillExplanationSkillWindowUI.CreateUI(ExplanationPos, "SkillExplanationSkillWindowUI", chaseTocuhPointEnable: true);

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(GACHA_CATALOG__CAPTION).Get();
        opt.BGM = "BGM_GACHA";
        opt.Particle = FrameParticleType.Ash;
        var lottery = ((GroundGachaTop.GachaBannerItem)opt.Param!).data;
        // The address of the screen tells whether to show the prizes of usual draws or of guaranteed ones.
        var prizes = opt.GetStringParam("type", "") == "single" ? lottery.GetProbabilityAll() : lottery.GetProbabilityFixed();
        var featuredPrizes = lottery.GachaCtrl.PickupCreatures.SelectMany(PrizesWith);
        scrollListBehaviour_.SetItems(featuredPrizes.OrderByDescending(RarityOf).ToList());
        if (!opt.IsBack) scrollListBehaviour_.ScrollView.NormalizedPosition = new(0, 1);

        IEnumerable<CItem> PrizesWith(int character) => prizes?.Items.Where(prize => prize.GetIndex() == character) ?? [];
    }

    static int RarityOf(CItem item) => int.TryParse(item.GroupKey, out int rarity) ? rarity : 0;

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = poolBehaviour_.Create(scrollListBehaviour_.ScrollView.Content, active: true).Get<GachaCharacterCatalogImpl>()!;
        row.Show(LotteryCharacter.Read(((CItem)item.Data!).GetIndex()), skill => skillExplanationSkillWindowUI_?.Open(DetailSkillIconAllUI.GetGroupParam(skill)));
        return row.Object;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => poolBehaviour_.Release(item.Obj!);
}
