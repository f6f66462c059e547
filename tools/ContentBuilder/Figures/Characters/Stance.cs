using System.Numerics;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>Where an arm goes, and what its hand does. Behind: the hand is hidden by the body.</summary>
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

/// <summary>How the figure stands in its picture: both arms as seen on the picture's right side, the hips' swing, and how far the feet are apart.</summary>
sealed record Stance(ArmPose Right, ArmPose Left, float Sway = 7, float Apart = 14, float HeadTilt = -3)
{
    /// <summary>"hip/down": the figure's right arm, then its left.</summary>
    public static Stance Of(string name)
    {
        string[] arms = name.Split('/');
        return new(ArmPose.Of(arms[0]), ArmPose.Of(arms[^1]));
    }

    /// <summary>Side 1 is the figure's own left, on the picture's right.</summary>
    public ArmPose Arm(int side)
    {
        var arm = side < 0 ? Right : Left;
        var mirror = new Vector2(side, 1);
        return arm with { Elbow = arm.Elbow * mirror, Wrist = arm.Wrist * mirror };
    }
}
