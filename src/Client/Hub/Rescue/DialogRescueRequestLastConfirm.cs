using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Hub;

/// <summary>The dialog that asks whether the player accepts a defeat. It shows the items that the party would lose.</summary>
public sealed class DialogRescueRequestLastConfirm : Component, CommonDialog.ICustomCommonDialog
{
    const int Yes = 0;

    readonly List<ItemThumbnail> listBagItems = [];
    bool isShowName;

    public SceneObject ItemButton { get; set; } = null!;
    /// <summary>The list of the items that the party would lose.</summary>
    public SceneObject DialogItem { get; set; } = null!;
    public PoolBehaviour rewardItemBase { get; set; } = null!;
    public SceneObject ItemList { get; set; } = null!;

    /// <returns>0 if the player accepts the defeat; another number if he does not.</returns>
    public static Promise<int> Open()
    {
        var option = CommonDialog.Option.CONFIRM_YES_NO;
        option.PrefabName = "System/DialogRescueRequestLastConfirm";
        return CommonDialog.Open(option, Words.Of(DEFEAT_RESULT__DEFEAT_CAPTION) + "\n" + Words.Of(DEFEAT_RESULT__LOST_ITEM_CONFIRM));
    }

    void CommonDialog.ICustomCommonDialog.OnOpen(CommonDialog.Option opt)
    {
        var loss = GameData.Instance.ReadDungeonDeathPenalty();
        for (int i = 0; i < KorvoDungeonDeathPenaltyParameter.BAG; i++)
        {
            if (loss.itemBagIndex[i] == 0 || loss.itemBagLostFlag[i] == 0) continue;
            var item = new Item();
            item.UpdateFromNative((dg.item.Index)loss.itemBagIndex[i]);
            // Show the name by which the player knows the item. While an item is not identified, this is not its real name.
            var letters = Enumerable.Range(0, KorvoDungeonDeathPenaltyParameter.NS).Select(place => loss.itemBagName[i, place]);
            item.Name = new([.. letters.TakeWhile(letter => letter != 0)]);
            var thumbnail = rewardItemBase.Create(ItemList, active: true).Part<ItemThumbnail>("ItemThumbnail");
            thumbnail.ShowLevel = false;
            thumbnail.ShowMiniIcons = false;
            thumbnail.Status = (loss.itemBagFlags[i] & KorvoConst.ItemFlag.Cursed) != 0 ? ItemThumbnail.Stat.Osen : ItemThumbnail.Stat.None;
            thumbnail.Item = item;
            listBagItems.Add(thumbnail);
        }
        ShowItems(false);
    }

    /// <summary>Asks the player once more, and then accepts the defeat.</summary>
    public void OnButtonClickNo() =>
        CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(DEFEAT_RESULT__DEFEAT_CAPTION) + "\n" + Words.Of(DEFEAT_RESULT__DEFEAT_MESSAGE)).Done(answer =>
        {
            if (answer == Yes) Get<CommonDialog>()!.Close(Yes);
        });

    public void OnClickOpenItem() => ShowItems(true);
    public void OnClickCloseItem() => ShowItems(false);

    public void OnClickShowName()
    {
        isShowName = !isShowName;
        foreach (var thumbnail in listBagItems)
        {
            thumbnail.ShowName = isShowName;
            thumbnail.Redraw();
        }
    }

    void ShowItems(bool show)
    {
        DialogItem.Active = show;
        ItemButton.Active = !show && listBagItems.Count > 0;
    }
}
