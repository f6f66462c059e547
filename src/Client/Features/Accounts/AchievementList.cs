namespace Quorlane.Client.Features.Accounts;

/// <summary>A row for each achievement.</summary>
public sealed class AchievementList : Component
{
    public SceneObject Row { get; set; } = null!;

    protected override void OnStart()
    {
        foreach (string name in AchievementManager.Instance.Unlocked)
        {
            var row = Row.Copy(Object);
            row.Part<Label>("Name").Text = name;
            row.Active = true;
        }
    }
}
