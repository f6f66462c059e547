using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>
/// An order to make a number of items from a recipe. It is carried out only once. So the player does not pay again if he comes back to its screen.
/// </summary>
public sealed class CraftOrder(KorvoSynthItemIndexParameter recipe, int count)
{
    public const int Most = 99;

    public bool IsDone { get; private set; }
    /// <summary>How many items were made. This can be fewer than the player has ordered.</summary>
    public int Made { get; private set; }
    /// <summary>The reason why no more items could be made; NoError if there was none.</summary>
    public Const.ResultCode Refusal { get; private set; }
    public Item Product { get; } = Item.FromIndex((int)GameData.Instance.GetSynthItemRecipeDataInfo((xd.SynthItemRecipe.Index)recipe.index).dstIndex);

    /// <summary>
    /// Asks the player, and then opens the screen that makes the items. If the warehouse has no room for them, the player is told so instead.
    /// </summary>
    public void Ask()
    {
        var room = GameData.Instance.GetItemWarehouseUsefulSize();
        if (room.nowsize < room.incount[0] + count) CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(CRAFT_CREAT__TEXT_CAUTION_WARNING_SHORT_ITEM_WAREHOUSE_FULL));
        else CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(CRAFT_CREATE__EXCUTE_CHECK, ("name", Product.Name), ("n0", count))).Done(answer =>
        {
            if (answer == 0) GroundMain.Instance?.OnOpenItemDetailCraft(this);
        });
    }

    public void CarryOut()
    {
        if (IsDone) return;
        IsDone = true;
        var data = GameData.Instance;
        int money = data.GetMoneyForLog();
        int junk = data.GetGarakutaPoint();
        while (Made < Math.Min(count, Most) && (Refusal = data.ExecuteCreateSynthItem(recipe.index)) == 0) Made++;
        data._ResetTopLeftParameter();
        data.RefreshWarehouse();
        if (Made > 0) UiaData.Instance.SendLogItemCraft(data.GetSynthItemRecipeDataInfo((xd.SynthItemRecipe.Index)recipe.index), money, junk);
    }
}
