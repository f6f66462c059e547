namespace Quorlane.Client.Items;

/// <summary>The buttons with which the player chooses a terrain for an awakening. Each is named after its terrain.</summary>
public sealed class ItemDetailBaseSelectArea : Component
{
    public SceneObject[] areaButtons_ { get; set; } = [];

    public static dg.terrain.Index TerrainFromName(SceneObject button) => Enum.Parse<dg.terrain.Index>(button.Name);

    /// <param name="possible">Tells for each <c>dg.terrain.Index</c> whether the item can awaken for this terrain: 0 for no, any other value for yes.</param>
    public void Setup(byte[] possible, dg.terrain.Index chosen)
    {
        foreach (var button in areaButtons_)
        {
            var terrain = TerrainFromName(button);
            bool isPossible = possible[(int)terrain] != 0;
            button.Get<Button>()!.Interactable = isPossible;
            button.FindPath("Chosen")!.Active = terrain == chosen;
        }
    }
}
