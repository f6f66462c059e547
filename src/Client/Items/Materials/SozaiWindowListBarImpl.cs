namespace Quorlane.Client.Items;

/// <summary>The shelf of one line of materials, with a place for each grade.</summary>
public sealed class SozaiWindowListBarImpl : Component
{
    /// <summary>The places stand in two rows. The second one shows only when it is needed.</summary>
    const int FirstRow = 5;

    public Label caption_ { get; set; } = null!;
    public Label subCaption_ { get; set; } = null!;
    public MaterialPlace[] Places { get; set; } = [];

    public void Fill(MaterialLine line)
    {
        caption_.Text = Words.Of(line.Caption);
        subCaption_.Text = Words.Of(line.Subcaption);
        for (int grade = 0; grade < Places.Length; grade++)
        {
            Places[grade].Put(line, grade);
            Places[grade].Object.Active = grade < FirstRow || line.Grades.Length >= FirstRow;
            Places[grade].Lock.Object.Active = false;
        }
        if (Places.FirstOrDefault(place => !place.IsKnown) is { } next) next.Lock.Object.Active = true;
    }
}
