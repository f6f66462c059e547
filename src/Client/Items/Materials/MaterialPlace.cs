using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Items;

/// <summary>Where one grade of a material lies on its shelf.</summary>
public sealed class MaterialPlace : Component
{
    public ItemThumbnail Thumbnail { get; set; } = null!;
    public Label Count { get; set; } = null!;
    /// <summary>Lies over what there is nothing of.</summary>
    public SceneObject NoSelect { get; set; } = null!;
    /// <summary>Marks what can be chosen.</summary>
    public SceneObject Frame { get; set; } = null!;
    /// <summary>Stands where the player does not know yet what comes next.</summary>
    public Button Lock { get; set; } = null!;

    [NotAuthored] public MaterialLine Line { get; private set; } = null!;
    /// <summary>Its number in the line, from 0.</summary>
    [NotAuthored] public int Grade { get; private set; }
    [NotAuthored] public bool IsKnown { get; private set; }

    public bool IsHighest => Grade == Line.Grades.Length - 1;
    public KorvoHomeItemViewListResult Material => Line.Grades[Grade];

    public void Put(MaterialLine line, int grade)
    {
        Line = line;
        Grade = grade;
        IsKnown = line.Knows(grade);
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
