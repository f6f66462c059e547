namespace Quorlane.Client.Hub;

/// <summary>The player's level, and a bar for the progress to the next level. The header can also show the progress in numbers.</summary>
public sealed class HeaderLevel : HeaderRow
{
    /// <summary>The record whose values are visible. GameData returns another object as soon as a value changes.</summary>
    KorvoUserLevelParameter? shown;

    public Label UserLevelText { get; set; } = null!;
    public Image Exp { get; set; } = null!;
    public SceneObject Numbers { get; set; } = null!;
    public Label Number { get; set; } = null!;
    public Label NextNumber { get; set; } = null!;
    public SceneObject LoupeIcon { get; set; } = null!;

    public override bool NeedsPlayer => false;

    [NotAuthored]
    public bool ShowsExperience
    {
        get => Numbers.Active;
        set
        {
            Numbers.Active = value;
            LoupeIcon.Active = !value;
        }
    }

    public override void Refresh()
    {
        var level = GameData.Instance.GetUserLevelParameter();
        // GameData returns the same object until a value changes, so there is nothing new to show.
        if (level == shown) return;
        shown = level;
        long experience = Math.Min(level.experience, GroundMain.EXPERIENCE_MAX);
        long levelEnd = Math.Min(level.experienceNextLevel, GroundMain.EXPERIENCE_MAX);
        long levelStart = level.experienceCurrentLevel;
        UserLevelText.Text = $"{level.level}";
        Number.Text = $"{experience}";
        NextNumber.Text = $"{levelEnd}";
        // At the highest level there is no next level, so the bar is full.
        bool hasNextLevel = levelEnd > levelStart;
        Exp.Fill = hasNextLevel ? (float)((double)(experience - levelStart) / (levelEnd - levelStart)) : 1;
    }
}
