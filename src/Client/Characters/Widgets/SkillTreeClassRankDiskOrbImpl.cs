namespace Quorlane.Client.Characters.Widgets;

/// <summary>The picture of one step on the dial of a class. It tells whether the step brings a skill or a recipe, and whether it is learnt.</summary>
public sealed class SkillTreeClassRankDiskOrbImpl : Component
{
    public Image Picture { get; set; } = null!;

    [NotAuthored]
    public xd.ClassLevel.DataInfo Info
    {
        get;
        set
        {
            field = value;
            string kind = value.recipeIndex != 0 ? "Recipe" : value.skillIndex != 0 ? "Skill" : "Support";
            Picture.Sprite = IconManager.GetUiICon("UI_ClassOrb_" + (value.IsHidden() ? "Lock" : GameData.Instance.IsRememberClassSkill(value, 0) ? kind + "On" : kind));
        }
    } = new();
}
