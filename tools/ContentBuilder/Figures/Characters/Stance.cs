using System.Numerics;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>The pose of an arm and its hand in a standing picture. "Behind" means that the body hides the hand.</summary>
readonly record struct ArmPose(Vector2 Elbow, Vector2 Wrist, string Hand, float HandTurn, bool Behind = false)
{
    public static ArmPose Of(string name) => name switch
    {
        "down" => new(new(86, 406), new(97, 474), "relaxed", -8),
        "hip" => new(new(120, 402), new(66, 458), "fist", -60, true),
        "chest" => new(new(98, 414), new(34, 396), "fist", -106),
        "hold" => new(new(100, 406), new(136, 444), "grip", 75),
        "wave" => new(new(118, 384), new(146, 322), "relaxed", 170),
        _ => throw new FormatException($"There is no arm pose \"{name}\"."),
    };
}

/// <summary>
/// How a figure stands in its picture. Both arms are given as if they were on the right side of the picture. "Sway" is how far the hips are shifted, and
/// "Apart" how far the feet are apart.
/// </summary>
sealed record Stance(ArmPose Right, ArmPose Left, float Sway = 7, float Apart = 14, float HeadTilt = -3)
{
    /// <summary>Reads a stance such as "hip/down": first the pose of the figure's right arm, then that of its left.</summary>
    public static Stance Of(string name)
    {
        string[] arms = name.Split('/');
        return new(ArmPose.Of(arms[0]), ArmPose.Of(arms[^1]));
    }

    /// <summary>Returns the pose of an arm. Side 1 is the figure's own left, which is on the right of the picture.</summary>
    public ArmPose Arm(int side)
    {
        var arm = side < 0 ? Right : Left;
        var mirror = new Vector2(side, 1);
        return arm with { Elbow = arm.Elbow * mirror, Wrist = arm.Wrist * mirror };
    }
}
