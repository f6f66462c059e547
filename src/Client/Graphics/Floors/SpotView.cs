using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Darkens what the party cannot see. In a room, all other cells are dark. In a passage, all is dark except for a circle around the party.</summary>
public sealed class SpotView : SingletonComponent<SpotView>
{
    public enum Type { NONE, ROAD, ROAD_X2, ROOM, MAX }

    const int Cells = 64, Pixels = 128;
    static readonly float[] aPattern = [1, 0, 0.5f];

    readonly float[] aTempBuffer = new float[Cells * Cells];
    readonly uint[] pixels = new uint[Pixels * Pixels];
    readonly Texture mapTexture = Texture.Paintable("spot", Pixels, Pixels, smooth: true);

    public static void Startup() => CreateInstance(true);
    public static void Shutdown() => DeleteInstance(destroy: true);

    public bool Visible { get; private set; }
    /// <summary>The middle of the bright circle in passages.</summary>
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
        if ((uint)x >= Cells || (uint)y >= Cells || (uint)id >= aPattern.Length) return;
        float light = aTempBuffer[y * Cells + x] = aPattern[id];
        pixels[(y + 1) * Pixels + x + 1] = new Color(light, light, light).Packed;
    }

    public void Clear()
    {
        Array.Clear(aTempBuffer);
        Array.Fill(pixels, Color.Black.Packed);
    }

    public void Apply() => mapTexture.Paint(pixels);

    /// <summary>Returns the brightness of a cell, from 0 to 1. Cells outside of the map count as bright.</summary>
    public float GetValue(int x, int y) => (uint)x < Cells && (uint)y < Cells ? aTempBuffer[y * Cells + x] : 1;

    /// <summary>Tells the materials of the ground which parts of it are bright.</summary>
    public void UpdateSpotTextureFromMaterialDic(IEnumerable<Material> materials)
    {
        bool isRoad = Visible && IsRoadType;
        foreach (var material in materials)
        {
            material.Values.Set("_ROAD", isRoad ? 1f : 0);
            material.Values.Set("_ROAD_X2", isRoad && SpotType == Type.ROAD_X2 ? 1f : 0);
            material.Values.Set("_Spotmask", Visible && SpotType != Type.NONE ? mapTexture : Texture.White);
            material.Values.Set("_Pos", new Vector4(At, 0));
        }
    }

    /// <summary>Updates how dark it is at a place, from 0 in the light to 1 in the dark. Returns whether this has changed.</summary>
    /// <param name="fSpotDecayCorrectionLength">How much farther away a large object can still be seen, in metres.</param>
    public static bool Utility_UpdateCalcMaterialSpotColor(Vector3 vSpotCalcPosition, float fSpotDecayCorrectionLength, bool bSpotColorUpdate,
        ref float fSpotDependentRate, ref float fSpotDependentPrevRate)
    {
        bool isLit = !bSpotColorUpdate || Current is not { Visible: true, SpotType: not Type.NONE };
        if (isLit)
        {
            bool wasDark = fSpotDependentRate != 0;
            fSpotDependentRate = fSpotDependentPrevRate = 0;
            return wasDark;
        }
        fSpotDependentRate = Instance.DarknessAt(vSpotCalcPosition, fSpotDecayCorrectionLength);
        bool isChanged = fSpotDependentRate != fSpotDependentPrevRate;
        fSpotDependentPrevRate = fSpotDependentRate;
        return isChanged;
    }

    float DarknessAt(Vector3 place, float length)
    {
        if (SpotType == Type.ROAD_X2) return Fall(place, 4, 2, length + 4);
        if (SpotType == Type.ROAD) return Fall(place, 0.0625f, 0.25f, length + 2);
        float rate = 1 - GetValue((int)(-place.X - 0.5f), (int)(place.Z - 0.5f));
        return length > 0 && rate == 1 ? Fall(place, 0.0625f, 0.25f, length + 2) : rate;
    }

    /// <summary>Returns how dark a place is, from 0 to 1, by its distance from the middle of the bright circle.</summary>
    float Fall(Vector3 place, float bright, float from, float to)
    {
        float distance = Vector3.DistanceSquared(place, At);
        return distance <= bright ? 0 : distance > to * to ? 1 : (distance - from) / (to * to - from);
    }

    protected override void OnDestroy() => mapTexture.Dispose();

    /// <summary>Does nothing, because the materials of the ground already draw the dark parts.</summary>
    public void UpdateFromGameSystem(Camera camera, Vector3 eye, Vector3 at) { }
    public void PostRender() { }
}
