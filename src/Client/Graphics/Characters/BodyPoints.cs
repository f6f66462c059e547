using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Finds points of a figure's body, such as the head and the hands. The game core, effects and signs use them.</summary>
sealed class BodyPoints(SceneObject figure, GraphicsSystem.CharacterDatabaseParameter look)
{
    /// <summary>The names of all points, in the order in which the game core receives them.</summary>
    public static readonly string[] All = ["PG_root", "PG_Neck", "PT_Weapon", "PT_WeaponEx", "Head", "Center", "Mouth", "PT_R_Hand", "PT_L_Hand",
        "EX_SP1", "EX_SP2", "EX_SP3"];

    /// <summary>The point above the head where signs float.</summary>
    const string Crown = "EX_SP1";

    readonly Dictionary<string, SceneObject?> bones = All.ToDictionary(name => name, figure.Find);
    readonly Box room = Models.RoomOf(figure);
    /// <summary>The distance from the head bone to the highest point of the resting body, in the figure's own units.</summary>
    readonly float rise = MathF.Max(0, Models.RoomOf(figure).Max.Y - figure.FromWorld((figure.Find("Head") ?? figure).WorldPosition).Y);

    // Where the head and the mouth are, measured from the neck. At (0, 0, 0) the figure's own bones are used instead.
    public Vector3 Head { get; set; } = look.vNullHeadOffset;
    public Vector3 Mouth { get; set; } = look.vNullMouthOffset;

    SceneObject Ground => bones["PG_root"] ?? figure;
    SceneObject Neck => bones["PG_Neck"] ?? Ground;

    /// <summary>Returns the bone itself, so that objects can be attached to it; null if the body lacks it.</summary>
    public SceneObject? FindBone(string name) => bones.GetValueOrDefault(name);

    /// <summary>Returns where a point is in the world. Bodies that lack the bone get a point close to where it would be.</summary>
    public Vector3 Find(string name) => name switch
    {
        "Head" when Head != default => Vector3.Transform(Head, Neck.ToWorld),
        "Mouth" when Mouth != default => Vector3.Transform(Mouth, Neck.ToWorld),
        Crown => Find("Head") + Vector3.UnitY * rise * figure.WorldScale.Y,
        "Center" => (Ground.WorldPosition + Find("Head")) / 2,
        _ when bones.GetValueOrDefault(name) is { } bone => bone.WorldPosition,
        "Head" or "Mouth" => Neck.WorldPosition,
        "PT_R_Hand" or "PT_Weapon" => Side(room.Max.X),
        "PT_L_Hand" or "PT_WeaponEx" => Side(room.Min.X),
        _ => Ground.WorldPosition,
    };

    /// <summary>Returns a point at the side of the body, for figures without hands.</summary>
    Vector3 Side(float x) => ToWorld(new(x, room.Center.Y, room.Center.Z));
    Vector3 ToWorld(Vector3 place) => Vector3.Transform(place, figure.ToWorld);
}
