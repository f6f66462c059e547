using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.SkConst;

namespace Quorlane.Client.Features.Presents;

static class PresentIcon
{
    extension(RewardThumbnail icon)
    {
        /// <summary>Shows a present in this icon.</summary>
        /// <param name="index">The table row of the item, recipe or character.</param>
        /// <returns>The name of the present.</returns>
        public string ShowPresent(PRESENT_TYPE type, uint index, int count)
        {
            // Both of these types are jewels. The icon shows jewels if its property Vestrel is set.
            if (type is PRESENT_TYPE.PRESENT_TYPE_VIRTUAL_MAGIC_STONE or PRESENT_TYPE.PRESENT_TYPE_MAGIC)
            {
                icon.Vestrel = count;
                return Words.Of(MESSAGE_MD_COMMON.GAME_MENU_REWARD_VESTREL_NAME);
            }
            if (type == PRESENT_TYPE.PRESENT_TYPE_CREATURE) icon.Gift = new() { creatureIndex = index, creatureCount = (short)count };
            // Money has a field of its own, because its amounts are too large for the field "itemCount".
            else if (index == Const.ItemIndex.MONEY_EN) icon.Gift = new() { vellin = count };
            else icon.Gift = new() { itemIndex = index, itemCount = (short)count };
            return icon.GetRewardGiftName();
        }
    }
}
