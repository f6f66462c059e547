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
        FullName.Text = friend.Name;
        ClassIcon.Sprite = IconManager.GetClassIcon(friend.classIndex);
        ClassName.Text = GameData.Instance.GetClassName(friend.classIndex);
        Greeting.Text = GreetingOf(friend);
        // Hide the class and the greeting if the character has none.
        ClassIcon.Object.Parent!.Active = ClassIcon.Sprite != null;
        Greeting.Object.Parent!.Active = Greeting.Text != "";
        bool hasFullPicture = friend.StandingFileName != "";
        if (hasFullPicture) IconManager.GetLargeImage($"{friend.StandingFileName}_FINE", Picture.Object).Done(Show);
        else ShowFace(friend);
    }

    /// <summary>Returns what the character says to the player; an empty text if there is nothing.</summary>
    static string GreetingOf(PartyStatus friend)
    {
        string code = GameData.Instance.ConvertKorvoString(GameData.Instance.ReadCreatureDataInfo(friend.GetCreatureIndex()).ThumbnailId);
        bool hasGreeting = Enum.TryParse<MESSAGE_MD_COMMON>("WELCOME_" + code, ignoreCase: true, out var greeting);
        return hasGreeting ? Words.Of(greeting) : "";
    }

    /// <summary>Shows only the face. Characters that only serve as materials have no full picture.</summary>
    void ShowFace(PartyStatus friend)
    {
        Picture.Object.Rect!.Size = new(FaceSize);
        Picture.Object.Position = new(0, FacePlace, 0);
        Show(IconManager.GetCharaIcon(friend.FaceThumbnail ?? ""));
    }

    void Show(Sprite? picture)
    {
        Picture.Sprite = picture;
        Picture.Object.FadeTo(1, AppearTime);
    }
}
