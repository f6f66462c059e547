using Quorlane.Client.Graphics;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>How a member of the party or a foe is at present. The game core waits until the player has seen it.</summary>
public sealed class StatusDialog : Modal
{
    const int FullSp = 100, MostSkills = 4;

    public Label titleText_ { get; set; } = null!;
    public Label bodyText_ { get; set; } = null!;
    public TempRenderImage Picture { get; set; } = null!;

    public static Promise<ScreenLocker.ModalInfo> Open(KorvoStatusMenuParameter param) =>
        Open<StatusDialog>("System/StatusDialog", dialog => dialog.DoOpen(param)).Finally(GameData.AnswerStatusMenu);

    void DoOpen(KorvoStatusMenuParameter param)
    {
        var data = GameData.Instance;
        var member = data.GetCreatureAttrParameterInDungeon((int)param.creatureXID);
        titleText_.Text = GameData.KorvoCharToString(member.name);
        var creature = data.ReadCreatureDataInfo((dg.creature.Index)member.index);
        bool isFriend = creature.Xclass != 0;
        bodyText_.Text = string.Join('\n',
        [
            $"Lv.{member.level}", $"HP {member.nowHp}/{member.maxHpP + member.maxHpS}", .. isFriend ? [$"SP {member.nowSp}/{FullSp}"] : Enumerable.Empty<string>(),
            Words.Of(STATUS__VALUES, ("attack", member.pAttackP + member.pAttackS), ("defense", member.defenseP + member.defenseS)), .. isFriend ? [] : TraitsOf(creature),
            .. member.activeSkillIndex.Take(MostSkills).Where(skill => skill != 0).Select(skill => "  " + data.GetSkillName((dg.skill.Index)skill)),
        ]);
        // Only of the player's own characters one knows what they hold.
        if (data.GetPartyStatusFromUniqueId((int)param.creatureXID) is { } own && own.GetCreatureIndex() == creature.CreatureIndex) Picture.MyPartyStatus = own;
        else Picture.CreatureIndex = creature.CreatureIndex;
    }

    /// <summary>What one should know before a fight.</summary>
    static IEnumerable<string> TraitsOf(dg.creature.DataInfo foe)
    {
        if ((dg.creature.Speed)foe.Speed != dg.creature.Speed.SPEED_NORMAL)
            yield return Words.Of((dg.creature.Speed)foe.Speed == dg.creature.Speed.SPEED_DOUBLE ? FOE__FAST : FOE__SLOW);
        if (foe.Weakness != 0) yield return Words.Of(FOE__WEAK, ("what", NamesOf(foe.Weakness)));
        if (foe.Strength != 0) yield return Words.Of(FOE__STRONG, ("what", NamesOf(foe.Strength)));
    }

    static string NamesOf(short elements) => string.Join('・', from named in elementNames where ((dg.creature.Element)elements).HasFlag(named.Element) select Words.Of(named.Name));

    static readonly (dg.creature.Element Element, MESSAGE_MD_DUNGEON Name)[] elementNames =
    [
        (dg.creature.Element.BODY, FOE__BODY), (dg.creature.Element.MAGIC, FOE__MAGIC), (dg.creature.Element.FIRE, FOE__FIRE), (dg.creature.Element.ICE, FOE__ICE),
        (dg.creature.Element.THUNDER, FOE__THUNDER),
    ];
}
