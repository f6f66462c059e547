using static Quorlane.Client.Features.Presents.UiaCacheInventory;

namespace Quorlane.Client.Features.Gacha;

/// <summary>Adds properties to the result of a draw that the lottery machine needs to show its card.</summary>
static class DrawnResult
{
    /// <summary>The last parts of the names of the card pictures, from rarity 1 to 5.</summary>
    static readonly string[] faces = ["Normal", "Normal", "Rare", "SuperRare", "UltraRare"];

    /// <summary>The rarity that a closed card shows if it hides the higher rarity of its result.</summary>
    const int DisguisedRarity = 3;

    extension(CInventory result)
    {
        public bool IsCharacter => result.ItemValue == (int)SkConst.PRESENT_TYPE.PRESENT_TYPE_CREATURE;
        public dg.creature.DataInfo Character => GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)result.GetIndex());
        public int Rarity => result.IsCharacter ? result.Character.Rarity : GameData.Instance.ReadItemDataInfo((dg.item.Index)result.GetIndex()).Rarity;

        /// <param name="isDisguised">Whether the closed card hides the true rarity of the result.</param>
        public Sprite? Face(bool isDisguised)
        {
            bool hasNoRarity = !result.IsCharacter && result.Rarity == 0;
            int rarity = isDisguised || hasNoRarity ? DisguisedRarity : result.Rarity;
            string kind = result.IsCharacter ? "MoveResume" : "ItemTicket";
            return Bundles.Find<Sprite>($"uigacha/UI_Gacha_{kind}_{faces[Math.Clamp(rarity, 1, faces.Length) - 1]}");
        }
    }
}
