using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

/// <summary>How a member of the party is at present. The game core waits until the player has seen it.</summary>
public sealed class StatusDialog : Modal
{
    const int FullSp = 100, MostSkills = 4;

    public Label titleText_ { get; set; } = null!;
    public Label bodyText_ { get; set; } = null!;
    public Image Picture { get; set; } = null!;

    public static Promise<ScreenLocker.ModalInfo> Open(KorvoStatusMenuParameter param) =>
        Open<StatusDialog>("System/StatusDialog", dialog => dialog.DoOpen(param)).Finally(GameData.AnswerStatusMenu);

    void DoOpen(KorvoStatusMenuParameter param)
    {
        var data = GameData.Instance;
        var member = data.GetCreatureAttrParameterInDungeon((int)param.creatureXID);
        titleText_.Text = GameData.KorvoCharToString(member.name);
        string[] skills = [.. member.activeSkillIndex.Take(MostSkills).Where(skill => skill != 0).Select(skill => "  " + data.GetSkillName((dg.skill.Index)skill))];
        bodyText_.Text = string.Join('\n', [$"HP {member.nowHp}/{member.maxHpP + member.maxHpS}", $"SP {member.nowSp}/{FullSp}", .. skills]);
        IconManager.GetLargeImage(data.GetCharacterOnePictureNameFromInDungeonParam(member), Object).Done(picture => Picture.Sprite = picture);
    }
}
