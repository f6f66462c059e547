namespace Quorlane.Client.Items;

/// <summary>What lies behind a material tells its grade: the first child that of the lowest one, and the last child those of all others.</summary>
public sealed class IngotBgListUI : Component
{
    public void SetIngotStatusBg(int status)
    {
        int shown = Math.Clamp(status, 1, Object.Children.Count) - 1;
        for (int i = 0; i < Object.Children.Count; i++) Object.Children[i].Active = i == shown;
    }
}
