using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Where the places of somebody's body are that the game core, effects and signs know.</summary>
sealed class BodyPoints(SceneObject figure, GraphicsSystem.CharacterDatabaseParameter look)
{
    /// <summary>In the order in which the game core hears of them.</summary>
    public static readonly string[] All = ["PG_root", "PG_Neck", "PT_Weapon", "PT_WeaponEx", "Head", "Center", "Mouth", "PT_R_Hand", "PT_L_Hand",
        "EX_SP1", "EX_SP2", "EX_SP3"];

    readonly Dictionary<string, SceneObject?> bones = All.ToDictionary(name => name, figure.Find);

    // From the neck. Without them the figure's own bones tell.
    public Vector3 Head { get; set; } = look.vNullHeadOffset;
    public Vector3 Mouth { get; set; } = look.vNullMouthOffset;

    SceneObject Ground => bones["PG_root"] ?? figure;
    SceneObject Neck => bones["PG_Neck"] ?? Ground;

    /// <summary>The bone itself, for what hangs from it; none where the body lacks it.</summary>
    public SceneObject? FindBone(string name) => bones.GetValueOrDefault(name);

    public Vector3 Find(string name) => name switch
    {
        "Head" when Head != default => Vector3.Transform(Head, Neck.ToWorld),
        "Mouth" when Mouth != default => Vector3.Transform(Mouth, Neck.ToWorld),
        "Center" => (Ground.WorldPosition + Find("Head")) / 2,
        _ => (bones.GetValueOrDefault(name) ?? (name is "Head" or "Mouth" ? Neck : Ground)).WorldPosition,
    };
}
