/*
 * Drives the exchange dialog twice: first with room in the lower grade, then with that grade at
 * its maximum. Equip sets the stock and Open shows the dialog with the data that Find puts
 * together. The constructor's steps then work its buttons and compare the purse afterwards. The
 * second run changes the purse by hand and opens the dialog itself, so it must come after the
 * first is closed.
 */
using Quorlane.Client;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Exchanges a material for the next lower grade. If there is no room for that grade, nothing may be lost.</summary>
sealed class MaterialExchangeScene : PlayerScene
{
    const string Dialog = "DialogDisassemblyResult/Card";

    /// <summary>
    /// Set by the dialog's callback and reset in Open before the dialog is shown, so that it tells
    /// of this opening alone.
    /// </summary>
    bool isClosed;

    private protected override void Equip()
    {
        NewPlayer.Purse.Materials["METAL_TIN_1"] = 11;
        NewPlayer.Purse.Materials["METAL_TIN_2"] = 4;
    }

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
        // With the tap before, Down is tapped ten times although four pieces are held. The count
        // must stay at 0004.
        Do("up again, and one too many", async () => { for (int i = 0; i < 9; i++) await Player.Tap(Find($"{Dialog}/Preparation/Down")); });
        Check("there are only four", () => Find($"{Dialog}/Upper/Count").Get<Label>()!.Text == "0004");
        Tap($"{Dialog}/Buttons/Yes");
        Until("it is done", () => Find($"{Dialog}/Result").Active && !ScreenLocker.IsLocked);
        Look("exchanged");
        // GetValueOrDefault gives 0 whether the entry was removed or set to zero.
        Check("nothing is left of it", () => NewPlayer.Purse.Materials.GetValueOrDefault("METAL_TIN_2") == 0);
        Tap($"{Dialog}/Buttons/Close");
        Check("the window hears of it", () => isClosed);
        Do("open it where the shelf below is full", () =>
        {
            // The lower grade is at its maximum, so not even one piece more fits.
            NewPlayer.Purse.Materials["METAL_TIN_1"] = GameCore.Player.MaxMaterials;
            NewPlayer.Purse.Materials["METAL_TIN_2"] = 2;
            DialogDisassemblyResult.Open(Find("METAL_TIN_2", () => { }));
        });
        Until("it is open again", () => Scenes.FindComponent<DialogDisassemblyResult>() != null && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("no room below");
        Tap($"{Dialog}/Buttons/Yes");
        // No result is expected to wait for, so a short pause gives a wrong exchange time to
        // happen before the count is checked.
        Wait(0.5f);
        Check("nothing is lost", () => NewPlayer.Purse.Materials["METAL_TIN_2"] == 2);
    }

    /// <summary>
    /// Searches the graded materials of all tabs for the one with this item among its grades, and
    /// First throws if there is none. The position of that grade selects the exchange data, and the
    /// copy made by "with" carries the callback.
    /// </summary>
    static SozaiItemWindow.ItemViewListDataInfo Find(string code, Action finished)
    {
        uint index = GameCore.Data.MasterTables.Shared.Key<dg.item.Index>(code);
        var material = GradedMaterial.ReadAllByTab().SelectMany(tab => tab).First(material => material.Grades.Any(grade => grade.itemIndex == index));
        return material.ExchangeDataOf(Array.FindIndex(material.Grades, grade => grade.itemIndex == index)) with { finishCallback_ = finished };
    }
}
