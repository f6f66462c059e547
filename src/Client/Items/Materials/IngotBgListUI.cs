namespace Quorlane.Client.Items;

/// <summary>Shows the background for the grade of a material: one child object for each grade, the lowest first.</summary>
public sealed class IngotBgListUI : Component
{
    public void SetIngotStatusBg(int status)
    {
        int shown = Math.Clamp(status, 1, Object.Children.Count) - 1;
        for (int i = 0; i < Object.Children.Count; i++) Object.Children[i].Active = i == shown;
    }
}
