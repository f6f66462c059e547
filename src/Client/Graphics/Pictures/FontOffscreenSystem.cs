namespace Quorlane.Client.Graphics;

/// <summary>Draws a large and a small line of text into textures, so that effects can distort them. Only works between Begin and End.</summary>
public sealed class FontOffscreenSystem : SingletonComponent<FontOffscreenSystem>
{
    FontOffscreenRenderer renderer32 = null!, renderer64 = null!;

    public void Begin() => SetActive(true);
    public void End() => SetActive(false);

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

    void SetActive(bool isActive)
    {
        renderer32.Object.Active = isActive;
        renderer64.Object.Active = isActive;
    }
}

/// <summary>Draws a line of text into a render texture. A text that is too long is drawn smaller.</summary>
/// <param name="size">The height of the characters, in pixels.</param>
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
