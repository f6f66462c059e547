/*
 * Puts the widgets for a character's values on one card and tests two of their reactions: a tap on
 * a skill reports its texts, and a new terrain widget replaces the old one. Open takes the first
 * character of the warehouse, fills the widgets and adds three skill rows through AddSkill. The
 * constructor's steps then find the widgets by name. The field told carries the text from the
 * listener of a skill to the check.
 */
using Quorlane.Client;
using Quorlane.Client.Characters.Widgets;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows the widgets from which the screens of a character are built: stars, terrain, experience and skills.</summary>
sealed class StatusWidgetsScene : PlayerScene
{
    /// <summary>
    /// Keeps its first value until a tap runs the listener set in AddSkill, so a change proves that
    /// the listener was called.
    /// </summary>
    string told = "";

    protected override void Open()
    {
        base.Open();
        Show("""
            <layout anchor="fill">
              <use layout="ground/Backdrop"/>
              <image style="header"><text name="Who" style="header-title"/></image>
              <column name="Card" component="Image" style="card" anchor="top wide" margin="24 0" fit="height"
                      at="0 -116" padding="60 32 48 36" spacing="14" across="start"/>
            </layout>
            """);
        var akari = GameData.Instance.GetPartyWarehouse()[0];
        var card = Canvas.Find("Card")!;
        Canvas.Find("Who")!.Get<Label>()!.Text = akari.Name;
        // The raised rank goes into a copy, so the widget can compare before and after while the
        // player's own character stays as it was.
        var next = akari.Copy();
        next.Rank = akari.Rank + 1;
        next.RarityOffset = 1;
        Layouts.Create("menu/StatusBaseUI", card).Get<StatusBaseUI>()!.SetParameters(akari, next);
        BaseExpUI.CreateUI(card, "Coming")!.SetExpNext(180, 100, 200, false);
        BaseExpUI.CreateUI(card, "Full")!.SetExp(9000, 0, 0, true);
        // The three rows cover a skill that is there, one that is only promised, and neither of
        // them. The default value 0 means none.
        AddSkill("Skill", akari.GetSkillIndex(2), default);
        AddSkill("Promised", default, akari.GetSkillIndex(0));
        AddSkill("Unknown", default, default);
    }

    public StatusWidgetsScene()
    {
        Do("help", () => Canvas.Find("StatusBaseUI")!.Get<StatusBaseUI>()!.SetTerrainUIVisible(true));
        Tap("Skill/Name");
        Check("it tells of the skill", () => told != "");
        Do("show another", () => AttributeUI.CreateUI(Canvas.Find("Marks")!, "Terrain")!.SetAttribute(dg.terrain.Index.FOREST));
        // Only living widgets are counted, as a removed one may still be found below the canvas. A
        // count of 2 would mean that the new one was added beside the old.
        Check("it has taken the place of the first", () => Canvas.GetBelow<AttributeUI>().Count(terrain => terrain.IsAlive) == 1);
    }

    void AddSkill(string name, dg.skill.Index skill, dg.skill.Index promised)
    {
        var icon = DetailSkillIconAllUI.CreateUI(Canvas.Find("Card")!, name)!;
        icon.SetSkill(skill, promised);
        // The listener is set on all rows, but the steps tap only the row "Skill".
        icon.SetSkillBtnAddListener(texts => told = texts.SkillExplanation);
    }
}
