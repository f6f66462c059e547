using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>The screen that shows how an item can awaken for each terrain, and which materials this needs.</summary>
public sealed class GroundCraftTZMaterialSelect : FrameBase
{
    public CraftAwakeElement[] Elements { get; set; } = [];

    protected override bool IsThere(FrameOption opt) => opt.Param is Item;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(GAME_MENU_CRAFT_TZ_SELECT_CAPTION).Get();
        opt.Background = FrameBackgroundType.Craft;
        opt.Particle = FrameParticleType.Fire;
        foreach (var element in Elements) element.Show((Item)opt.Param!);
    }
}

/// <summary>Shows what an item becomes if it awakens for one terrain. The scene object has the terrain's name.</summary>
public sealed class CraftAwakeElement : Component
{
    const float FaintOpacity = 0.75f;

    Item result = new();

    public ItemThumbnail resultItemThumbnail_ { get; set; } = null!;
    public Button detailButton_ { get; set; } = null!;

    dg.terrain.Index Terrain => ItemDetailBaseSelectArea.TerrainFromName(Object);

    public void Show(Item item)
    {
        Get<AwakeMaterialPane>()!.Show(item);
        // Find out whether the item can awaken for the terrain of this element.
        var awakening = GearGrowth.PreviewAwakening(item, Terrain);
        bool isPossible = awakening.CanAwakenTo(Terrain);
        result = item.Copy();
        // Show the values that the item would have after awakening.
        if (isPossible) result.ReadAwakeBaseParameterByUniqueId((int)item.XId, Terrain, upperLevel: true);
        resultItemThumbnail_.Item = result;
        resultItemThumbnail_.Object.GetOrAdd<AlphaGroup>().Alpha = isPossible ? 1 : FaintOpacity;
        Object.Active = true;
        detailButton_.Object.Active = isPossible;
    }

    public void OnDetail() => GroundMain.Instance?.OnOpenItemDetailFromCraftAwakeDetail(result, Terrain);
}
