using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>So many pieces by one recipe, as the player has confirmed. It is carried out once, so that no way back to it costs anything again.</summary>
public sealed class CraftOrder(KorvoSynthItemIndexParameter recipe, int count)
{
    public const int Most = 99;

    public bool IsDone { get; private set; }
    /// <summary>Can be fewer than were ordered.</summary>
    public int Made { get; private set; }
    /// <summary>Why no more could be made.</summary>
    public Const.ResultCode Refusal { get; private set; }
    public Item Product { get; } = Item.FromIndex((int)GameData.Instance.GetSynthItemRecipeDataInfo((xd.SynthItemRecipe.Index)recipe.index).dstIndex);

    /// <summary>If there is room for it, shows how it is made, once the player has agreed.</summary>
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
