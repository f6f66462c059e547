namespace Quorlane.Client.Graphics;

/// <summary>The pieces of a film that presents somebody or something new. Whoever plays it fills them.</summary>
public sealed class OnePictureAnimeImpl : Component
{
    /// <summary>All of them show who or what it is.</summary>
    public Image[] charaImage { get; set; } = [];
    public Image shadowImage { get; set; } = null!;

    /// <summary>Shines in the colour of the rarity.</summary>
    public Image backgroundImage { get; set; } = null!;

    // Where somebody comes from, their class, and how their name is read. Things have none of these.
    public Image? areaIcon { get; set; }
    public Image? classIcon { get; set; }
    public Label? CharaRuby { get; set; }

    /// <summary>Pictures of the lines that <see cref="FontOffscreenSystem"/> writes.</summary>
    public Image cutinUpperText { get; set; } = null!;
    public Image cutinLowerText { get; set; } = null!;

    /// <summary>One for each rarity.</summary>
    public SceneObject[] star { get; set; } = [];
}
