using static Quorlane.Client.Features.Presents.UiaCacheInventory;

namespace Quorlane.Client.Features.Gacha;

/// <summary>Adds properties to the result of a draw that the lottery machine needs to show its card.</summary>
static class DrawnResult
{
    /// <summary>The last parts of the names of the card pictures, from rarity 1 to 5.</summary>
    static readonly string[] faces = ["Normal", "Normal", "Rare", "SuperRare", "UltraRare"];

    extension(CInventory result)
    {
        public bool IsCharacter => result.ItemValue == (int)SkConst.PRESENT_TYPE.PRESENT_TYPE_CREATURE;
        public dg.creature.DataInfo Character => GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)result.GetIndex());
        public int Rarity => result.IsCharacter ? result.Character.Rarity : GameData.Instance.ReadItemDataInfo((dg.item.Index)result.GetIndex()).Rarity;

        /// <param name="isDisguised">Whether the card shall look less rare than the result is.</param>
        public Sprite? Face(bool isDisguised)
        {
            int rarity = isDisguised || (!result.IsCharacter && result.Rarity == 0) ? 3 : result.Rarity;
            return Bundles.Find<Sprite>($"uigacha/UI_Gacha_{(result.IsCharacter ? "MoveResume" : "ItemTicket")}_{faces[Math.Clamp(rarity, 1, faces.Length) - 1]}");
        }
    }
}
