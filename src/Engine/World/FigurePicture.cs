using System.Numerics;

namespace Quorlane.Engine;

/// <summary>
/// Fills the image on its object with a live picture of a figure. The figure stands on a stage of its own, far from the world and from other stages,
/// before a camera of its own and in plain air. All of it goes when the picture is switched off.
/// </summary>
public sealed class FigurePicture : Component
{
    const int Size = 512;
    const float Apart = 1000;

    static readonly List<FigurePicture?> stages = [];

    SceneObject? figure;
    SceneObject? stage;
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
            if (stage != null) figure?.SetParent(stage, keepWorld: false);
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
        target = new RenderTarget("figure", Size, Size);
        var camera = new SceneObject("Camera", stage) { Position = Eye, Angles = Turn }.Add<Camera>();
        (camera.Target, camera.Background, camera.FieldOfView, camera.Far) = (target, null, FieldOfView, 50);
        camera.Object.Add<Atmosphere>();
        var light = new SceneObject("Light", camera.Object) { Angles = new(38, 32, 0) }.Add<DirectionalLight>();
        (light.Color, light.Intensity) = (new(1, 0.93f, 0.82f), 0.55f);
        figure?.SetParent(stage, keepWorld: false);
        if (Get<Image>() is { } image) image.Sprite = target.Sprite;
    }

    protected override void OnDisable()
    {
        stages[stages.IndexOf(this)] = null;
        if (Get<Image>() is { } image) image.Sprite = null;
        stage?.Destroy();
        target?.Dispose();
        (stage, target, figure) = (null, null, null);
    }
}
