using static Quorlane.Records.dg.skill.Group;

namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>Shows a skill, an ability, a status effect or an empty slot as a square icon. Coloured gems show what a skill does.</summary>
public sealed class SkillThumbnail : Graphic
{
    const string EmptyBackground = "Ui_SkillBg_NonSkill";

    dg.skill.Index skillIndex_;
    dg.xclass.ability.category.Index abilityCategoryIndex_;
    dg.status.Index statusIndex_;

    public SkillThumbnailImpl Impl { get; set; } = null!;

    /// <summary>Raised when the player taps the icon, unless the icon is empty.</summary>
    public UiEvent OnClick { get; set; } = new();

    protected override bool TakesHits => HitTarget && OnClick.HasListeners;

    /// <summary>Whether an icon without a skill shows an empty slot. If false, an icon without a skill is invisible.</summary>
    public bool NoneBlankMode { get; set; } = true;
    /// <summary>Whether the icon is marked as the selected one.</summary>
    [NotAuthored]
    public bool Active
    {
        get;
        set
        {
            field = value;
            Impl.CursorImage.Active = value;
        }
    }
    public bool Disabled { get; set; }
    [NotAuthored]
    public bool ShowTypeNameText
    {
        get;
        set
        {
            field = value;
            Impl.NameText.Object.Active = value;
        }
    }
    /// <summary>Whether the icon has a mark that says that the skill cannot be removed.</summary>
    [NotAuthored]
    public bool ShowUnreleasableImage
    {
        get;
        set
        {
            field = value;
            Impl.UnreleasableImage.Active = value;
        }
    }
    [NotAuthored] public bool IsCheckEnable { get; private set; }

    [NotAuthored]
    public dg.skill.Index SkillIndex
    {
        get => skillIndex_;
        set => ShowSkill(value, isLocked: false);
    }

    /// <summary>Shows a skill that the character cannot use yet. Only the background for its kind is visible.</summary>
    [NotAuthored]
    public dg.skill.Index LockSkillIndex
    {
        get => skillIndex_;
        set => ShowSkill(value, isLocked: true);
    }

    /// <summary>The kind of class ability to show.</summary>
    [NotAuthored]
    public dg.xclass.ability.category.Index categoryIndex
    {
        get => abilityCategoryIndex_;
        set
        {
            abilityCategoryIndex_ = value;
            if (value == 0)
            {
                ShowNothing();
                return;
            }
            string main = GameData.Instance.GetClassAbilityCategorThumbnailMainName(value);
            string sub = GameData.Instance.GetClassAbilityCategorThumbnailSubName(value);
            Show("Ui_SkillBg_Class_None", "Ui_SkillIconMain_" + main, sub == "" ? null : "Ui_SkillIconSub_" + sub);
        }
    }

    [NotAuthored]
    public dg.status.Index statusIndex
    {
        get => statusIndex_;
        set
        {
            statusIndex_ = value;
            if (value == 0) ShowNothing();
            else Show(null, "Ui_StatusMutation_Icon_" + GameData.Instance.GetStatusCategorThumbnailMainName(value), null);
        }
    }

    /// <summary>Returns what an awakening would change about a character, for example its skills. Despite the name, this is no limit break.</summary>
    public static KorvoPartyAwakeResult GetLimitBreakParam(PartyStatus partyStatus) =>
        GameData.Instance.CheckPartyAwakeParam(GameData.AwakeningOf(partyStatus.GetUniqueId()), true);

    public void OnTap()
    {
        if (skillIndex_ != 0 || abilityCategoryIndex_ != 0 || statusIndex_ != 0) OnClick.Invoke();
    }

    public void SetButtonSound(AppButton.SoundType sound) => Get<AppButton>()!.SetClickSound(sound);
    public void SetCheckMark(bool isChecked) => IsCheckEnable = isChecked;
    public void SetFrameWindow(bool shows) => Impl.Frame.Object.Active = shows;
    /// <summary>Makes the sign of the skill faint, or shows it normally.</summary>
    public void SetAlphaCutMode(bool isFaint) => Impl.IconMain.Color = Color.White.WithAlpha(isFaint ? 0.3f : 1);
    public void SetOtherModeColor() => Impl.Frame.Color = Theme.Color("thumb-frame").WithAlpha(0.16f);
    public void SetRaycastTargetAll(bool takesTouches) => HitTarget = takesTouches;

    public void SetColor(Color color)
    {
        foreach (var part in new Graphic[] { Impl.Background, Impl.Frame, Impl.IconMain, Impl.IconSub, Impl.NameText }) part.Color = color;
    }

    // These methods show empty or locked slots for skills that come from equipment.
    public void SetBgBlankLockImage() => Show("UI_EquippedIcon_Lock", null, null);
    public void SetBgBlankWeapon() => Show("UI_NotEquippedIcon_Weapon", null, null);
    public void SetBgBlankLockImageArmor() => Show("UI_NotEquippedIcon_Armor", null, null);
    public void SetBgBlankLockImageAccessories() => Show("UI_NotEquippedIcon_Accessories", null, null);

    /// <summary>Shows the level of the skill that an item has got by being awakened.</summary>
    public void SetAwakeSkillLevelFromItem(Item item)
    {
        bool isOwned = item.XId != 0;
        Impl.SkillLevelText.Text = isOwned
            ? GameData.Instance.GetNumberText(item.UpperLevel, GameData.COLOR_TYPE.NOT_CHANGE)
            : $"{GameData.Instance.GetItemDetailParameter(0).upperLevel}";
        Impl.SkillLevelText.Object.Active = true;
    }

    protected override void Populate(UiMesh mesh) { }

    void ShowSkill(dg.skill.Index index, bool isLocked)
    {
        skillIndex_ = index;
        if (index == dg.skill.Index.NONE)
        {
            ShowNothing();
            return;
        }
        var skill = GameData.Instance.GetSkillDataInfo(index);
        string background = "Ui_SkillBg_" + WordOf((dg.skill.Group)skill.Group);
        if (isLocked)
        {
            Show(background + "_Blank", main: null, sub: null);
            return;
        }
        Show(background + "_None", MainIconOf(skill), SubIconOf(skill));
        ShowGems(colors: skill.FactorType);
        if (ShowTypeNameText) Impl.NameText.Text = GameData.Instance.GetSkillName(index);
        Impl.NameText.Object.Active = ShowTypeNameText;
    }

    static string? MainIconOf(dg.skill.DataInfo skill)
    {
        if (skill.ThumbnailMain == 0) return null;
        var icon = GameData.Instance.ReadSkillIconMainDataInfo((dg.skill.icon.main.Index)skill.ThumbnailMain);
        return "Ui_SkillIconMain_" + icon.LabelSymbol.Text;
    }

    static string? SubIconOf(dg.skill.DataInfo skill)
    {
        if (skill.ThumbnailSub == 0) return null;
        var icon = GameData.Instance.GetSkillIconSubDataInfo((dg.skill.icon.sub.Index)skill.ThumbnailSub);
        return "Ui_SkillIconSub_" + icon.LabelSymbol.Text;
    }

    /// <summary>Shows a coloured gem for each of the bits 0b0010, 0b0100 and 0b1000 that is set. If any other bit is set, shows no gems.</summary>
    void ShowGems(uint colors)
    {
        const uint AllGems = 0b1110;
        bool isValid = (colors & ~AllGems) == 0;
        for (int i = 0; i < Impl.Factors.Length; i++)
        {
            // Skip the lowest bit, because it means that the skill has no colour.
            bool hasGem = ((colors >> (i + 1)) & 1) != 0;
            Impl.Factors[i].Active = isValid && hasGem;
        }
    }

    void ShowNothing()
    {
        Show(EmptyBackground, null, null);
        Impl.Container.Active = NoneBlankMode;
    }

    void Show(string? background, string? main, string? sub)
    {
        Impl.Container.Active = true;
        Set(Impl.Background, background);
        Set(Impl.IconMain, main);
        Set(Impl.IconSub, sub);
        foreach (var factor in Impl.Factors) factor.Active = false;
        Impl.NameText.Object.Active = false;
        Impl.Frame.Object.Active = background != EmptyBackground;
        Impl.Frame.Color = Theme.Color(Disabled ? "thumb-frame-disabled" : "thumb-frame");
    }

    static void Set(Image image, string? name)
    {
        image.Sprite = name == null ? null : IconManager.GetIcon("skillicon", name);
        image.Object.Active = image.Sprite != null;
    }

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

/// <summary>The parts of the icon of a skill.</summary>
public sealed class SkillThumbnailImpl : Component
{
    public SceneObject Container { get; set; } = null!;
    public Image Frame { get; set; } = null!;
    public Image Background { get; set; } = null!;
    public Image IconMain { get; set; } = null!;
    public Image IconSub { get; set; } = null!;
    /// <summary>The red, the blue and the green gem, which show the colours of the skill.</summary>
    public SceneObject[] Factors { get; set; } = [];
    public SceneObject CursorImage { get; set; } = null!;
    public Label NameText { get; set; } = null!;
    public Label SkillLevelText { get; set; } = null!;
    public SceneObject UnreleasableImage { get; set; } = null!;
}
