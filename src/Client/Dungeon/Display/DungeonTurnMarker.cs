using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Dungeon;

/// <summary>A mark over a model. It shows whether the model acts now, and whether it acts more than once.</summary>
public sealed class DungeonTurnMarker : Component
{
    const int StateBits = 0xF, EnemyBit = 0x10, ActsOnce = 1, ActsOften = 2;

    public Image Marker { get; set; } = null!;
    public SceneObject imageActive_ { get; set; } = null!;
    public SceneObject imageRapid_ { get; set; } = null!;

    /// <param name="state"><see cref="ActsOnce"/> or <see cref="ActsOften"/>; 0 hides the mark. For a foe, <see cref="EnemyBit"/> is set as well.</param>
    public void SetMarker(int state, ModelBase target)
    {
        // Keep this marker over the model for as long as the model exists.
        Get<OverModel>()!.Show(target, seconds: null);
        // The lowest bits say how often the model acts in this round: once, or several times. If they are 0, there is no mark.
        int turnState = state & StateBits;
        Marker.Object.Active = turnState != 0;
        bool isFoe = (state & EnemyBit) != 0;
        Marker.Color = Theme.Color(isFoe ? "coral" : "teal");
        imageActive_.Active = turnState == ActsOnce;
        imageRapid_.Active = turnState == ActsOften;
    }
}
