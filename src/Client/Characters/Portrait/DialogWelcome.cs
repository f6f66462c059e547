using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Widgets;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Characters;

/// <summary>The part of a dialog that shows a new character who joins the player.</summary>
public sealed class DialogWelcome : Component, CommonDialog.ICustomCommonDialog
{
    const float AppearTime = 0.4f, FaceSize = 300, FacePlace = 70;

    public Image Picture { get; set; } = null!;
    public Image ClassIcon { get; set; } = null!;
    public Label ClassName { get; set; } = null!;
    public Label FullName { get; set; } = null!;
    /// <summary>What the new character says to the player.</summary>
    public Label Greeting { get; set; } = null!;

    /// <param name="text">The message that tells how the character has come; null for the usual message.</param>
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
        // Hide the class and the greeting if the character has none.
        ClassIcon.Object.Parent!.Active = ClassIcon.Sprite != null;
        Greeting.Object.Parent!.Active = Greeting.Text != "";
        if (friend.StandingFileName != "") IconManager.GetLargeImage($"{friend.StandingFileName}_FINE", Picture.Object).Done(Show);
        else
        {
            // Characters that only serve as materials have no full picture, so show their face.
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
