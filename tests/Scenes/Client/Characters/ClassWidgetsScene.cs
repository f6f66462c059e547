/*
 * Lays out class buttons, skill steps, disk orbs and a row of materials on one screen, with real
 * class data beside made-up records for states that the data may not offer. Open fills the rows,
 * using AddClass and AddStep to set the parts of a button by hand. The steps then fill the last
 * free place in the material row, compare its padding before and after, and open the dialog for a
 * skill.
 */
using Quorlane.Client;
using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;
using Node = Quorlane.Records.xd.ClassLevel.DataInfo;

namespace Quorlane.TestScenes;

/// <summary>Shows the parts of the lists and disks of classes, and a row of materials.</summary>
sealed class ClassWidgetsScene : PlayerScene
{
    CharacterDetailBaseMaterialGroup Materials => Find("Materials").Get<CharacterDetailBaseMaterialGroup>()!;

    protected override void Open()
    {
        base.Open();
        Show("""
            <layout anchor="fill">
              <use layout="ground/Backdrop"/>
              <image style="header"><text style="header-title" text="クラスの部品"/></image>
              <column anchor="fill" margin="40 120 40 24" spacing="20" across="center">
                <row name="Classes" height="112" fit="width" spacing="16"/>
                <column name="Steps" fit="both" spacing="12"/>
                <row name="Orbs" height="84" fit="width" spacing="6"/>
                <row name="Materials" component="Image CharacterDetailBaseMaterialGroup" style="well-dark" size="640 130" along="start" spacing="20"
                    layoutgroup="." items="A, B, C, D"
                     defaultpadding="24 0 24 0" fullitempadding="46 0 46 0">
                  <image name="A" style="well" size="122"/><image name="B" style="well" size="122"/>
                  <image name="C" style="well" size="122"/><image name="D" style="well" size="122" active="no"/>
                </row>
              </column>
            </layout>
            """);
        var classes = GameData.Instance.GetDefinedClassIndexList();
        // The position doubles as the number of news: the first class has 0 and shows no marks,
        // the second has 1 and shows them.
        foreach (var (i, index) in classes.Take(2).Index()) AddClass(index, i);
        // The second, third and fourth step teach two skills and a recipe.
        var nodes = GameData.Instance.GetClassLevelDataInfoList(classes[0])[1..4];
        foreach (var node in nodes) AddStep(node);
        // A made-up step that borrows the skill and index of a real one and adds flag bit 24, to
        // show the button's hidden look.
        AddStep(new() { skillIndex = nodes[0].skillIndex, vellinAndHideFlag = 1 << 24, index = nodes[0].index });
        // Eight orbs in all: the three real steps, then one with the flag, one with only an index,
        // one empty, one with only a skill and one with only a recipe.
        Node[] orbs =
        [
            .. nodes, new() { index = nodes[0].index, vellinAndHideFlag = 1 << 24 }, new() { index = nodes[0].index }, new(), new() { skillIndex = 1 }, new() { recipeIndex = 1 },
        ];
        foreach (var node in orbs) Layouts.Create("menu/SkillTreeClassRankDiskOrb", Find("Orbs")).Get<SkillTreeClassRankDiskOrbImpl>()!.Info = node;
        Materials.Layout();
    }

    public ClassWidgetsScene()
    {
        Look("parts");
        // Place D starts inactive, so three of four places are filled and the left value of
        // defaultpadding, 24, applies.
        Check("a free place leaves the row where it begins", () => Materials.LayoutGroup.Padding.Left == 24);
        Do("fill it", () =>
        {
            // Layout is called by hand after D is switched on. With all four places filled, the
            // left value of fullitempadding, 46, is expected.
            Find("Materials/D").Active = true;
            Materials.Layout();
        });
        Check("a full row stands in the middle", () => Materials.LayoutGroup.Padding.Left == 46);
        // Uses the first step of the class, which the rows above leave out because their range
        // starts at 1.
        Do("look at a skill", () =>
            SkillListViewerDialog.Open((dg.skill.Index)GameData.Instance.GetClassLevelDataInfoList(GameData.Instance.GetDefinedClassIndexList()[0])[0].skillIndex));
        Wait(0.3f);
    }

    void AddClass(dg.xclass.Index index, int news)
    {
        var button = Layouts.Create("menu/ClassSKillTreeTopButton", Find("Classes")).Get<ClassSKillTreeTopButtonImpl>()!;
        button.classIcon_.Sprite = IconManager.GetClassIcon(index);
        button.className_.Text = GameData.Instance.GetClassName(index);
        button.rankNum_.Text = $"{GameData.Instance.GetClassRankAll(index, 0)}";
        // The ready mark and the new mark go on and off together, and only a number above 0 lights
        // them.
        button.strReadyIcon_.Active = button.newMarkIcon_.Active = news > 0;
        button.newNumber_.Text = $"{news}";
    }

    void AddStep(Node node)
    {
        var button = Layouts.Create("menu/ClassSkillTreeSimpleListButton", Find("Steps")).Get<ClassSkillTreeSimpleListButtonImpl>()!;
        // A step counts as a recipe when its recipe index is not 0. That decides which of the two
        // thumbnails shows and where the name comes from.
        bool isRecipe = node.recipeIndex != 0, isLearnt = GameData.Instance.IsRememberClassSkill(node, 0);
        button.skillThumb_.Object.Active = !isRecipe;
        button.rewardThumb_.Object.Active = isRecipe;
        button.skillThumb_.SkillIndex = (dg.skill.Index)node.skillIndex;
        // Must come before the name is set, since a recipe's name is read back from this
        // thumbnail.
        if (isRecipe) button.rewardThumb_.Reward = new() { recipeIndex = node.recipeIndex };
        button.indexName_.Text = isRecipe ? button.rewardThumb_.RewardName : GameData.Instance.GetSkillName((dg.skill.Index)node.skillIndex);
        button.rankCaption_.Text = node.IsHidden() ? "まだ学べない" : "ランク";
        button.rankText_.Text = node.IsHidden() ? "" : $"{node.GetBitIndex()}";
        button.infoText_.Text = node.IsHidden() ? "学園が大きくなるまでお待ちください" : "";
        // Exactly one of the three marks shows. A hidden step has only the lock, even if it is
        // learnt; otherwise the learnt state picks done or ready.
        button.lockMark_.Active = node.IsHidden();
        button.doneMark_.Active = isLearnt && !node.IsHidden();
        button.readyMark_.Active = !isLearnt && !node.IsHidden();
    }
}
