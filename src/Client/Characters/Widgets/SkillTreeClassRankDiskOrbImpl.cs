namespace Quorlane.Client.Characters.Widgets;

/// <summary>The picture of one step on the dial of a class: whether it brings a skill or a recipe, and whether it is learnt.</summary>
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
            Picture.Sprite = IconManager.GetUiICon("UI_ClassOrb_" + PictureNameOf(value));
        }
    } = new();

    static string PictureNameOf(xd.ClassLevel.DataInfo step)
    {
        if (step.IsHidden()) return "Lock";
        string name = "Support";
        if (step.recipeIndex != 0) name = "Recipe";
        else if (step.skillIndex != 0) name = "Skill";
        bool isLearnt = GameData.Instance.IsRememberClassSkill(step, ClassFrame.NodesLearntByPlayer);
        return isLearnt ? name + "On" : name;
    }
}
