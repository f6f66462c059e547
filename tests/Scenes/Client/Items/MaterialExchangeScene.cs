using Quorlane.Client;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>A material becomes the grade above, or the one below.</summary>
sealed class MaterialExchangeScene : PlayerScene
{
    const string Dialog = "DialogDisassemblyResult/Card";

    bool isClosed;

    private protected override void Equip() => (NewPlayer.Purse.Materials["METAL_TIN_1"], NewPlayer.Purse.Materials["METAL_TIN_2"]) = (11, 4);

    protected override void Open()
    {
        base.Open();
        Show("""<layout anchor="fill"><use layout="ground/Backdrop"/></layout>""");
        isClosed = false;
        DialogDisassemblyResult.Open(Find("METAL_TIN_2", () => isClosed = true));
    }

    public MaterialExchangeScene()
    {
        Until("it is open", () => Scenes.FindComponent<DialogDisassemblyResult>() != null && !ScreenLocker.IsLocked);
        Tap($"{Dialog}/Preparation/Modes/Disassembly");
        Tap($"{Dialog}/Preparation/Down");
        Look("the grade below");
        Do("up again, and one too many", async () => { for (int i = 0; i < 9; i++) await Player.Tap(Find($"{Dialog}/Preparation/Down")); });
        Check("there are only four", () => Find($"{Dialog}/Upper/Count").Get<Label>()!.Text == "0004");
        Tap($"{Dialog}/Buttons/Yes");
        Until("it is done", () => Find($"{Dialog}/Result").Active && !ScreenLocker.IsLocked);
        Look("exchanged");
        Check("nothing is left of it", () => NewPlayer.Purse.Materials.GetValueOrDefault("METAL_TIN_2") == 0);
        Tap($"{Dialog}/Buttons/Close");
        Check("the window hears of it", () => isClosed);
    }

    static SozaiItemWindow.ItemViewListDataInfo Find(string code, Action finished)
    {
        var rows = GameData.Instance.GetHomeItemViewList();
        int[] rates = GameData.Instance.GetUpperOrLowerCount(0);
        var own = Row(GameCore.Data.MasterTables.Shared.Key<dg.item.Index>(code))!;
        return new()
        {
            korvo_ = own, upKorvo_ = Row(own.upperItemIndex), lowKorvo_ = Row(own.lowerItemIndex), upperCount_ = rates[0], lowerCount_ = rates[1], finishCallback_ = finished,
        };

        KorvoHomeItemViewListResult? Row(uint index) => Array.Find(rows, row => index != 0 && row.itemIndex == index);
    }
}
