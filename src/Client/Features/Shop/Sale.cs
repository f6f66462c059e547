using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;

namespace Quorlane.Client.Features.Shop;

/// <summary>What all who sell something have in common. Nobody pays without having seen what it costs and what is left then.</summary>
static class Sale
{
    public static readonly KorvoXStringTag noMessage = ("msg", "");

    /// <summary>What the player can spend.</summary>
    public static int Jewels => GameData.Instance.GetMagicStone();

    /// <summary>Ends a sale, as soon as the player has read why.</summary>
    public static async Routine Refuse(Promise<int> notice, string reason)
    {
        await notice;
        throw new OperationCanceledException(reason);
    }

    /// <summary>Shows an amount with what there is before and after. Fails when the player declines.</summary>
    public static Routine ConfirmSpending(CommonDialogConsumeKozeni.Kind kind, int amount, int before, string question) => Agree(CommonDialogConsumeKozeni.Layout,
        new CommonDialogConsumeKozeni.Param { Kind = kind, Amount = amount, Before = before, After = before - amount }, question);

    /// <summary>Fails when the player declines.</summary>
    public static async Routine Agree<T>(string layout, T param, string question) =>
        Heed(await DialogContent<T>.Open(layout, param, question, CommonDialog.Option.CONFIRM_YES_NO) == 0);

    public static void Heed(bool isWanted)
    {
        if (!isWanted) throw new OperationCanceledException("The player does not want to pay.");
    }

    /// <summary>What a shop of the game itself has handed over, as the server would tell of it.</summary>
    public static SkJsonNode Received(CProduct p, string label, int amount)
    {
        long now = SkUtil.ToUnixTime(GameData.GetNow());
        return new(new JsonObject
        {
            ["id"] = p.Id, ["message"] = "", ["item_name"] = label, ["item_count"] = amount, ["created_at"] = now, ["closed_at"] = now,
            ["received_at"] = now,
        });
    }
}
