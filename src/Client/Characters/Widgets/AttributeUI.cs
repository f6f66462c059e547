namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows the terrain on which a character is at its best.</summary>
public sealed class AttributeUI : Component
{
    public Image img_ { get; set; } = null!;
    public Label text_ { get; set; } = null!;
    /// <summary>A glow around the icon of the terrain. It is visible if the dungeon has the same terrain.</summary>
    public SceneObject terrainEffect_ { get; set; } = null!;

    public static AttributeUI? CreateUI(SceneObject parentObj, string uiName) => MenuTemplate.Replace<AttributeUI>(parentObj, uiName);

    public void SetTerrainVisible(bool isActive) => terrainEffect_.Active = isActive;

    public void SetAttribute(dg.terrain.Index index)
    {
        bool hasTerrain = index != dg.terrain.Index.NONE;
        text_.Object.Active = hasTerrain;
        img_.Object.Active = hasTerrain;
        if (!hasTerrain) return;
        img_.Sprite = IconManager.GetTerrainIcon(index);
        text_.Text = GameData.Instance.GetTerrainName(index);
    }
}
