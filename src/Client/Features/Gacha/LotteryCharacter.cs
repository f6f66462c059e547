namespace Quorlane.Client.Features.Gacha;

/// <summary>Reads characters as lotteries present them: at the highest level that is possible for their rarity.</summary>
static class LotteryCharacter
{
    public static PartyStatus Read(int creatureIndex)
    {
        var index = (dg.creature.Index)creatureIndex;
        int[] levels = GameData.Instance.GetReadProbabilityValue(dg.probability.Index.LEVEL_LIMIT_BY_RARITY_NORMAL).intValue;
        var character = new PartyStatus();
        character.ReadBaseParameter(index, levels[GameData.Instance.ReadCreatureDataInfo(index).Rarity]);
        return character;
    }
}
