using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Dungeon;

/// <summary>A mark over a model. It shows whether the model acts now, and whether it acts more than once.</summary>
public sealed class DungeonTurnMarker : Component
{
    const int StateBits = 0xF, EnemyBit = 0x10, Active = 1, Rapid = 2;

    public Image Marker { get; set; } = null!;
    public SceneObject imageActive_ { get; set; } = null!;
    public SceneObject imageRapid_ { get; set; } = null!;

    /// <param name="state"><see cref="Active"/> or <see cref="Rapid"/>; 0 hides the mark. For a foe, <see cref="EnemyBit"/> is set as well.</param>
    public void SetMarker(int state, ModelBase target)
    {
        Get<OverModel>()!.Show(target, seconds: null);
        // The lowest bits say whether the model acts once (Active) or more than once (Rapid). 0 means neither.
        int turns = state & StateBits;
        Marker.Object.Active = turns != 0;
        Marker.Color = Theme.Color((state & EnemyBit) != 0 ? "coral" : "teal");
        imageActive_.Active = turns == Active;
        imageRapid_.Active = turns == Rapid;
    }
}
