/*
 * Turns a class id into a sprite and a name, and hides itself for ids below 1.
 */
namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows the icon and the name of a class.</summary>
public sealed class ClassUI : Component
{
    public Image Icon { get; set; } = null!;
    public Label Text { get; set; } = null!;

    public void SetClass(int classNameId)
    {
        Object.Active = classNameId > 0;
        // The previous icon and name stay set while hidden; the next positive id replaces both.
        if (classNameId <= 0) return;
        Icon.Sprite = IconManager.GetClassIcon((dg.xclass.Index)classNameId);
        Text.Text = GameData.Instance.GetClassName((dg.xclass.Index)classNameId);
    }
}
