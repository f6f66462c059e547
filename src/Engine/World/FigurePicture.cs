using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Shows a live picture of a figure, which stands on a stage far away from the world.</summary>
public sealed class FigurePicture : Component
{
    /// <summary>How many pixels are drawn for each unit of the canvas, in width and height. More than one makes edges smooth.</summary>
    const int Density = 2;
    /// <summary>The smallest and the largest width and height of the render target, in pixels.</summary>
    const int MinSize = 256, MaxSize = 1280;
    /// <summary>The metres between two stages. Each figure stands on its own, so that no camera sees another figure.</summary>
    const float StageDistance = 1000;

    /// <summary>The largest height and width of a figure, in metres, for which the camera need not move back.</summary>
    const float NormalSize = 1.42f;

    /// <summary>The component that uses each stage; null if the stage is free. Each stage is a place for one figure, outside the world.</summary>
    static readonly List<FigurePicture?> stageUsers = [];

    SceneObject? figure;
    SceneObject? stage;
    SceneObject? camera;
    RenderTarget? target;

    /// <summary>The default position of the camera in metres, measured from the feet of the figure.</summary>
    public Vector3 Eye { get; set; } = new(0, 0.85f, 3.6f);
    /// <summary>The rotation of the camera in degrees.</summary>
    public Vector3 Turn { get; set; } = new(2, 180, 0);
    public float FieldOfView { get; set; } = 25;

    /// <summary>The figure that is shown. It is destroyed when another one is set or when the component is switched off.</summary>
    [NotAuthored]
    public SceneObject? Figure
    {
        get => figure;
        set
        {
            if (figure != value) figure?.Destroy();
            figure = value;
            PlaceFigure();
        }
    }

    protected override void OnEnable()
    {
        int stageIndex = ReserveStage();
        stage = new SceneObject("Stage") { Position = new(StageDistance * (stageIndex + 1), 0, 0) };
        stage.KeepAcrossScenes();
        int shownHeight = (int)(Object.Rect?.Size.Y ?? 0);
        int size = Math.Clamp(shownHeight * Density, MinSize, MaxSize);
        target = new RenderTarget("figure", size, size);
        CreateCamera();
        PlaceFigure();
        if (Get<Image>() is { } image) image.Sprite = target.Sprite;
    }

    /// <summary>Finds a free place for the figure of this component, far away from all other figures. Returns the index of the place.</summary>
    int ReserveStage()
    {
        int index = stageUsers.IndexOf(null);
        if (index < 0)
        {
            index = stageUsers.Count;
            stageUsers.Add(null);
        }
        stageUsers[index] = this;
        return index;
    }

    /// <summary>Creates the camera and the lights of the stage.</summary>
    void CreateCamera()
    {
        camera = new SceneObject("Camera", stage) { Angles = Turn };
        var cameraComponent = camera.Add<Camera>();
        cameraComponent.Target = target;
        cameraComponent.Resolution = Density;
        // Without a background, the picture is transparent around the figure.
        cameraComponent.Background = null;
        cameraComponent.FieldOfView = FieldOfView;
        cameraComponent.Far = 50;
        // A bluish light from all sides and a warm one from above give skin the same colour as in drawings.
        camera.Add<Atmosphere>().Ambient = new(0.56f, 0.57f, 0.62f);
        var light = new SceneObject("Light", camera) { Angles = new(38, 32, 0) }.Add<DirectionalLight>();
        light.Color = new(1, 0.93f, 0.82f);
        light.Intensity = 0.55f;
    }

    /// <summary>Puts the figure on the stage, and moves the camera so that it sees all of the figure.</summary>
    void PlaceFigure()
    {
        if (stage == null) return;
        figure?.SetParent(stage, keepWorld: false);
        var bounds = figure == null ? default : Models.BoundsOf(figure);
        // For a figure that is higher or wider than a normal one, move the camera back.
        float timesNormalSize = MathF.Max(bounds.Max.Y, bounds.Size.X) / NormalSize;
        float scale = MathF.Max(1, timesNormalSize);
        bool isLongerThanHigh = MathF.Max(bounds.Size.X, bounds.Size.Z) > bounds.Max.Y;
        // Show a figure that is longer than high, like many animals, in the middle instead of at the lower edge.
        float middleOfFigure = (bounds.Min.Y + bounds.Max.Y) / 2;
        float shownHeight = NormalSize * scale;
        float middleOfPicture = shownHeight / 2;
        float cameraShift = isLongerThanHigh ? middleOfFigure - middleOfPicture : 0;
        camera!.Position = Eye * scale + new Vector3(0, cameraShift, 0);
    }

    protected override void OnDisable()
    {
        // Another component can now use the place where the figure of this one has stood.
        int stageIndex = stageUsers.IndexOf(this);
        stageUsers[stageIndex] = null;
        if (Get<Image>() is { } image) image.Sprite = null;
        // Destroy the stage together with the camera and the figure on it.
        stage?.Destroy();
        target?.Dispose();
        stage = null;
        camera = null;
        target = null;
        figure = null;
    }
}
