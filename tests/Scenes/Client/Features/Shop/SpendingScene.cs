using Quorlane.Client.Features.Shop;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using static Quorlane.Client.Features.Shop.CommonDialogConsumeKozeni.Kind;

namespace Quorlane.TestScenes;

/// <summary>Shows the questions that the game asks before the player spends something.</summary>
sealed class SpendingScene : ClientScene
{
    Promise<int> answer = new();
    CommonDialogConsumeKozeni.Param chosen = null!;

    public SpendingScene()
    {
        foreach (var kind in (CommonDialogConsumeKozeni.Kind[])[Vestrel, Kozeni, SupportPoint])
            Ask($"{kind}", CommonDialogConsumeKozeni.Layout, () => new CommonDialogConsumeKozeni.Param { Kind = kind, Amount = 50, Before = 1250, After = 1200 },
                "スタミナを回復しますか？\nスタミナが、満タンひとつ分もどります。");
        Ask("before reading more", CommonDialogConsumeKozeni.Layout, () => new CommonDialogConsumeKozeni.Param { Kind = Vestrel, Amount = 50, Before = 50 },
            "スタミナを回復しますか？\nスタミナが、満タンひとつ分もどります。");
        Tap("LawButton");
        Until("the page is there", () => Engine.Scenes.FindComponent<DialogWebView>() != null && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("about sales");
        Do("press back", Player.PressBack);
        Until("it has closed", () => Engine.Scenes.FindComponent<DialogWebView>() == null);
        Answer("YesButton", 0);

        Ask("how many", CommonDialogConsumeKozeni.ChoosingLayout, () => chosen = new()
        {
            Kind = Vestrel, Amount = 50, Before = 290, After = 240, MultiPrice = 50, MultiMaxValue = 5,
            Product = new(new(new System.Text.Json.Nodes.JsonObject { ["name"] = "倉庫を10個分広げる" })) { shopPayCtrl = Client.Backend.SkMasterData.Instance.GetShopPayCtrl()[2] },
        }, "倉庫を広げますか？\n今は300個まで入ります。\n一回で10個、1500個まで増やせます。");
        Check("one to begin with", () => chosen.ResultValue == 1);
        Do("take fewer", () => Dialog.OnSubValue());
        Check("there is no less", () => chosen.ResultValue == 1);
        Do("take many", () => { for (int i = 0; i < 7; i++) Dialog.OnAddValue(); });
        Check("no more than there can be", () => chosen.ResultValue == 5);
        Look("the most");
        Do("pull the bar to the middle", () => Dialog.ItemQuantityBar!.Value = 0.5f);
        Check("halves go to the even side", () => chosen.ResultValue == 2 && Dialog.AfterText.Text == "190");
        Tap("YesButton");
        Until("it asks once more", () => Dialogs.Count() == 2 && !ScreenLocker.IsLocked);
        Wait(0.4f);
        Look("once more");
        Do("say no", () => Top.Close(1));
        Wait(0.5f);
        Check("the choice is still there", () => !answer.IsSettled && chosen.ResultValue == 2);
        Answer("NoButton", 1);

        Ask("items for points", CommonDialogConsumeKozeni.ChoosingLayout, () => chosen = new()
        {
            Kind = SupportPoint, Before = 290, MultiPrice = 30, MultiMaxValue = 9, itemIndex = (uint)Const.ItemIndex.STAMINA_POTION_01, Product = new(new()),
        }, "交換しますか？\nいくつにしますか？");
        Answer(null, 1);
        Ask("a draw for jewels", "gacha/GachaConfirmDialog", () => new GachaConfirmDialog.Param(Banner(), true, 3000, 5000, 2000), "名簿を十回引きますか？\n星の弁玉を使って、十人まとめて迎えます。");
        Answer("YesButton", 0);
        Ask("a draw for support points", "gacha/GachaConfirmDialog", () => new GachaConfirmDialog.Param(null, false, 30, 50, 20), "名簿を引きますか？\n復興ポイントを使って、1回引きます。");
        Answer("NoButton", 1);
        Ask("a draw for event points", "gacha/GachaConfirmDialog2", () => new GachaConfirmDialog2.Param(Banner(), true, "UI_EventPointIcon", 100, 250, 150),
            "福引きをしますか？\nポイントを使って、1回引きます。");
        Answer("YesButton", 0);
        Ask("a party called back", "System/CommonDialogConfirmVestrel", () => null, "パーティを呼びもどしますか？\n見つけた物を持って、すぐに帰ってきます。");
        Answer("YesButton", 1);
    }

    static CommonDialogConsumeKozeni Dialog => Engine.Scenes.FindComponent<CommonDialogConsumeKozeni>()!;
    static IEnumerable<CommonDialog> Dialogs => Engine.Scenes.AllObjects().Select(at => at.Get<CommonDialog>()).OfType<CommonDialog>();
    static CommonDialog Top => Dialogs.Last(dialog => dialog.m_Option.PrefabName == CommonDialog.StandardLayout);

    protected override void Open()
    {
        base.Open();
        Layouts.Create("ground/Controls", Canvas);
    }

    static SceneObject Banner() => LayoutReader.Read("""
        <layout><image style="card" color="teal" size="540 200"><text style="light-title" text="入学おいわい名簿"/></image></layout>
        """, "Banner", "SpendingScene.cs", Layouts.Report).Copy(null);

    void Ask(string name, string layout, Func<object?> param, string message)
    {
        Do($"ask: {name}", async () =>
        {
            if (!answer.IsSettled && Engine.Scenes.FindComponent<CommonDialog>() is { } last) { last.Close(1); await answer; }
            var option = CommonDialog.Option.CONFIRM_YES_NO;
            option.PrefabName = layout;
            option.CustomParam = param();
            if (option.CustomParam == null)
            {
                option.Mode = CommonDialog.Mode.CUSTOM;
                option.MessageTexts = ["30", "120", "90"];
            }
            answer = CommonDialog.Open(option, message);
            bool CanBeAnswered() => ScreenLocker.IsModaled && !ScreenLocker.IsLocked;
            await Engine.Wait.For(() => CanBeAnswered() || answer.IsSettled);
            await Engine.Wait.Seconds(0.4f);
        });
        Look(name);
    }

    /// <summary>Adds steps that answer the question, and check which answer the game receives.</summary>
    /// <param name="button">The button that answers the question; null for the back key.</param>
    void Answer(string? button, int expected)
    {
        if (button == null) Do("press back", Player.PressBack);
        else Tap(button);
        Until("it has closed", () => answer.IsSettled);
        Check($"the answer is {expected}", () => answer.Value == expected);
    }
}
