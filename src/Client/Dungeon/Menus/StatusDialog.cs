using Quorlane.Client.Graphics;

namespace Quorlane.Client.Dungeon;

/// <summary>How a member of the party is at present. The game core waits until the player has seen it.</summary>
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
        string[] skills = [.. member.activeSkillIndex.Take(MostSkills).Where(skill => skill != 0).Select(skill => "  " + data.GetSkillName((dg.skill.Index)skill))];
        bodyText_.Text = string.Join('\n', [$"HP {member.nowHp}/{member.maxHpP + member.maxHpS}", $"SP {member.nowSp}/{FullSp}", .. skills]);
        var creature = (dg.creature.Index)member.index;
        // Only of the player's own characters one knows what they hold.
        if (data.GetPartyStatusFromUniqueId((int)param.creatureXID) is { } own && own.GetCreatureIndex() == creature) Picture.MyPartyStatus = own;
        else Picture.CreatureIndex = creature;
    }
}
