namespace Quorlane.Client.Graphics;

/// <summary>The pieces of a film that presents somebody or something new. Whoever plays it fills them.</summary>
public sealed class OnePictureAnimeImpl : Component
{
    /// <summary>All of them show who or what it is.</summary>
    public Image[] charaImage { get; set; } = [];
    public Image? shadowImage { get; set; }
    public Image? backgroundImage { get; set; }

    // One of each is shown: where somebody comes from, and the class.
    public SceneObject[] areaIcon { get; set; } = [];
    public SceneObject[] classIcon { get; set; } = [];

    /// <summary>Pictures of the lines that <see cref="FontOffscreenSystem"/> writes.</summary>
    public Image? cutinUpperText { get; set; }
    public Image? cutinLowerText { get; set; }

    // In a short film, one for each rarity.
    public SceneObject[] star { get; set; } = [];
    public SceneObject[] cutInAnimeTextBg { get; set; } = [];
    public SceneObject[] mask { get; set; } = [];
    public SceneObject[] tzIcon { get; set; } = [];
    public SceneObject[] searchTextBg { get; set; } = [];
    public SceneObject[] searchTextBgPattern { get; set; } = [];
    public SceneObject[] maskAnimeCutinUpperText { get; set; } = [];
    public SceneObject[] maskAnimeCutinUnderText { get; set; } = [];
    public SceneObject[] cutinAnimeLine { get; set; } = [];
    public SceneObject[] cutinAnimeCross { get; set; } = [];
    public SceneObject[] cutinAnimeCard { get; set; } = [];
}
