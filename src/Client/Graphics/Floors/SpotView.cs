using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Darkens what the party cannot see: all but the cells of a room, or all but a circle in a passage.</summary>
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
    /// <summary>The middle of the circle.</summary>
    public Vector3 At { get; private set; }
    public Type SpotType { get; private set; }
    public bool IsRoadType => SpotType is Type.ROAD or Type.ROAD_X2;
    public Texture GetTexture() => mapTexture;

    public void SetVisible(bool bVisible) => Visible = bVisible;
    public void SetSpotType(int type) => SpotType = (Type)type;
    public void SetTargetPosition(float x, float y, float z) => At = new(x, y, z);

    /// <param name="id">0 for bright, 1 for dark, 2 for half.</param>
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

    /// <summary>How bright a cell is. Outside of the floor everything is.</summary>
    public float GetValue(int x, int y) => (uint)x < Cells && (uint)y < Cells ? aTempBuffer[y * Cells + x] : 1;

    /// <summary>Lets the ground know where it is bright.</summary>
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

    /// <summary>Works out how dark it is around something: 0 in the light, 1 in the dark. Returns whether that has changed.</summary>
    /// <param name="fSpotDecayCorrectionLength">How far large things reach out of the dark.</param>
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

    /// <summary>From the light around the point to the dark at some distance.</summary>
    float Fall(Vector3 place, float bright, float from, float to)
    {
        float distance = Vector3.DistanceSquared(place, At);
        return distance <= bright ? 0 : distance > to * to ? 1 : (distance - from) / (to * to - from);
    }

    protected override void OnDestroy() => mapTexture.Dispose();

    /// <summary>The mask lies on the ground itself, so there is nothing to place or to draw beside it.</summary>
    public void UpdateFromGameSystem(Camera camera, Vector3 eye, Vector3 at) { }
    public void PostRender() { }
}
