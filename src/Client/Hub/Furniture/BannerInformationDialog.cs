using Quorlane.Client.Assets;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Hub;

/// <summary>The dialog that shows several news items as a list of banners. Some banners open a screen.</summary>
public sealed class BannerInformationDialog : DialogContent<BannerInformationDialog.Param>, ScrollListBehaviour.IScrollListOwner
{
    public sealed record Param(IReadOnlyList<KorvoNoticeEventResult> EventResult);

    public ScrollListBehaviour listController_ { get; set; } = null!;
    public PoolBehaviour listItem_ { get; set; } = null!;

    /// <summary>Fills the list, and tells the game core that the player has seen these news items.</summary>
    protected override void Fill(Param param)
    {
        listController_.SetItems(param.EventResult);
        listController_.Shrink();
        foreach (var news in param.EventResult) GameData.Instance.IncrementNoticeEvent(news);
    }

    SceneObject ScrollListBehaviour.IScrollListOwner.CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var news = (KorvoNoticeEventResult)item.Data!;
        var row = listItem_.Create(null, active: false);
        row.Part<Label>("Text").Text = new XString.ID((MESSAGE_MD_DATABASE_NOTICE_EVENT_NAME)news.messageId).GetString();
        var picture = row.Get<Image>()!;
        picture.Show(IconManager.GetLargeImage(GameData.Instance.ConvertKorvoString(news.homeBannerId), Object)).Done(picture.SetNativeSize);
        Lead(row.Get<AppButton>()!, news.targetId == 0 ? "" : GameData.Instance.ConvertKorvoString(news.targetId));
        return row;
    }

    void ScrollListBehaviour.IScrollListOwner.DeleteItem(ScrollListBehaviour.ScrollItem item) => listItem_.Release(item.Obj!);

    /// <summary>Makes a banner open a screen, after the player's data is saved. An empty target disables the banner.</summary>
    static void Lead(AppButton button, string target)
    {
        button.Enabled = target != "";
        button.Object.Part("Arrow").Active = target != "";
        UIUtility.SetEventListener(button.Click, () => UiaData.Instance.SaveGameDataJSONtoServer().Done(() => GroundMain.SetFrame(target)));
    }
}
