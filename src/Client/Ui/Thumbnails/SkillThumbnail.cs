using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;
using static Quorlane.Records.dg.skill.Group;

namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>A skill as a square icon: its sort is the ground, and a sign says what it does. Abilities of classes are still to come.</summary>
[Pending]
public sealed class SkillThumbnail : Component
{
    dg.skill.Index skillIndex_;

    public SkillThumbnailImpl Impl { get; set; } = null!;

    /// <summary>Raised at a tap as long as there is a skill.</summary>
    public UiEvent OnClick { get; set; } = new();

    [NotAuthored]
    public dg.skill.Index SkillIndex
    {
        get => skillIndex_;
        set => Show(value, isLocked: false);
    }

    /// <summary>The same, for a skill that the character cannot use yet.</summary>
    [NotAuthored]
    public dg.skill.Index LockSkillIndex
    {
        get => skillIndex_;
        set => Show(value, isLocked: true);
    }

    public void OnTap()
    {
        if (skillIndex_ != dg.skill.Index.NONE) OnClick.Invoke();
    }

    void Show(dg.skill.Index index, bool isLocked)
    {
        skillIndex_ = index;
        var row = index == dg.skill.Index.NONE ? null : GameData.Instance.GetSkillDataInfo(index);
        string kind = row == null ? "NonSkill" : WordOf((dg.skill.Group)row.Group) + (isLocked ? "_Blank" : "_None");
        Impl.Background.Sprite = Find("Ui_SkillBg_" + kind);
        Sign(Impl.IconMain, "Main", isLocked || row is not { ThumbnailMain: > 0 } ? null
            : GameData.Instance.ReadSkillIconMainDataInfo((dg.skill.icon.main.Index)row.ThumbnailMain).LabelSymbol.Text);
        Sign(Impl.IconSub, "Sub", isLocked || row is not { ThumbnailSub: > 0 } ? null
            : GameData.Instance.GetSkillIconSubDataInfo((dg.skill.icon.sub.Index)row.ThumbnailSub).LabelSymbol.Text);
    }

    static void Sign(Image image, string place, string? label)
    {
        image.Object.Active = label != null;
        image.Sprite = label == null ? null : Find($"Ui_SkillIcon{place}_{label}");
    }

    static Sprite? Find(string name) => IconManager.GetIcon("skillicon", name);

    static string WordOf(dg.skill.Group group) => group switch
    {
        GROUP_CHARA_SPECIAL => "SpAttack",
        GROUP_CHARA_RESONANCE => "Resonance",
        GROUP_CHARA_PASSIVE => "Passive",
        GROUP_CLASS_PASSIVE or GROUP_GUILD_PASSIVE => "Class",
        GROUP_LAPIS or GROUP_AWAKE_LAPIS => "Equip",
        _ => "Skill",
    };
}

/// <summary>The parts of a skill's icon.</summary>
public sealed class SkillThumbnailImpl : Component
{
    public Image Background { get; set; } = null!;
    public Image IconMain { get; set; } = null!;
    public Image IconSub { get; set; } = null!;
    public SceneObject CursorImage { get; set; } = null!;
}
