using Quorlane.Client.Characters.Widgets;

namespace Quorlane.Client.Items;

/// <summary>Shows the stars and the level of an item, and the terrain in which it is strongest.</summary>
public sealed class ItemDetailBaseParamAttr : Component
{
    public RarityUI Stars { get; set; } = null!;
    public SceneObject levelPatternNormal_ { get; set; } = null!;
    public Label Level { get; set; } = null!;
    public Label MaxLevel { get; set; } = null!;
    public SceneObject areaObject_ { get; set; } = null!;
    public Image AreaIcon { get; set; } = null!;
    public Label AreaName { get; set; } = null!;

    /// <param name="isLimitBreak">Whether the stars look as they will after a limit break.</param>
    public void ValueSet(Item item, bool isLimitBreak = false)
    {
        string starKind = StarKindOf(item, isLimitBreak);
        Stars.SetRarity(item.IsNoRarity ? 0 : item.Rarity);
        foreach (var star in Stars.rarityImgList_) star.Sprite = IconManager.GetUiICon($"Ui_Icon_ItemIconStar_{starKind}");
        // levelPatternNormal_ contains the level. Rings have none.
        levelPatternNormal_.Active = item.IsEquipmentItem && item.KindIndex != dg.item.kind.Index.RING;
        Level.Text = $"{item.Level}";
        MaxLevel.Text = $"/{item.MaxLevel}";
        AreaSet(item.TerrainIndex);
    }

    static string StarKindOf(Item item, bool isLimitBreak)
    {
        if (item.IsLimitBreak || isLimitBreak) return "LimitBreak";
        return item.UpperLevel < 1 ? "Normal" : "Awakening";
    }

    public void AreaSet(dg.terrain.Index terrain)
    {
        areaObject_.Active = terrain != 0;
        if (terrain == 0) return;
        AreaIcon.Sprite = IconManager.GetUiICon($"Ui_Icon_ItemAreaIcon_{terrain}");
        AreaName.Text = GameData.Instance.GetTerrainName(terrain);
    }
}
