namespace Quorlane.Client.Items;

/// <summary>Shows one material, with a place for each of its grades.</summary>
public sealed class SozaiWindowListBarImpl : Component
{
    /// <summary>The number of grades that fit into the first of the two rows. The second row is only shown if the first one is full.</summary>
    const int GradesInFirstRow = 5;

    public Label caption_ { get; set; } = null!;
    public Label subCaption_ { get; set; } = null!;
    public MaterialPlace[] Places { get; set; } = [];

    public void Fill(GradedMaterial material)
    {
        caption_.Text = Words.Of(material.Caption);
        subCaption_.Text = Words.Of(material.Subcaption);
        // The second row appears as soon as the first one is full.
        bool hasSecondRow = material.Grades.Length >= GradesInFirstRow;
        for (int grade = 0; grade < Places.Length; grade++)
        {
            Places[grade].Put(material, grade);
            Places[grade].Object.Active = grade < GradesInFirstRow || hasSecondRow;
            Places[grade].Lock.Object.Active = false;
        }
        // Only the lowest grade that the player does not know yet has a lock.
        var firstUnknownPlace = Places.FirstOrDefault(place => !place.IsKnown);
        if (firstUnknownPlace != null) firstUnknownPlace.Lock.Object.Active = true;
    }
}
