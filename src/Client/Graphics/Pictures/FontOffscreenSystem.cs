namespace Quorlane.Client.Graphics;

/// <summary>Writes a large and a small line into pictures, which effects can then move, bend and cut. It only works between beginning and end.</summary>
public sealed class FontOffscreenSystem : SingletonComponent<FontOffscreenSystem>
{
    FontOffscreenRenderer renderer32 = null!, renderer64 = null!;

    public void Begin() => Switch(true);
    public void End() => Switch(false);

    public void RequestRenderString32(string str) => renderer32.RequestRenderString(str);
    public void RequestRenderString64(string str) => renderer64.RequestRenderString(str);
    public RenderTarget GetTexture32() => renderer32.Picture;
    public RenderTarget GetTexture64() => renderer64.Picture;

    protected override void OnCreate()
    {
        base.OnCreate();
        renderer32 = Create(32);
        renderer64 = Create(64);
    }

    FontOffscreenRenderer Create(int size)
    {
        var renderer = new FontOffscreenRenderer(size);
        new SceneObject($"Font{size}", Object) { Active = false }.Add(renderer);
        return renderer;
    }

    void Switch(bool on) => renderer32.Object.Active = renderer64.Object.Active = on;
}

/// <summary>Writes one line into a picture. What does not fit becomes smaller.</summary>
/// <param name="size">How high its characters are, in pixels.</param>
public sealed class FontOffscreenRenderer(int size) : Component
{
    const int Width = 720;

    Label text = null!;

    public RenderTarget Picture { get; } = new($"text {size}", Width, size * 3 / 2);

    public void RequestRenderString(string str) => text.Text = str;

    protected override void OnCreate()
    {
        Object.Add<Canvas>().Target = Picture;
        text = Object.Add<Label>();
        text.Size = size;
        text.MinSize = size / 2;
        text.Align = TextAlign.Center;
        text.Wrap = false;
        text.Rich = false;
    }

    protected override void OnDestroy() => Picture.Dispose();
}
