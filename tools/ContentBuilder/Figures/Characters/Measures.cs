namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>
/// The measures of one type of body, in units of the standing picture. y runs down from the upper edge of the picture, and x is 0 in its middle. "Torso" has
/// half widths at some heights. "Arm" and "Leg" have half widths from the upper to the lower end.
/// </summary>
/// <param name="Size">The size of the whole figure; 1 for most characters.</param>
/// <param name="Head">The size of the head alone. It is larger for children.</param>
/// <param name="Hips">How far the middle of each leg is from the middle of the body.</param>
sealed record Measures(float Size, float Head, (float Y, float Half)[] Torso, float[] Arm, float[] Leg, float Hips)
{
    public const float NeckY = 312, ShoulderY = 336, WaistY = 424, HipY = 490, CrotchY = 512, KneeY = 614, AnkleY = 716, SoleY = 756;

    public float HalfWidth(float y)
    {
        int next = Array.FindIndex(Torso, l => l.Y > y);
        if (next <= 0) return next == 0 ? Torso[0].Half : Torso[^1].Half;
        float t = (y - Torso[next - 1].Y) / (Torso[next].Y - Torso[next - 1].Y);
        return float.Lerp(Torso[next - 1].Half, Torso[next].Half, t * t * (3 - 2 * t));
    }

    /// <summary>Returns the heights between two others at which cloth needs points to follow the body. Includes both ends.</summary>
    public IEnumerable<float> HeightsBetween(float from, float to) =>
        Torso.Select(l => l.Y).Concat([560, 610, 660]).Where(y => y > from + 4 && y < to - 4).Prepend(from).Append(to);

    public float ArmWidth(float along) => WidthAt(Arm, along);
    public float LegWidth(float along) => WidthAt(Leg, along);

    static float WidthAt(float[] widths, float along)
    {
        float at = Math.Clamp(along, 0, 1) * (widths.Length - 1);
        int i = Math.Min((int)at, widths.Length - 2);
        return float.Lerp(widths[i], widths[i + 1], at - i);
    }

    public static Measures Of(string name) => name switch
    {
        "boy" => new(1, 1, [(304, 15), (314, 27), (324, 44), (336, 56), (368, 56), (424, 45), (480, 51), (516, 52)], [18, 17, 15, 14.5f, 12], [27, 25,
            20, 20, 15], 25),
        "girl" => new(1, 1, [(304, 14), (314, 25), (324, 39), (336, 49), (364, 50), (420, 38), (480, 53), (516, 55)], [15, 14, 12.5f, 12, 10], [28, 26,
            19, 19, 12.5f], 27),
        "man" => new(1.08f, 0.88f, [(304, 19), (314, 34), (324, 54), (336, 68), (366, 67), (424, 52), (480, 54), (516, 55)], [21, 20, 17, 17,
            13.5f], [29, 27, 22, 22, 17], 27),
        "woman" => new(1.05f, 0.92f, [(304, 15), (314, 26), (324, 41), (336, 53), (364, 54), (420, 40), (480, 57), (516, 59)], [16, 15, 13, 12.5f,
            10.5f], [30, 28, 20, 20, 13], 28),
        "stout" => new(1, 0.96f, [(304, 19), (314, 33), (324, 51), (336, 64), (366, 70), (424, 74), (480, 72), (516, 66)], [22, 21, 18, 17, 14], [33,
            30, 24, 23, 17], 32),
        "child" => new(0.86f, 1.06f, [(304, 14), (314, 24), (324, 37), (336, 47), (366, 47), (424, 42), (480, 47), (516, 48)], [15, 14.5f, 13, 12.5f,
            10.5f], [25, 23, 18, 18, 13], 23),
        _ => throw new FormatException($"There is no build \"{name}\"."),
    };
}
