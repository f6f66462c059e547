using Quorlane.Client.Assets;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Hub;

/// <summary>News that belong together, as a list of banners. Some lead to a screen.</summary>
public sealed class BannerInformationDialog : DialogContent<BannerInformationDialog.Param>, ScrollListBehaviour.IScrollListOwner
{
    public sealed record Param(IReadOnlyList<KorvoNoticeEventResult> EventResult);

    public ScrollListBehaviour listController_ { get; set; } = null!;
    public PoolBehaviour listItem_ { get; set; } = null!;

    /// <summary>The core counts how often each has been shown.</summary>
    protected override void Fill(Param param)
    {
        listController_.SetItems(param.EventResult);
        listController_.Shrink();
        foreach (var one in param.EventResult) GameData.Instance.IncrementNoticeEvent(one);
    }

    SceneObject ScrollListBehaviour.IScrollListOwner.CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var news = (KorvoNoticeEventResult)item.Data!;
        var row = listItem_.Create(null, active: false);
        row.Part<Label>("Text").Text = new XString.ID((MESSAGE_MD_DATABASE_NOTICE_EVENT_NAME)news.messageId).GetString();
        ShowPicture(row, item, GameData.Instance.ConvertKorvoString(news.homeBannerId));
        Lead(row.Get<AppButton>()!, news.targetId == 0 ? "" : GameData.Instance.ConvertKorvoString(news.targetId));
        return row;
    }

    void ScrollListBehaviour.IScrollListOwner.DeleteItem(ScrollListBehaviour.ScrollItem item) => listItem_.Release(item.Obj!);

    void ShowPicture(SceneObject row, ScrollListBehaviour.ScrollItem item, string name)
    {
        var image = row.Get<Image>()!;
        image.Color = Color.Clear;
        if (name != "") ResourceCache.LoadAndRefCount<Sprite>(name, Object).Done(picture =>
        {
            // The row may show other news by now.
            if (picture == null || !image.IsAlive() || item.Obj != null && item.Obj != row) return;
            (image.Sprite, image.Color) = (picture, Color.White);
            image.SetNativeSize();
        });
    }

    /// <summary>What the player has is safe before another screen opens.</summary>
    static void Lead(AppButton button, string target)
    {
        button.Enabled = target != "";
        button.Object.Part("Arrow").Active = target != "";
        UIUtility.SetEventListener(button.Click, () => UiaData.Instance.SaveGameDataJSONtoServer().Done(() => GroundMain.SetFrame(target)));
    }
}
