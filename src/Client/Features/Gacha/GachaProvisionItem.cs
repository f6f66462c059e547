using CItem = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct.CItemSet.CItem;

namespace Quorlane.Client.Features.Gacha;

/// <summary>A part of the list of prizes: all prizes of one rarity, or everything that is in a box.</summary>
public sealed class GachaProvisionItem : Component
{
    const int Character = (int)SkConst.PRESENT_TYPE.PRESENT_TYPE_CREATURE;

    /// <summary>Holds the stars above the list, which tell the rarity of all its prizes. Hidden for a box.</summary>
    public SceneObject RealityBg { get; set; } = null!;
    public SceneObject[] RaalityStar_ { get; set; } = [];
    public SceneObject content_ { get; set; } = null!;
    public SceneObject charaItem_ { get; set; } = null!;

    static GameData Data => GameData.Instance;

    /// <summary>Shows all prizes of one rarity: rings, other items, characters, and then elements.</summary>
    public void Set(int rarity, List<CItem> list, List<int> pickUpCreatures)
    {
        // Show stars above the list, because all prizes in the list have the same rarity.
        RealityBg.Active = true;
        foreach (var (i, star) in RaalityStar_.Index()) star.Active = i < rarity;
        foreach (var item in list.OrderBy(SortKeyOf))
        {
            // "Value" is the type of the prize.
            bool isCharacter = item.Value == Character;
            if (isCharacter) Add().ShowCharacter(item.GetIndex(), item.Probability, isFeatured: pickUpCreatures.Contains(item.GetIndex()));
            else Add().ShowItem(item.GetIndex(), count: 0, item.Probability);
        }
    }

    public void SetInBox(UiaCacheLotBox.CLotBox lotBox)
    {
        // Hide the stars above the list, because a box has prizes of different rarities.
        RealityBg.Active = false;
        foreach (var lot in lotBox.ItemList)
        {
            var row = Add();
            // "Value" is the type of the prize.
            bool isCharacter = lot.Value == Character;
            if (isCharacter) row.ShowCharacter((int)lot.Index, probability: null, isFeatured: false);
            else row.ShowItem((int)lot.Index, count: lot.ItemAmount, probability: null);
            row.ShowStock(left: lot.Amount, all: lot.MaxAmount);
        }
    }

    ProvisionCharaItemImpl Add()
    {
        var row = charaItem_.Copy(content_);
        row.Active = true;
        return row.Get<ProvisionCharaItemImpl>()!;
    }

    /// <summary>Returns the sort key of a prize: its group, and then its position in the group.</summary>
    static (int Group, int Position) SortKeyOf(CItem item)
    {
        const int Rings = 0, OtherItems = 1, Characters = 2, Elements = 3;
        // "Value" is the type of the prize. Its index belongs to the table of characters or to the table of items.
        bool isCharacter = item.Value == Character;
        if (isCharacter)
        {
            var character = (dg.creature.Index)item.GetIndex();
            var classOfCharacter = (dg.xclass.Index)Data.ReadCreatureDataInfo(character).Xclass;
            return (Characters, Data.GetClassDataInfo(classOfCharacter).SortIndex);
        }
        var itemRow = Data.ReadItemDataInfo((dg.item.Index)item.GetIndex());
        int group = (dg.item.kind.Index)itemRow.Kind switch { dg.item.kind.Index.RING => Rings, dg.item.kind.Index.ELEMENT => Elements, _ => OtherItems };
        return (group, (int)itemRow.SortId[0]);
    }
}
