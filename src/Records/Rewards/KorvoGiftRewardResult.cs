namespace Quorlane.Records;

/// <summary>A reward that the player has received.</summary>
[Record(0x38E612D5), CopiesTo(typeof(KorvoRewardParameter))]
public sealed partial class KorvoGiftRewardResult
{
    public const int NS = 20;

    public int vellin, garbage, recipeMoney, xtitleIndex, xtitleResult;
    public uint creatureXID, creatureIndex, recipeIndex, userParam, magicRequestID, itemXID, itemIndex;
    public short itemCount, creatureLevel, guildPoint, guildEventPoint, creatureCount, itemLevel;
    public readonly char[] recipeName = new char[NS];
    public readonly char[] itemName = new char[NS];
    public readonly char[] xtitleName = new char[NS];
    public readonly char[] itemIconName = new char[NS];
    public readonly char[] creatureName = new char[NS];
    public byte itemFirstTimeFlag, creatureFirstTimeFlag, nothingGift;
    /// <summary>Not 0 if the item was lost, because there was no room for it.</summary>
    public byte itemLostFlag;
}
