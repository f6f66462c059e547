using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>The parts of a class in the list of all classes.</summary>
public sealed class ClassSKillTreeTopButtonImpl : Component
{
    public Image classIcon_ { get; set; } = null!;
    public Label className_ { get; set; } = null!;
    public Label rankNum_ { get; set; } = null!;
    /// <summary>Something can be learnt now.</summary>
    public SceneObject strReadyIcon_ { get; set; } = null!;
    public SceneObject newMarkIcon_ { get; set; } = null!;
    /// <summary>How much.</summary>
    public Label newNumber_ { get; set; } = null!;
}

/// <summary>The parts of a step in the list of all that a class can learn.</summary>
public sealed class ClassSkillTreeSimpleListButtonImpl : Component
{
    // What it brings: a skill, or a recipe.
    public SkillThumbnail skillThumb_ { get; set; } = null!;
    public RewardThumbnail rewardThumb_ { get; set; } = null!;
    public Label indexName_ { get; set; } = null!;

    public SceneObject readyMark_ { get; set; } = null!;
    public SceneObject lockMark_ { get; set; } = null!;
    public SceneObject doneMark_ { get; set; } = null!;
    public Label rankCaption_ { get; set; } = null!;
    public Label rankText_ { get; set; } = null!;
    /// <summary>Why it is locked.</summary>
    public Label infoText_ { get; set; } = null!;
}
