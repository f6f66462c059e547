using Quorlane.Client.Assets;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Ui.Dialogs;

/// <summary>A dialog that shows a piece of news with a picture. A button opens the screen that the news is about.</summary>
public sealed class CanvasBannerInfoDialog : Component, CommonDialog.ICustomCommonDialog
{
    public SceneObject MainText_ { get; set; } = null!;
    public Label Headline { get; set; } = null!;
    public Image Banner_ { get; set; } = null!;
    public AppButton BannerButton_ { get; set; } = null!;

    public sealed record Param(KorvoNoticeEventResult EventResult);

    void CommonDialog.ICustomCommonDialog.OnOpen(CommonDialog.Option opt)
    {
        if (opt.CustomParam is not Param { EventResult: var news }) return;
        GameData.Instance.IncrementNoticeEvent(news);
        Headline.Text = new XString.ID((MESSAGE_MD_DATABASE_NOTICE_EVENT_NAME)news.messageId).GetString();
        ShowBanner(GameData.Instance.ConvertKorvoString(news.homeBannerId));
        string target = news.targetId == 0 ? "" : GameData.Instance.ConvertKorvoString(news.targetId);
        BannerButton_.Object.Active = target != "";
        UIUtility.SetEventListener(BannerButton_.Click, () => UiaData.Instance.SaveGameDataJSONtoServer().Done(() => GroundMain.SetFrame(target)));
    }

    /// <summary>Shows the picture. Its space is reserved while it loads, so that no button moves away under the player's finger.</summary>
    void ShowBanner(string picture)
    {
        Banner_.Object.Active = picture != "";
        Banner_.Show(IconManager.GetLargeImage(picture, Object)).Done(Banner_.SetNativeSize);
    }
}
