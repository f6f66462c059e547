using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>An order to make one or more items from a recipe. It is carried out, and paid, only once.</summary>
public sealed class CraftOrder(KorvoSynthItemIndexParameter recipe, int count)
{
    public const int MaxCount = 99;

    public bool IsDone { get; private set; }
    /// <summary>How many items were made. This can be fewer than the player has ordered.</summary>
    public int Made { get; private set; }
    /// <summary>The reason why no more items could be made; NoError if there was none.</summary>
    public Const.ResultCode Refusal { get; private set; }
    public Item Product { get; } = Item.FromIndex((int)GameData.Instance.GetSynthItemRecipeDataInfo((xd.SynthItemRecipe.Index)recipe.index).dstIndex);

    /// <summary>Asks the player whether to make the items, and then opens the screen that makes them.</summary>
    public void Ask()
    {
        var warehouse = GameData.Instance.GetItemWarehouseUsefulSize();
        // The first element of incount is the number of items that the player has.
        int usedPlaces = warehouse.incount[0];
        int allPlaces = warehouse.nowsize;
        bool hasRoom = usedPlaces + count <= allPlaces;
        if (!hasRoom)
        {
            CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(CRAFT_CREAT__TEXT_CAUTION_WARNING_SHORT_ITEM_WAREHOUSE_FULL));
            return;
        }
        string question = Words.Of(CRAFT_CREATE__EXCUTE_CHECK, ("name", Product.Name), ("n0", count));
        CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, question).Done(answer =>
        {
            if (answer == CommonDialog.PositiveButton) GroundMain.Instance?.OnOpenItemDetailCraft(this);
        });
    }

    /// <summary>Makes the items, and writes this to the service's play log. Does nothing if the order was already carried out.</summary>
    public void CarryOut()
    {
        if (IsDone) return;
        IsDone = true;
        var data = GameData.Instance;
        int moneyBefore = data.GetMoneyForLog();
        int junkBefore = data.GetGarakutaPoint();
        MakeItems();
        // Let the header of the hub read the player's money again.
        data._ResetTopLeftParameter();
        data.RefreshWarehouse();
        if (Made == 0) return;
        var recipeData = data.GetSynthItemRecipeDataInfo((xd.SynthItemRecipe.Index)recipe.index);
        UiaData.Instance.SendLogItemCraft(recipeData, moneyBefore, junkBefore);
    }

    /// <summary>Makes one item after the other, until all are made or the game core refuses to make another one.</summary>
    void MakeItems()
    {
        int wantedCount = Math.Min(count, MaxCount);
        while (Made < wantedCount)
        {
            Refusal = GameData.Instance.ExecuteCreateSynthItem(recipe.index);
            if (Refusal != 0) return;
            Made++;
        }
    }
}
