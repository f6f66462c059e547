using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Graphics;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>The dialog that shows the present state of a party member or a foe. The game core waits until the player has closed it.</summary>
public sealed class StatusDialog : Modal
{
    public Label titleText_ { get; set; } = null!;
    public TempRenderImage Picture { get; set; } = null!;
    public Label Level { get; set; } = null!;
    public Label Hp { get; set; } = null!;
    public Image HpBar { get; set; } = null!;
    public Label Sp { get; set; } = null!;
    public Image SpBar { get; set; } = null!;
    public Label Attack { get; set; } = null!;
    public Label Defense { get; set; } = null!;
    /// <summary>What the player should know before fighting a foe: its speed, weaknesses and strengths.</summary>
    public Label Traits { get; set; } = null!;
    public DetailSkillIconAllUI[] Skills { get; set; } = [];

    public static Promise<ScreenLocker.ModalInfo> Open(KorvoStatusMenuParameter param) =>
        Open<StatusDialog>("System/StatusDialog", dialog => dialog.DoOpen(param)).Finally(GameData.AnswerStatusMenu);

    void DoOpen(KorvoStatusMenuParameter param)
    {
        var data = GameData.Instance;
        var member = data.GetCreatureAttrParameterInDungeon((int)param.creatureXID);
        titleText_.Text = GameData.KorvoCharToString(member.name);
        var creature = data.ReadCreatureDataInfo((dg.creature.Index)member.index);
        // Only characters have a class. Foes have none.
        bool isFriend = creature.Xclass != 0;
        ShowValues(member, isFriend);
        Traits.Text = isFriend ? "" : string.Join('\n', TraitsOf(creature));
        Traits.Object.Active = Traits.Text != "";
        ShowSkills(member, isFriend);
        // Show the player's own character together with its equipment. The equipment of all others is unknown.
        var ownCharacter = data.GetPartyStatusFromUniqueId((int)param.creatureXID);
        // Also compare the species, because a foe can have the same id as a character who has stayed at home.
        bool isOwnCharacter = ownCharacter?.GetCreatureIndex() == creature.CreatureIndex;
        if (isOwnCharacter) Picture.MyPartyStatus = ownCharacter;
        else Picture.CreatureIndex = creature.CreatureIndex;
    }

    void ShowValues(KorvoCreatureAttrParameterInDungeon member, bool isFriend)
    {
        // The fields that end in P are the own values of the member. Those that end in S are what equipment and effects add.
        int maxHp = member.maxHpP + member.maxHpS;
        Level.Text = $"{member.level}";
        Hp.Text = $"{member.nowHp}/{maxHp}";
        Sp.Text = $"{member.nowSp}/{DungeonStatusManager.FullSp}";
        Attack.Text = $"{member.pAttackP + member.pAttackS}";
        Defense.Text = $"{member.defenseP + member.defenseS}";
        DungeonStatusManager.Fill(HpBar, member.nowHp, maxHp);
        DungeonStatusManager.Fill(SpBar, member.nowSp, DungeonStatusManager.FullSp);
        Sp.Object.Parent!.Active = isFriend;
        SpBar.Object.Parent!.Active = isFriend;
    }

    void ShowSkills(KorvoCreatureAttrParameterInDungeon member, bool isFriend)
    {
        var skills = member.activeSkillIndex.Where(skill => skill != 0).ToArray();
        foreach (var (index, row) in Skills.Index())
        {
            row.Object.Active = index < skills.Length;
            if (!row.Object.Active) continue;
            row.SetSkill((dg.skill.Index)skills[index], limitBreakSkillIndex: 0);
            // Show all skills of a foe as active skills.
            if (!isFriend) row.cap_.Text = Words.Of(MESSAGE_MD_COMMON.MEMBER_DETAILS__TEXT_ACTIVE_SKLILL);
        }
    }

    static IEnumerable<string> TraitsOf(dg.creature.DataInfo foe)
    {
        var speed = (dg.creature.Speed)foe.Speed;
        if (speed != dg.creature.Speed.SPEED_NORMAL) yield return Words.Of(speed == dg.creature.Speed.SPEED_DOUBLE ? FOE__FAST : FOE__SLOW);
        if (foe.Weakness != 0) yield return Words.Of(FOE__WEAK, ("what", NamesOf(foe.Weakness)));
        if (foe.Strength != 0) yield return Words.Of(FOE__STRONG, ("what", NamesOf(foe.Strength)));
    }

    static string NamesOf(short elements)
    {
        var contained = elementNames.Where(element => ((dg.creature.Element)elements).HasFlag(element.Element));
        return string.Join('・', contained.Select(element => Words.Of(element.Name)));
    }

    static readonly (dg.creature.Element Element, MESSAGE_MD_DUNGEON Name)[] elementNames =
    [
        (dg.creature.Element.BODY, FOE__BODY), (dg.creature.Element.MAGIC, FOE__MAGIC), (dg.creature.Element.FIRE, FOE__FIRE), (dg.creature.Element.ICE, FOE__ICE),
        (dg.creature.Element.THUNDER, FOE__THUNDER),
    ];
}
