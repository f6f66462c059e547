/*
 * Shows skill thumbnails in every state in a grid, and then tests that a tap on one opens the
 * window with its explanation and another tap closes it. Open builds the grid and the window and
 * connects them through the click of the icon "whirl". The constructor adds the steps, which find
 * the icons by the names that Add gave them. Those names must therefore stay unique and agree with
 * the names in the steps.
 */
using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;
using Quorlane.GameCore.Data;

namespace Quorlane.TestScenes;

/// <summary>Shows all kinds of skills, class abilities, conditions and empty slots, and the window that explains a skill.</summary>
sealed class SkillThumbnailScene : PlayerScene
{
    /// <summary>
    /// Set in Open and read by the checks, which is why these may touch it only after the scene has
    /// opened.
    /// </summary>
    SkillExplanationSkillWindowUI window = null!;

    protected override void Open()
    {
        base.Open();
        ShowGrid("技");
        string[] skills = ["whirl", "morning_practice", "rally", "steady", "fireball", "blizzard", "chorus", "seal_edge_2"];
        // Each icon is named after the code of its skill. The steps rely on this when they tap
        // "whirl"; the other icons with the same skill have names of their own.
        foreach (string skill in skills) Add(skill, icon => icon.SkillIndex = Key<dg.skill.Index>(skill));
        Add("Named", icon => { icon.ShowTypeNameText = true; icon.SkillIndex = Key<dg.skill.Index>("whirl"); });
        Add("Cursor", icon => { icon.Active = true; icon.SkillIndex = Key<dg.skill.Index>("prayer"); });
        Add("Locked", icon => icon.LockSkillIndex = Key<dg.skill.Index>("whirl"));
        Add("Faint", icon => { icon.SkillIndex = Key<dg.skill.Index>("whirl"); icon.SetAlphaCutMode(true); });
        Add("Chained", icon => { icon.ShowUnreleasableImage = true; icon.SkillIndex = Key<dg.skill.Index>("whirl"); });
        // Rows with index 0 are passed over, since 0 stands for no entry, just as it gives the
        // empty slot below. The first real row is enough to show the kind.
        Add("Ability", icon =>
            icon.categoryIndex = (dg.xclass.ability.category.Index)MasterTables.Shared.Rows<dg.xclass.ability.category.DataInfo>().First(row => row.Index != 0).Index);
        Add("Condition", icon => icon.statusIndex = (dg.status.Index)MasterTables.Shared.Rows<dg.status.DataInfo>().First(row => row.Index != 0).Index);
        Add("Empty", icon => icon.SkillIndex = 0);
        Add("Lock", icon => icon.SetBgBlankLockImage());
        Add("Weapon", icon => icon.SetBgBlankWeapon());
        Add("Armor", icon => icon.SetBgBlankLockImageArmor());
        Add("Ring", icon => icon.SetBgBlankLockImageAccessories());
        window = SkillExplanationSkillWindowUI.CreateUI(Canvas, "Window", false)!;
        window.CloseButton.Click.Add(window.Close);
        var first = Canvas.Find("whirl")!.Get<SkillThumbnail>()!;
        // The texts are looked up at the time of the click, from the skill that the icon holds
        // then.
        first.OnClick.Add(() =>
        {
            var texts = DetailSkillIconAllUI.GetGroupParam(first.SkillIndex);
            window.Open(texts.SkillExplanation, texts.SkillName, texts.SkillSpOrEfficacy);
        });
    }

    public SkillThumbnailScene()
    {
        Look("icons");
        Tap("whirl");
        Check("the skill is explained", () => window.RootLayout.Active);
        Look("window");
        // The tap is aimed at the icon "Empty" in the grid and not at the close button, to show
        // that the player need not hit a certain spot.
        Do("touch the ground", () => Player.Tap(Canvas.Find("Empty")!));
        Check("a touch anywhere closes it", () => !window.RootLayout.Active);
    }

    /// <summary>
    /// Creates the icon from its layout, so it comes with the parts that the thumbnail needs, and
    /// names it before fill sets its state.
    /// </summary>
    void Add(string name, Action<SkillThumbnail> fill)
    {
        var icon = Layouts.Create("menu/SkillThumbnail", Canvas.Find("Grid")!);
        icon.Name = name;
        fill(icon.Get<SkillThumbnail>()!);
    }

    /// <summary>
    /// The table returns a plain number. A cast from it to an open type parameter does not compile,
    /// so Enum.ToObject makes the enum value.
    /// </summary>
    static T Key<T>(string code) where T : struct, Enum => (T)Enum.ToObject(typeof(T), MasterTables.Shared.Key<T>(code));
}
