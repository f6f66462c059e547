using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Where the places of somebody's body are that the game core, effects and signs know.</summary>
sealed class BodyPoints(SceneObject figure, GraphicsSystem.CharacterDatabaseParameter look)
{
    /// <summary>In the order in which the game core hears of them.</summary>
    public static readonly string[] All = ["PG_root", "PG_Neck", "PT_Weapon", "PT_WeaponEx", "Head", "Center", "Mouth", "PT_R_Hand", "PT_L_Hand",
        "EX_SP1", "EX_SP2", "EX_SP3"];

    /// <summary>What floats over the head.</summary>
    const string Crown = "EX_SP1";

    readonly Dictionary<string, SceneObject?> bones = All.ToDictionary(name => name, figure.Find);
    readonly Box room = Models.RoomOf(figure);
    /// <summary>How far the resting body reaches above the middle of its head.</summary>
    readonly float rise = MathF.Max(0, Models.RoomOf(figure).Max.Y - figure.FromWorld((figure.Find("Head") ?? figure).WorldPosition).Y);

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
        Crown => Find("Head") + Vector3.UnitY * rise * figure.WorldScale.Y,
        "Center" => (Ground.WorldPosition + Find("Head")) / 2,
        _ when bones.GetValueOrDefault(name) is { } bone => bone.WorldPosition,
        "Head" or "Mouth" => Neck.WorldPosition,
        "PT_R_Hand" or "PT_Weapon" => Side(room.Max.X),
        "PT_L_Hand" or "PT_WeaponEx" => Side(room.Min.X),
        _ => Ground.WorldPosition,
    };

    /// <summary>Whoever has no hands has something there as well.</summary>
    Vector3 Side(float x) => ToWorld(new(x, room.Center.Y, room.Center.Z));
    Vector3 ToWorld(Vector3 place) => Vector3.Transform(place, figure.ToWorld);
}
