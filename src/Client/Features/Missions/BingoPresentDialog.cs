/*
 * Open hands the line rewards of a card to the scroll list, which calls back through
 * IScrollListOwner to get a row for an item and to give it back; the rows come from the
 * bingoListItem_ pool.
 */
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Features.Missions;

/// <summary>The dialog that lists the rewards for the lines of a bingo card.</summary>
public sealed class BingoPresentDialog : Modal, ScrollListBehaviour.IScrollListOwner
{
    public ScrollListBehaviour listController_ { get; set; } = null!;
    public PoolBehaviour bingoListItem_ { get; set; } = null!;

    public static Promise Open(BingoCardState card) => Open<BingoPresentDialog>("Menu/Bingo/PresentDialog", dialog => dialog.listController_.SetItems(card.LineRewards));

    SceneObject ScrollListBehaviour.IScrollListOwner.CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var step = (KorvoMissionStateParameter)item.Data!;
        var row = bingoListItem_.Create(listController_.ScrollView.Content, active: true);
        row.Get<BingoListItem>()!.Setup(step);
        var button = row.Get<AppButton>()!;
        // This tests IsAchieved alone, whereas the earned look of the row also covers IsReceived,
        // so look and button follow different rules.
        button.Interactable = !MissionList.IsAchieved(step);
        UIUtility.SetEventListener(button.Click, () => MissionSub.DialogOpen(step, null));
        return row;
    }

    void ScrollListBehaviour.IScrollListOwner.DeleteItem(ScrollListBehaviour.ScrollItem item) => bingoListItem_.Release(item.Obj!);
}
