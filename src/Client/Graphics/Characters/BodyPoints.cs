using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Finds points of a figure's body, such as the head and the hands. The game core, effects and mood signs use them.</summary>
sealed class BodyPoints(SceneObject figure, GraphicsSystem.CharacterDatabaseParameter look)
{
    /// <summary>The names of all points, in the order in which the game core receives them.</summary>
    public static readonly string[] Names = ["PG_root", "PG_Neck", "PT_Weapon", "PT_WeaponEx", "Head", "Center", "Mouth", "PT_R_Hand", "PT_L_Hand",
        "EX_SP1", "EX_SP2", "EX_SP3"];

    /// <summary>The point above the head where mood signs float.</summary>
    const string AboveHead = "EX_SP1";

    readonly Dictionary<string, SceneObject?> bones = Names.ToDictionary(name => name, figure.Find);
    readonly Box body = Models.BoundsOf(figure);
    /// <summary>How far the body extends above its head bone, in the figure's own units.</summary>
    readonly float heightAboveHead = MathF.Max(0, Models.BoundsOf(figure).Max.Y - figure.FromWorld((figure.Find("Head") ?? figure).WorldPosition).Y);

    /// <summary>The position of the head relative to the neck; (0, 0, 0) to use the position of the head bone instead.</summary>
    public Vector3 Head { get; set; } = look.vNullHeadOffset;

    /// <summary>The position of the mouth relative to the neck; (0, 0, 0) to use the position of the mouth bone instead.</summary>
    public Vector3 Mouth { get; set; } = look.vNullMouthOffset;

    SceneObject Root => bones["PG_root"] ?? figure;
    SceneObject Neck => bones["PG_Neck"] ?? Root;

    /// <summary>Returns the bone itself, so that objects can be attached to it; null if the body lacks it.</summary>
    public SceneObject? FindBone(string name) => bones.GetValueOrDefault(name);

    /// <summary>Returns the world position of a point. If the figure does not have the bone, the position is estimated.</summary>
    public Vector3 Find(string name) => name switch
    {
        "Head" when Head != default => Vector3.Transform(Head, Neck.ToWorld),
        "Mouth" when Mouth != default => Vector3.Transform(Mouth, Neck.ToWorld),
        AboveHead => Find("Head") + Vector3.UnitY * heightAboveHead * figure.WorldScale.Y,
        "Center" => (Root.WorldPosition + Find("Head")) / 2,
        _ when bones.GetValueOrDefault(name) is { } bone => bone.WorldPosition,
        "Head" or "Mouth" => Neck.WorldPosition,
        "PT_R_Hand" or "PT_Weapon" => SidePoint(body.Max.X),
        "PT_L_Hand" or "PT_WeaponEx" => SidePoint(body.Min.X),
        _ => Root.WorldPosition,
    };

    /// <summary>Returns a point at the side of the body, for figures without hands.</summary>
    Vector3 SidePoint(float x) => Vector3.Transform(new Vector3(x, body.Center.Y, body.Center.Z), figure.ToWorld);
}
