using System.Numerics;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>
/// Builds the 3D body of a character from the measures of the standing picture. As in the picture, side -1 is the figure's right and side 1 its left, and
/// positions on arms and legs run from 0 to 1.
/// </summary>
sealed class Mannequin(Sculpture figure, Measures measures)
{
    /// <summary>The length of one unit of the picture, in metres.</summary>
    public const float Unit = 0.00205f;

    /// <summary>The heights of body parts in the picture, and in metres in the 3D figure. The 3D figure has a shorter body.</summary>
    static readonly (float Picture, float Model)[] heights =
        [(Measures.NeckY, 0.655f), (Measures.ShoulderY, 0.612f), (Measures.WaistY, 0.455f), (Measures.HipY, 0.365f), (Measures.CrotchY, 0.335f),
            (Measures.KneeY, 0.2f), (Measures.AnkleY, 0.055f), (Measures.SoleY, 0)];

    /// <summary>How angular the torso is, from 0 for round to 1 for nearly a box.</summary>
    const float Square = 0.15f;

    /// <summary>The number of the layer of clothes that is being built; 0 for skin. Each layer is a little wider than the one below.</summary>
    public int Layers { get; set; }

    // How far clothes cover the arms, legs and torso. No skin is built below clothes.
    float coveredArm, coveredLeg, coveredTorso, lowestHem;
    bool hasHands;

    public Sculpture Figure => figure;
    public Measures Measures => measures;

    public void ForBothSides(Action<int> side)
    {
        side(-1);
        side(1);
    }

    public static float HeightOf(float y)
    {
        int next = Math.Clamp(Array.FindIndex(heights, h => h.Picture >= y), 1, heights.Length - 1);
        var a = heights[next - 1];
        var b = heights[next];
        return float.Lerp(a.Model, b.Model, (y - a.Picture) / (b.Picture - a.Picture));
    }

    public void Arm(int side, float from, float to, Tone tone, float startEase = 0, float endEase = 0)
    {
        if (from == 0) coveredArm = MathF.Max(coveredArm, to);
        Limb(side, ["_Arm", "_Forearm", "PT_{0}_Hand"], measures.ArmWidth, from, to, tone, startEase, endEase);
    }

    public void Leg(int side, float from, float to, Tone tone, float startEase = 0, float endEase = 0)
    {
        if (from == 0) coveredLeg = MathF.Max(coveredLeg, to);
        Limb(side, ["_Leg", "_Shin", "_Foot"], measures.LegWidth, from, to, tone, startEase, endEase);
    }

    /// <summary>Adds the skin that clothes leave visible. Called after all clothes.</summary>
    public void AddSkin(Tone skin)
    {
        const float Overlap = 0.06f, HemOverlap = 40;
        Layers = 0;
        // Decide first what is bare, because adding skin changes the fields.
        float armStart = coveredArm;
        float legBelowSkirt = (lowestHem - HemOverlap - Measures.HipY) / (Measures.AnkleY - Measures.HipY);
        float legStart = MathF.Max(coveredLeg, legBelowSkirt);
        bool needsHands = !hasHands;
        if (coveredTorso < Measures.WaistY) Torso(Measures.NeckY, Measures.CrotchY + 2, skin);
        ForBothSides(side =>
        {
            if (needsHands) Hand(side, skin);
            if (armStart < 0.95f) Arm(side, MathF.Max(0, armStart - Overlap), 1, skin);
            if (legStart < 0.95f) Leg(side, MathF.Max(0, legStart - Overlap), 1, skin);
        });
    }

    public void Hand(int side, Tone tone, float size = 1)
    {
        hasHands = true;
        var hand = Solids.Ball(0.034f * size, 0.042f * size, 0.038f * size, 8, 5) + Solids.Ball(0.013f, 0.024f, 0.014f, 6, 4).Turned(20, 0, 0)
            .At(-0.016f, -0.004f, 0.03f);
        var at = figure.Skeleton.Joint($"PT_{SideLetter(side)}_Hand");
        figure.Add(hand.OnSide(side).At(at).In(tone.Base), SideLetter(side) + "_Forearm");
    }

    /// <summary>Adds cloth or skin around the torso between two heights. Below the hips it hangs down like a skirt.</summary>
    /// <param name="gap">Half the width of an opening in front; 0 for none.</param>
    public void Torso(float from, float to, Tone tone, float ease = 0, float flare = 0, float gap = 0, bool hasBack = true)
    {
        if (from < Measures.ShoulderY && gap == 0) coveredTorso = MathF.Max(coveredTorso, to);
        if (gap == 0) lowestHem = MathF.Max(lowestHem, to);
        Level[] levels = [.. measures.HeightsBetween(from, to).Reverse().Select(y =>
        {
            float t = (y - from) / (to - from), wide = ease + flare * t * t;
            return new Level(HeightOf(y), (measures.HalfWidth(y) + wide + Layers) * Unit, FrontOfCloth(y, wide));
        })];
        // Clothes that hang below the hips need a lid at the bottom, but bent legs would push it through the cloth. So put the lid far above the hem, and
        // leave a border without one.
        bool isBorder = from > Measures.HipY;
        if (gap == 0 && to > Measures.HipY && !isBorder)
        {
            // Add the hem twice, so that its edge is sharp.
            var edge = levels[0];
            levels = [edge with { Y = edge.Y + 0.1f, Width = edge.Width * 0.6f, Depth = edge.Depth * 0.6f }, edge, .. levels];
        }
        var solid = gap > 0 ? Solids.OpenStack(18, Square, gap * Unit, levels) : Solids.Stack(14, Square, levels);
        if (isBorder) solid = solid.Where(at => at.Y > levels[0].Y + 1e-4f && at.Y < levels[^1].Y - 1e-4f);
        if (!hasBack) solid = solid.Where(at => at.Z > 0);
        figure.Add(solid.In(tone.Base), Trunk);
    }

    /// <summary>Returns how far in front of the body's middle a cloth lies, in metres. "ease" is how much wider than the body the cloth is.</summary>
    public float FrontOfCloth(float y, float ease) => MathF.Max((measures.HalfWidth(y) + ease + Layers) * 0.72f * Unit, 0.05f + Layers * Unit);

    /// <summary>Returns the place on the 3D chest of a point of the picture. Used for things that lie flat on the chest.</summary>
    public Vector3 PointOnChest(float x, float y, float ease)
    {
        float side = MathF.Abs(x) / (measures.HalfWidth(y) + ease + Layers);
        return new(x * Unit, HeightOf(y), FrontOfCloth(y, ease) * Solids.DepthAt(Square, side));
    }

    public void Add(Solid solid, string bone, string material = Sculpture.Flat) => figure.Add(solid, bone, material);

    /// <summary>Adds a part of the head, or something worn on the head. It is scaled to the head of the character, and the chin stays where it is.</summary>
    public void AddToHead(Solid solid, string bone = "PG_Neck", string material = Sculpture.Flat) =>
        figure.Add(solid.At(0, -HeadModel.Chin, 0).Sized(measures.Head).At(0, HeadModel.Chin, 0), bone, material);

    /// <summary>Returns the side as it stands in the names of bones: "R" for -1, and "L" for 1.</summary>
    public static string SideLetter(int side) => side < 0 ? "R" : "L";

    /// <summary>
    /// Returns which bones a point of the trunk follows. The trunk bends at the waist. Below the hips each half moves with its leg, and points that are lower
    /// or further out move more.
    /// </summary>
    public Hold Trunk(Vector3 at)
    {
        var skeleton = figure.Skeleton;
        const float Hip = 0.36f;
        if (at.Y > Hip) return skeleton.Bend("Pelvis", "Chest", 0.1f)(at);
        float down = MathF.Min((Hip - at.Y) / 0.2f, 1), outwards = MathF.Min(MathF.Abs(at.X) / 0.08f, 1);
        return new(skeleton.Find("Pelvis"), skeleton.Find(at.X > 0 ? "R_Leg" : "L_Leg"), 1 - 0.75f * down * outwards);
    }

    void Limb(int side, string[] names, Func<float, float> width, float from, float to, Tone tone, float startEase, float endEase)
    {
        string sideLetter = SideLetter(side);
        string[] bones = [.. names.Select(name => name.StartsWith('_') ? sideLetter + name : string.Format(name, sideLetter))];
        var positionAt = PositionsAlong(bones.Select(figure.Skeleton.Joint).ToArray());
        int sections = to - from < 0.2f ? 1 : 4;
        var points = new List<(Vector3 At, float Radius)>();
        for (int i = 0; i <= sections; i++)
        {
            float along = (float)i / sections, position = float.Lerp(from, to, along);
            points.Add((positionAt(position), (width(position) + float.Lerp(startEase, endEase, along) + Layers) * Unit));
        }
        // Begin with a narrower ring, so that the shoulder or hip is round.
        if (from == 0) points.Insert(0, (positionAt(0) + Vector3.Normalize(positionAt(0) - positionAt(0.5f)) * points[0].Radius * 0.7f, points[0].Radius * 0.55f));
        figure.Add(Solids.Tube(8, 1, null, [.. points]).In(tone.Base), figure.Skeleton.Bend(bones[0], bones[1]));
    }

    static Func<float, Vector3> PositionsAlong(Vector3[] joints) => t => t < 0.5f ? Vector3.Lerp(joints[0], joints[1], t * 2)
        : Vector3.Lerp(joints[1], joints[2], t * 2 - 1);
}
