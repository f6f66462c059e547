using static Quorlane.Client.Features.Presents.UiaCacheInventory;

namespace Quorlane.Client.Features.Gacha;

/// <summary>Extension properties of a drawn prize, which help to show its card.</summary>
static class DrawnResult
{
    /// <summary>The last parts of the names of the pictures for face-down cards, from rarity 1 to 5.</summary>
    static readonly string[] rarityNames = ["Normal", "Normal", "Rare", "SuperRare", "UltraRare"];

    /// <summary>The rarity that a face-down card shows if it hides the real rarity of its result. Also used for items without a rarity.</summary>
    const int FakeRarity = 3;

    extension(CInventory result)
    {
        public bool IsCharacter => result.ItemValue == (int)SkConst.PRESENT_TYPE.PRESENT_TYPE_CREATURE;
        public dg.creature.DataInfo Character => GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)result.GetIndex());
        public int Rarity => result.IsCharacter ? result.Character.Rarity : GameData.Instance.ReadItemDataInfo((dg.item.Index)result.GetIndex()).Rarity;

        /// <summary>Returns the picture of the face-down card. It only tells how rare the result is, and whether it is a character.</summary>
        /// <param name="hidesRarity">Whether the card shows a lower rarity than the result has.</param>
        public Sprite? PictureFaceDown(bool hidesRarity)
        {
            bool hasNoRarity = !result.IsCharacter && result.Rarity == 0;
            int rarity = hidesRarity || hasNoRarity ? FakeRarity : result.Rarity;
            string kind = result.IsCharacter ? "MoveResume" : "ItemTicket";
            return Bundles.Find<Sprite>($"uigacha/UI_Gacha_{kind}_{rarityNames[Math.Clamp(rarity, 1, rarityNames.Length) - 1]}");
        }
    }
}
