using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>Nobody of the player's parties has had as many points in the tower.</summary>
public sealed class CommonDialogDeathPromenadeScore : Component, CommonDialog.ICustomCommonDialog
{
    public sealed record Param(long Score);

    public Label Point { get; set; } = null!;

    public static Promise<int> Open(long score)
    {
        SoundSystem.Instance.PlaySe("SE_SYS_REWARD");
        var option = CommonDialog.Option.NOTICE_CLOSE;
        (option.PrefabName, option.CustomParam) = ("system/CommonDialogDeathPromenadeScore", new Param(score));
        return CommonDialog.Open(option, Words.Of(DUNGEON_RESULT__CAPTION_BABEL_HISCORE) + "\n" + Words.Of(DUNGEON_RESULT__TEXT_BABEL_HISCORE));
    }

    void CommonDialog.ICustomCommonDialog.OnOpen(CommonDialog.Option opt) => Point.Text = $"{((Param)opt.CustomParam!).Score:N0}";
}
