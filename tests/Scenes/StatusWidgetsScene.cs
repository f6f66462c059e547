/*
 * Shows one character's widgets on a single card and checks that two of them react. Open runs
 * first and fills the card from the first member of the party warehouse; the steps declared in the
 * constructor then look the widgets up by the names given there. The field told carries the
 * explanation from a skill icon's listener to the check after the tap.
 */
using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Ui.Status;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>What the screens of a character are put together from: stars, terrain, experience and skills.</summary>
sealed class StatusWidgetsScene : PlayerScene
{
    string told = "";

    protected override void Open()
    {
        base.Open();
        Show("""
            <layout anchor="fill">
              <use layout="ground/Backdrop"/>
              <image style="header"><text name="Who" style="header-title"/></image>
              <column name="Card" component="Image" style="card" anchor="top wide" margin="24 0" fit="height" at="0 -116" padding="60 32 48 36" spacing="14" across="start"/>
            </layout>
            """);
        var akari = GameData.Instance.GetPartyWarehouse()[0];
        var card = Canvas.Find("Card")!;
        Canvas.Find("Who")!.Get<Label>()!.Text = akari.Name;
        RarityUI.CreateUI(card, "Stars")!.SetRarity(5, 2);
        AttributeUI.CreateUI(card, "Terrain")!.SetAttribute(akari.Terrain);
        BaseExpUI.CreateUI(card, "Exp")!.SetExp(150, 100, 200, false);
        BaseExpUI.CreateUI(card, "Next")!.SetExpNext(180, 100, 200, false);
        BaseExpUI.CreateUI(card, "Full")!.SetExp(9000, 0, 0, true);
        // The names Skill0, Skill1 and so on matter, because the tap step looks for Skill0/Icon.
        for (int i = 0; i < PartyStatus.SKILL_MAX; i++) AddSkill($"Skill{i}", akari.GetSkillIndex(i), default);
        // The last two icons cover the remaining cases: only a promised skill, and neither skill.
        AddSkill("Promised", default, akari.GetSkillIndex(0));
        AddSkill("Unknown", default, default);
    }

    public StatusWidgetsScene()
    {
        Do("help", () => Canvas.Find("Terrain")!.Get<AttributeUI>()!.SetTerrainVisible(true));
        Tap("Skill0/Icon");
        Check("it tells of the skill", () => told != "");
        // Creates the stars again under the same name and parent. The next check fails if the
        // first row is still alive beside the new one.
        Do("make it anew", () => RarityUI.CreateUI(Canvas.Find("Card")!, "Stars")!.SetRarity(3));
        Check("there is one row of stars", () => Canvas.GetBelow<RarityUI>().Count(stars => stars.IsAlive) == 1);
    }

    void AddSkill(string name, dg.skill.Index skill, dg.skill.Index promised)
    {
        var icon = DetailSkillIconAllUI.CreateUI(Canvas.Find("Card")!, name)!;
        icon.SetSkill(skill, promised);
        icon.SetSkillBtnAddListener(texts => told = texts.SkillExplanation);
    }
}
