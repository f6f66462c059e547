using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Widgets;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Characters;

/// <summary>Celebrates whoever joins the player's friends, wherever that happens.</summary>
public sealed class DialogWelcome : Component, CommonDialog.ICustomCommonDialog
{
    const float AppearTime = 0.4f, FaceSize = 300, FacePlace = 70;

    public Image Picture { get; set; } = null!;
    public Image ClassIcon { get; set; } = null!;
    public Label ClassName { get; set; } = null!;
    public Label FullName { get; set; } = null!;
    /// <summary>Everybody has words of their own.</summary>
    public Label Greeting { get; set; } = null!;

    /// <param name="text">How they have come; none for the usual words.</param>
    public static Promise<int> Open(PartyStatus friend, string? text = null)
    {
        SoundSystem.Current?.PlaySe("SE_SYS_REWARD");
        var option = CommonDialog.Option.NEWS;
        option.PrefabName = "System/DialogWelcome";
        option.CustomParam = friend;
        return CommonDialog.Open(option, text ?? Words.Of(CAPTURE_RESULT__DIALOG_NEW_MEMBER, ("c0", GameData.Instance.ReadCreatureDataInfo(friend.GetCreatureIndex()).Message)));
    }

    void CommonDialog.ICustomCommonDialog.OnOpen(CommonDialog.Option opt)
    {
        var friend = (PartyStatus)opt.CustomParam!;
        string code = GameData.Instance.ConvertKorvoString(GameData.Instance.ReadCreatureDataInfo(friend.GetCreatureIndex()).ThumbnailId);
        FullName.Text = friend.Name;
        ClassIcon.Sprite = IconManager.GetClassIcon(friend.classIndex);
        ClassName.Text = GameData.Instance.GetClassName(friend.classIndex);
        Greeting.Text = Enum.TryParse<MESSAGE_MD_COMMON>("WELCOME_" + code, ignoreCase: true, out var words) ? Words.Of(words) : "";
        // Not everybody has a class, or speaks.
        ClassIcon.Object.Parent!.Active = ClassIcon.Sprite != null;
        Greeting.Object.Parent!.Active = Greeting.Text != "";
        if (friend.StandingFileName != "") IconManager.GetLargeImage($"{friend.StandingFileName}_FINE", Picture.Object).Done(Show);
        else
        {
            // Whoever only helps others to grow has no figure, but a face.
            Picture.Object.Rect!.Size = new(FaceSize);
            Picture.Object.Position = new(0, FacePlace, 0);
            Show(IconManager.GetCharaIcon(friend.FaceThumbnail ?? ""));
        }
    }

    void Show(Sprite? picture)
    {
        Picture.Sprite = picture;
        Picture.Object.FadeTo(1, AppearTime);
    }
}
