namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows the terrain on which a character is at its best.</summary>
public sealed class AttributeUI : Component
{
    public Image img_ { get; set; } = null!;
    public Label text_ { get; set; } = null!;
    /// <summary>A glow that is visible if the dungeon has this terrain.</summary>
    public SceneObject terrainEffect_ { get; set; } = null!;

    public static AttributeUI? CreateUI(SceneObject parentObj, string uiName) => MenuTemplate.Replace<AttributeUI>(parentObj, uiName);

    public void SetTerrainVisible(bool isActive) => terrainEffect_.Active = isActive;

    public void SetAttribute(dg.terrain.Index index)
    {
        img_.Object.Active = text_.Object.Active = index != dg.terrain.Index.NONE;
        if (index == dg.terrain.Index.NONE) return;
        img_.Sprite = IconManager.GetTerrainIcon(index);
        text_.Text = GameData.Instance.GetTerrainName(index);
    }
}
