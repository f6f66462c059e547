namespace Quorlane.Client.Graphics;

/// <summary>The parts of the animation that presents a new character or item.</summary>
public sealed class OnePictureAnimeImpl : Component
{
    /// <summary>The images that show the new character or item. All of them get the same picture.</summary>
    public Image[] charaImage { get; set; } = [];
    public Image shadowImage { get; set; } = null!;

    /// <summary>The background, which gets the colour of the rarity.</summary>
    public Image backgroundImage { get; set; } = null!;

    // The terrain of a character, the class, and how the name is pronounced. All are null in the animation for items.
    public Image? areaIcon { get; set; }
    public Image? classIcon { get; set; }
    public Label? CharaRuby { get; set; }

    /// <summary>The images for the two lines of text that <see cref="FontOffscreenSystem"/> draws.</summary>
    public Image cutinUpperText { get; set; } = null!;
    public Image cutinLowerText { get; set; } = null!;

    /// <summary>The stars that show the rarity. A rarity of 3 shows the first three of them.</summary>
    public SceneObject[] star { get; set; } = [];
}
