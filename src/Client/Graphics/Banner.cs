using Quorlane.Client.Shell;

namespace Quorlane.Client.Graphics;

/// <summary>Names a floor as the party enters it.</summary>
[Pending]
public sealed class Banner : SingletonComponent<Banner>
{
    public void SetVisible(bool bVisible, bool bFadeOut) { }

    /// <summary>Makes it ready to come in.</summary>
    public void SetPreVisible(bool bVisible, bool bFloor) { }

    /// <summary>Without a title only the floor shows.</summary>
    public void SetText(string? title, string floor) { }

    /// <summary>Lets it slide in.</summary>
    public void SetAnimation() { }
}
