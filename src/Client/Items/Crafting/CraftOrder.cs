using Quorlane.Client.PlayerData;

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

    public void CarryOut()
    {
        if (IsDone) return;
        IsDone = true;
        var data = GameData.Instance;
        var (money, junk) = (data.GetMoneyForLog(), data.GetGarakutaPoint());
        while (Made < Math.Min(count, Most) && (Refusal = data.ExecuteCreateSynthItem(recipe.index)) == 0) Made++;
        data.GetMoneyForLog();
        data.RefreshWarehouse();
        if (Made > 0) UiaData.Instance.SendLogItemCraft(data.GetSynthItemRecipeDataInfo((xd.SynthItemRecipe.Index)recipe.index), money, junk);
    }
}
