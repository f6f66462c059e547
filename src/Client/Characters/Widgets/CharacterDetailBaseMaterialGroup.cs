namespace Quorlane.Client.Characters.Widgets;

/// <summary>A row of materials. Its padding is different while all slots are in use.</summary>
public sealed class CharacterDetailBaseMaterialGroup : Component
{
    public Stack LayoutGroup { get; set; } = null!;
    public SceneObject[] Items { get; set; } = [];
    public Edges DefaultPadding { get; set; }
    public Edges FullItemPadding { get; set; }

    public void Layout() => LayoutGroup.Padding = Items.All(item => item.Active) ? FullItemPadding : DefaultPadding;
}
