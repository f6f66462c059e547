namespace Quorlane.Client.Items;

/// <summary>A button for each terrain, named by it. Those to which an item cannot awaken are off.</summary>
public sealed class ItemDetailBaseSelectArea : Component
{
    public SceneObject[] areaButtons_ { get; set; } = [];

    public static dg.terrain.Index TerrainOf(SceneObject button) => Enum.Parse<dg.terrain.Index>(button.Name);

    /// <param name="possible">By the terrains' numbers, 0 for those that are not.</param>
    public void Setup(byte[] possible, dg.terrain.Index chosen)
    {
        foreach (var button in areaButtons_)
        {
            var terrain = TerrainOf(button);
            button.Get<Button>()!.Interactable = possible[(int)terrain] != 0;
            button.FindPath("Chosen")!.Active = terrain == chosen;
        }
    }
}
