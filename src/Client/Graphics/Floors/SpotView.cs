using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Darkens what the party cannot see: everything outside its room or, in a passage, outside a circle around it.</summary>
public sealed class SpotView : SingletonComponent<SpotView>
{
    public enum Type { NONE, ROAD, ROAD_X2, ROOM, MAX }

    const int Cells = 64, Pixels = 128;
    /// <summary>The brightness of a cell, indexed by the value that the game core sends for it.</summary>
    static readonly float[] brightnessLevels = [1, 0, 0.5f];

    readonly float[] cellBrightness = new float[Cells * Cells];
    readonly uint[] pixels = new uint[Pixels * Pixels];
    readonly Texture mapTexture = Texture.CreateWritable("spot", Pixels, Pixels, smooth: true);

    public static void Startup() => CreateInstance(true);
    public static void Shutdown() => DeleteInstance(destroy: true);

    public bool Visible { get; private set; }
    /// <summary>The centre of the bright circle in passages, which is the position of the party.</summary>
    public Vector3 At { get; private set; }
    public Type SpotType { get; private set; }
    public bool IsRoadType => SpotType is Type.ROAD or Type.ROAD_X2;
    public Texture GetTexture() => mapTexture;

    public void SetVisible(bool bVisible) => Visible = bVisible;
    public void SetSpotType(int type) => SpotType = (Type)type;
    public void SetTargetPosition(float x, float y, float z) => At = new(x, y, z);

    /// <param name="id">The brightness of the cell: 0 for bright, 1 for dark, 2 for half.</param>
    public void SetPixel(int x, int y, int id)
    {
        if ((uint)x >= Cells || (uint)y >= Cells || (uint)id >= brightnessLevels.Length) return;
        float brightness = brightnessLevels[id];
        cellBrightness[y * Cells + x] = brightness;
        // The first row and the first column of the texture always stay black.
        pixels[(y + 1) * Pixels + x + 1] = new Color(brightness, brightness, brightness).Packed;
    }

    public void Clear()
    {
        Array.Clear(cellBrightness);
        Array.Fill(pixels, Color.Black.Packed);
    }

    public void Apply() => mapTexture.SetPixels(pixels);

    /// <summary>Returns the brightness of a cell, from 0 to 1. Cells outside of the map count as bright.</summary>
    public float GetValue(int x, int y) => (uint)x < Cells && (uint)y < Cells ? cellBrightness[y * Cells + x] : 1;

    /// <summary>Passes the bright and dark areas to the materials of the floor, which draw them.</summary>
    public void UpdateSpotTextureFromMaterialDic(IEnumerable<Material> materials)
    {
        // Check whether the party is in a passage ("road"). There, the shader draws a bright circle around the party, which is larger for ROAD_X2.
        bool isInPassage = Visible && IsRoadType;
        bool isCircleLarge = isInPassage && SpotType == Type.ROAD_X2;
        // Check whether the floor has dark cells. If not, use a white texture for the brightness of the cells, which makes all of them bright.
        bool hasDarkCells = Visible && SpotType != Type.NONE;
        var brightnessOfCells = hasDarkCells ? mapTexture : Texture.White;
        foreach (var material in materials)
        {
            material.Values.Set("_ROAD", isInPassage ? 1f : 0);
            material.Values.Set("_ROAD_X2", isCircleLarge ? 1f : 0);
            material.Values.Set("_Spotmask", brightnessOfCells);
            material.Values.Set("_Pos", new Vector4(At, 0));
        }
    }

    /// <summary>Calculates the darkness at a position, from 0 in the light to 1 in the dark. Returns whether it has changed.</summary>
    /// <param name="fSpotDecayCorrectionLength">How much farther away a large object can still be seen, in metres.</param>
    /// <param name="bSpotColorUpdate">False to always count the position as lit.</param>
    public static bool Utility_UpdateCalcMaterialSpotColor(Vector3 vSpotCalcPosition, float fSpotDecayCorrectionLength, bool bSpotColorUpdate,
        ref float fSpotDependentRate, ref float fSpotDependentPrevRate)
    {
        bool isLit = !bSpotColorUpdate || Current is not { Visible: true, SpotType: not Type.NONE };
        if (isLit)
        {
            bool wasDark = fSpotDependentRate != 0;
            fSpotDependentRate = 0;
            fSpotDependentPrevRate = 0;
            return wasDark;
        }
        fSpotDependentRate = Instance.DarknessAt(vSpotCalcPosition, fSpotDecayCorrectionLength);
        bool isChanged = fSpotDependentRate != fSpotDependentPrevRate;
        fSpotDependentPrevRate = fSpotDependentRate;
        return isChanged;
    }

    /// <param name="extraRadius">How much farther away a large object can still be seen, in metres; 0 for all other objects.</param>
    float DarknessAt(Vector3 place, float extraRadius)
    {
        if (IsRoadType) return DarknessInCircle(place, isLarge: SpotType == Type.ROAD_X2, extraRadius);
        float darknessOfCell = DarknessOfCellAt(place);
        // A large object in a dark cell is still visible if it is close to the party.
        bool isLargeObjectInDark = extraRadius > 0 && darknessOfCell == 1;
        return isLargeObjectInDark ? DarknessInCircle(place, isLarge: false, extraRadius) : darknessOfCell;
    }

    float DarknessOfCellAt(Vector3 place)
    {
        // Find the cell at this position. Cell (0, 0) reaches from x = -0.5 to x = -1.5, and from z = 0.5 to z = 1.5.
        int cellX = (int)(-place.X - 0.5f);
        int cellY = (int)(place.Z - 0.5f);
        return 1 - GetValue(cellX, cellY);
    }

    /// <summary>Returns how dark a place is because of its distance from the party: about 0 near the party, and 1 outside its circle of light.</summary>
    float DarknessInCircle(Vector3 place, bool isLarge, float extraRadius)
    {
        // The floor is fully bright up to brightRadius, and fully dark beyond radius. Both are in metres.
        float brightRadius = isLarge ? 2 : 0.25f;
        float radius = (isLarge ? 4 : 2) + extraRadius;
        float distanceSquared = Vector3.DistanceSquared(place, At);
        if (distanceSquared <= brightRadius * brightRadius) return 0;
        if (distanceSquared > radius * radius) return 1;
        // Between the two radii, the darkness grows with the square of the distance, up to 1. It should begin at 0, but begins slightly above
        // or below, because brightRadius is not squared here. Do not mend this: the light in all dungeons would look different.
        float start = brightRadius;
        return (distanceSquared - start) / (radius * radius - start);
    }

    protected override void OnDestroy() => mapTexture.Dispose();

    /// <summary>Does nothing, because the materials of the ground already draw the dark parts.</summary>
    public void UpdateFromGameSystem(Camera camera, Vector3 eye, Vector3 at) { }
    public void PostRender() { }
}
