using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Characters;

/// <summary>Shows the conditions that harm a character in a dungeon.</summary>
public sealed class PartyConditionParamRootUI : Component
{
    readonly List<CharaStateUI> icons = [];

    /// <summary>The icon of the first condition. It is copied for the other conditions.</summary>
    public CharaStateUI First { get; set; } = null!;
    /// <summary>A text that says that no condition harms the character.</summary>
    public SceneObject Nothing { get; set; } = null!;

    public void SetParameters(dg.status.Index[]? badStatusArray, SkillExplanationSkillWindowUI window)
    {
        var conditions = badStatusArray ?? [];
        Nothing.Active = conditions.Length == 0;
        if (icons.Count == 0) icons.Add(First);
        while (icons.Count < conditions.Length) icons.Add(First.Object.Copy(First.Object.Parent!).Get<CharaStateUI>()!);
        foreach (var (i, icon) in icons.Index())
        {
            icon.Object.Active = i < conditions.Length;
            if (i < conditions.Length) icon.SetParam(conditions[i], window);
        }
    }

    public void SetCursorActive(bool isActive)
    {
        foreach (var icon in icons) icon.HasCursor = isActive;
    }
}

/// <summary>Shows the icon and the name of one condition. A tap opens its explanation.</summary>
public sealed class CharaStateUI : Component
{
    public SkillThumbnail SkillThumbnail { get; set; } = null!;
    public Label StateName { get; set; } = null!;

    /// <summary>Shows or hides the cursor that marks the icon as selected. SkillThumbnail.Active changes this cursor, and not the icon itself.</summary>
    internal bool HasCursor { set => SkillThumbnail.Active = value; }

    public void SetParam(dg.status.Index index, SkillExplanationSkillWindowUI window)
    {
        var data = GameData.Instance;
        SkillThumbnail.statusIndex = index;
        // Look up the id of the name. The explanation needs no such step: its id is the index of the condition.
        var nameId = (MESSAGE_MD_DATABASE_STATUS_NAME)data.GetReadStatusDataInfo(index).MessageId;
        var explanationId = (MESSAGE_MD_DATABASE_STATUS_EXPLANATION)index;
        StateName.Text = data.GetStatusName(nameId);
        UIUtility.SetEventListener(SkillThumbnail.OnClick, () =>
        {
            // The cursor stays on the icon until the player closes the window.
            HasCursor = true;
            window.Open(data.GetStatusExplanationName(explanationId), StateName.Text, spExplanation: "");
        });
    }
}
