using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>The button of one class in the list of all classes.</summary>
public sealed class ClassSKillTreeTopButtonImpl : Component
{
    public Image classIcon_ { get; set; } = null!;
    public Label className_ { get; set; } = null!;
    public Label rankNum_ { get; set; } = null!;
    /// <summary>A mark that is visible if the player can pay for a new step of this class now.</summary>
    public SceneObject strReadyIcon_ { get; set; } = null!;
    public SceneObject newMarkIcon_ { get; set; } = null!;
    /// <summary>How many new steps of this class the player can learn now.</summary>
    public Label newNumber_ { get; set; } = null!;
}

/// <summary>One row in the list of all steps in the skill tree of a class. Each step gives a skill or a recipe.</summary>
public sealed class ClassSkillTreeSimpleListButtonImpl : Component
{
    // What the step brings: a skill or a recipe. Only one of the two icons is visible.
    public SkillThumbnail skillThumb_ { get; set; } = null!;
    public RewardThumbnail rewardThumb_ { get; set; } = null!;
    public Label indexName_ { get; set; } = null!;

    public SceneObject readyMark_ { get; set; } = null!;
    public SceneObject lockMark_ { get; set; } = null!;
    public SceneObject doneMark_ { get; set; } = null!;
    public Label rankCaption_ { get; set; } = null!;
    public Label rankText_ { get; set; } = null!;
    /// <summary>The reason why the step is locked.</summary>
    public Label infoText_ { get; set; } = null!;
}
