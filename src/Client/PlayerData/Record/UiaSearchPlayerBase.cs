using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

/// <summary>The values that the server sends for each player, in any list of players.</summary>
public abstract class UiaSearchPlayerBase
{
    protected UiaSearchPlayerBase(int playerId) => PlayerId = playerId;

    protected UiaSearchPlayerBase(SkJsonNode r)
    {
        PlayerId = r["player_id"].AsInt;
        Value = r["value"].AsString;
        UpdatedAt = r["updated_at"].AsDateTime;
        IsRearchResultFriend = r["is_friend"].AsBool;
        PlayerFacebookData = new(r["uid"].AsLong);
    }

    public int PlayerId { get; }
    public string? Value { get; }
    public bool IsRearchResultFriend { get; }
    /// <summary>The time when the player last played.</summary>
    public DateTime UpdatedAt { get; set; }
    public CPlayerFacebookData PlayerFacebookData { get; } = new(0);

    public sealed record CPlayerFacebookData(long Uid);
}
