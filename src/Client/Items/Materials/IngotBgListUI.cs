namespace Quorlane.Client.Items;

/// <summary>
/// Shows the background of a material. Each child is the background for one grade, from the lowest up. The last child is also for all higher grades.
/// </summary>
public sealed class IngotBgListUI : Component
{
    public void SetIngotStatusBg(int status)
    {
        int shown = Math.Clamp(status, 1, Object.Children.Count) - 1;
        for (int i = 0; i < Object.Children.Count; i++) Object.Children[i].Active = i == shown;
    }
}
