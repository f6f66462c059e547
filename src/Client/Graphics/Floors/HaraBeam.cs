namespace Quorlane.Client.Graphics;

/// <summary>Colours the cells of the ground that an attack will hit.</summary>
public sealed class HaraBeam : SingletonComponent<HaraBeam>
{
    const int Pixels = 128;

    readonly uint[] pixels = new uint[Pixels * Pixels];
    readonly Texture maskTexture = Texture.CreateWritable("beam", Pixels, Pixels);

    [NotAuthored] public bool Visible { get; set; }

    /// <summary>Sets the colour of a cell. It becomes visible with the next <see cref="Apply"/>.</summary>
    public void SetPixel(int x, int y, Color color)
    {
        if ((uint)x < Pixels && (uint)y < Pixels) pixels[y * Pixels + x] = color.Packed;
    }

    public void Clear() => Array.Clear(pixels);
    public void Apply() => maskTexture.SetPixels(pixels);

    protected override void OnDestroy() => maskTexture.Dispose();

    internal void Mark(Material ground)
    {
        ground.Values.Set("_BEAM", Visible ? 1f : 0);
        ground.Values.Set("_beammask", maskTexture);
    }
}
