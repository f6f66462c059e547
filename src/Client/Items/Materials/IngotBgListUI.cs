namespace Quorlane.Client.Items;

/// <summary>
/// Shows the background for the grade of a material. There is a child object for each grade, beginning with the lowest. The last one is also used for all
/// higher grades.
/// </summary>
public sealed class IngotBgListUI : Component
{
    public void SetIngotStatusBg(int status)
    {
        int shown = Math.Clamp(status, 1, Object.Children.Count) - 1;
        for (int i = 0; i < Object.Children.Count; i++) Object.Children[i].Active = i == shown;
    }
}
