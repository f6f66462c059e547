/*
 * Puts the growth, level limit, equipment and class skill widgets on one card, then tests what a
 * tap on the equipment does. Open fills the widgets from the first party member and from a second
 * status of the same creature, which serves both as the grown state and as the one shown in the
 * second equipment row. The equipment event writes the tapped place into a field, which a later
 * step checks.
 */
using Quorlane.Client;
using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Ui.Dialogs;

namespace Quorlane.TestScenes;

/// <summary>Shows the widgets for a character's growth, its equipment, and the skills that its class has learnt.</summary>
sealed class CharacterWidgetsScene : PlayerScene
{
    /// <summary>
    /// Starts at -1, which is no place, so the check for 0 can pass only after the event has come.
    /// </summary>
    int chosen = -1;

    protected override void Open()
    {
        base.Open();
        Show("""
            <layout anchor="fill">
              <use layout="ground/Backdrop"/>
              <image style="header"><text style="header-title" text="育成と装備"/></image>
              <column name="Card" component="Image" style="card" anchor="top wide" margin="24 0" fit="height"
                      at="0 -116" padding="60 28 48 32" spacing="12" across="start">
                <use name="Grown" layout="menu/StrengtheningStatusUI"/>
                <use name="Limit" layout="menu/LevelLimitUI"/>
                <use name="Gear" layout="menu/EquipmentItemAllUI"/>
                <use name="Bare" layout="menu/EquipmentItemAllUI"/>
                <row name="Classes" width="552" height="112" spacing="8"/>
              </column>
            </layout>
            """);
        var minato = GameData.Instance.GetPartyWarehouse()[0];
        var next = new PartyStatus();
        next.ReadBaseParameter(minato.GetCreatureIndex(), 12);
        next.Rank = 2;
        Find("Grown").Get<StrengtheningStatusUI>()!.SetStrengtheningParameters(minato, next);
        Find("Limit").Get<LevelLimitUI>()!.SetResultLevels(10, 30, 40);
        var gear = Find("Gear").Get<EquipmentItemAllUI>()!;
        gear.SetEquipmentItemList(minato);
        gear.SetEquipmentItemBtnEvent((place, _) => chosen = place);
        Find("Bare").Get<EquipmentItemAllUI>()!.SetEquipmentItemList(next);
        // One window is made up front and handed to both class icons, so they share it.
        var window = SkillExplanationSkillWindowUI.CreateUI(Canvas, "Window", false)!;
        // Only the first icon gets a skill. The second gets null and so shows the icon without
        // one.
        foreach (var (i, learnt) in ClassSkills(minato.classIndex).Take(2).Index())
            ClassSkillIconUI.CreateUI(Find("Classes"), $"Class{i}")!.SetClassParam(i == 0 ? learnt : null, window);
    }

    public CharacterWidgetsScene()
    {
        Look("all");
        Do("tap the weapon", () => Player.Tap(Find("Gear/EquipmentPos1").Find("ItemIcon")!));
        Check("its place is told", () => chosen == 0);
        // This place shows a lock, so the tap should bring up a modal message, which the next step
        // waits for.
        Do("tap the ring", () => Player.Tap(Find("Gear/EquipmentPos3").Find("LockItemIcon")!));
        Until("the player hears that it is too early", () => ScreenLocker.IsModaled);
        Do("close", () => ScreenLocker.Unmodal());
    }

    static IEnumerable<ClassSkillIconUI.ClassSkillUISet> ClassSkills(dg.xclass.Index calling)
    {
        var nodes = GameData.Instance.GetClassLevelDataInfoList(calling);
        // Kind 0 is left out. The query is lazy, so with Take(2) in Open no more than two sets are
        // built.
        return GameData.Instance.GetClassViewEffectDict(calling, uint.MaxValue, false).Keys.Where(kind => kind != 0)
            .Select(kind => new ClassSkillIconUI.ClassSkillUISet(calling, uint.MaxValue, kind, nodes));
    }
}
