using System.Numerics;

namespace Quorlane.Engine;

/// <summary>
/// Fills the image on its object with a live picture of a figure. The figure stands on a stage of its own, far from the world and from other stages,
/// before a camera of its own and in plain air. The camera steps back from whoever is great, and looks at the middle of whoever is longer than high. All of
/// it goes when the picture is switched off.
/// </summary>
public sealed class FigurePicture : Component
{
    /// <summary>Drawn finer than it is shown, so that edges are smooth.</summary>
    const int Density = 2, MinSize = 256, MaxSize = 1280;
    const float Apart = 1000;

    /// <summary>Metres of height and breadth that fit as the camera stands. People have no more.</summary>
    const float Usual = 1.42f;

    static readonly List<FigurePicture?> stages = [];

    SceneObject? figure;
    SceneObject? stage;
    SceneObject? camera;
    RenderTarget? target;

    /// <summary>Where the camera stands before the figure's feet, and which way it looks.</summary>
    public Vector3 Eye { get; set; } = new(0, 0.85f, 3.6f);
    public Vector3 Turn { get; set; } = new(2, 180, 0);
    public float FieldOfView { get; set; } = 25;

    /// <summary>The picture takes it over, and ends it together with itself.</summary>
    [NotAuthored]
    public SceneObject? Figure
    {
        get => figure;
        set
        {
            if (figure != value) figure?.Destroy();
            figure = value;
            Enter();
        }
    }

    protected override void OnEnable()
    {
        int place = stages.IndexOf(null);
        if (place < 0) stages.Add(null);
        place = place < 0 ? stages.Count - 1 : place;
        stages[place] = this;
        stage = new SceneObject("Stage") { Position = new(Apart * (place + 1), 0, 0) };
        stage.KeepAcrossScenes();
        int size = Math.Clamp((int)(Object.Rect?.Size.Y ?? 0) * Density, MinSize, MaxSize);
        target = new RenderTarget("figure", size, size);
        camera = new SceneObject("Camera", stage) { Angles = Turn };
        var lens = camera.Add<Camera>();
        lens.Target = target;
        lens.Resolution = Density;
        lens.Background = null;
        lens.FieldOfView = FieldOfView;
        lens.Far = 50;
        // Skin is as warm as in drawings.
        camera.Add<Atmosphere>().Ambient = new(0.56f, 0.57f, 0.62f);
        var light = new SceneObject("Light", camera) { Angles = new(38, 32, 0) }.Add<DirectionalLight>();
        light.Color = new(1, 0.93f, 0.82f);
        light.Intensity = 0.55f;
        Enter();
        if (Get<Image>() is { } image) image.Sprite = target.Sprite;
    }

    void Enter()
    {
        if (stage == null) return;
        figure?.SetParent(stage, keepWorld: false);
        var room = figure == null ? default : Models.RoomOf(figure);
        float far = MathF.Max(1, MathF.Max(room.Max.Y, room.Size.X) / Usual);
        bool isLow = MathF.Max(room.Size.X, room.Size.Z) > room.Max.Y;
        camera!.Position = Eye * far + new Vector3(0, isLow ? (room.Min.Y + room.Max.Y - Usual * far) / 2 : 0, 0);
    }

    protected override void OnDisable()
    {
        stages[stages.IndexOf(this)] = null;
        if (Get<Image>() is { } image) image.Sprite = null;
        stage?.Destroy();
        target?.Dispose();
        stage = null;
        camera = null;
        target = null;
        figure = null;
    }
}
