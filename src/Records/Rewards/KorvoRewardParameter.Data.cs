namespace Quorlane.Records;

public partial class KorvoRewardParameter
{
    public KorvoRewardParameter() { }

    /// <summary>Creates a reward. What the number <paramref name="data"/> stands for depends on the type.</summary>
    public KorvoRewardParameter(byte type, uint data, int count, int level, uint _)
    {
        // These types only exist for the rewards of dungeons.
        const Reward.Type guildEventPoints = (Reward.Type)8, title = (Reward.Type)9;
        switch ((Reward.Type)type)
        {
            case Reward.Type.ITEM: itemIndex = data; itemLevel = (byte)level; itemCount = (short)count; break;
            case Reward.Type.CREATURE: creatureIndex = data; creatureLevel = (short)level; creatureCount = (short)count; break;
            // For a recipe, "count" is an amount of money instead of a number of pieces.
            case Reward.Type.RECIPE: recipeIndex = data; recipeMoney = (uint)count; break;
            case Reward.Type.MAGIC: magicCount = (short)count; break;
            // Store nothing for guild points, because the icon for this record does not show them.
            case Reward.Type.NONE or Reward.Type.GUILD_POINT or guildEventPoints: break;
            case title: xtitleIndex = data; break;
            default: throw new ArgumentException($"unkonwn type {type}");
        }
    }

    /// <summary>Returns the reward; null if the type stands for no reward.</summary>
    public static KorvoRewardParameter? FromData(byte type, uint data, int count, int level, uint skill) =>
        type == 0 ? null : new(type, data, count, level, skill);
}
