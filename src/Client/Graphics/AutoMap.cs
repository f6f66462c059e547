using Quorlane.Client.Shell;

namespace Quorlane.Client.Graphics;

/// <summary>The map of the floor, which grows as the party walks.</summary>
[Pending]
public sealed class AutoMap : SingletonComponent<AutoMap>
{
    /// <summary>The colours of the cells.</summary>
    public static readonly uint[] s_aPixelTable = [];

    public void SetVisible(bool bVisible) { }
    public void Clear() { }
    public void Apply() { }
    public void SetPixel(int x, int y, uint color) { }
    public void SetRequestItem(int x, int y, int type) { }
    public void SetRequestMoster(int x, int y, int type) { }
    public void ClearRequestItem() { }
    public void ClearRequestMonster() { }
    public void UpdatePlayerDirection() { }
}
