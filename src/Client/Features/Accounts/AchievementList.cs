namespace Quorlane.Client.Features.Accounts;

/// <summary>Lists the unlocked achievements, with a row for each.</summary>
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
