using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Items;

/// <summary>The place on the screen for one grade of a material.</summary>
public sealed class MaterialPlace : Component
{
    public ItemThumbnail Thumbnail { get; set; } = null!;
    public Label Count { get; set; } = null!;
    /// <summary>A dark cover, visible if the player knows this material but has no piece of it.</summary>
    public SceneObject NoSelect { get; set; } = null!;
    /// <summary>A frame, visible if the player can choose this material.</summary>
    public SceneObject Frame { get; set; } = null!;
    /// <summary>A lock, visible on the lowest grade that the player does not know yet. A tap on the lock opens an explanation.</summary>
    public Button Lock { get; set; } = null!;

    [NotAuthored] public GradedMaterial Line { get; private set; } = null!;
    /// <summary>The index of this grade among all grades of the material. 0 is the lowest grade.</summary>
    [NotAuthored] public int Grade { get; private set; }
    [NotAuthored] public bool IsKnown { get; private set; }

    public bool IsHighest => Grade == Line.Grades.Length - 1;
    public KorvoHomeItemViewListResult Material => Line.Grades[Grade];

    public void Put(GradedMaterial material, int grade)
    {
        Line = material;
        Grade = grade;
        IsKnown = material.Knows(grade);
        foreach (var part in (SceneObject[])[Thumbnail.Object, Count.Object, NoSelect, Frame]) part.Active = IsKnown;
        if (IsKnown) Thumbnail.Item = Item.FromIndex((int)Material.itemIndex);
    }

    public void Show(bool canBeChosen)
    {
        Count.Text = $"{Material.count}";
        NoSelect.Active = Material.count == 0;
        Frame.Active = canBeChosen;
    }

    public void Select(bool isSelected)
    {
        Thumbnail.Active = isSelected;
        Thumbnail.Redraw();
    }
}
