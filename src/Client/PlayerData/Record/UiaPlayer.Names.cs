/*
 * Looks up team and bag names by an index stored as a text key, and falls back to the subclass's
 * numbered message when no name is set.
 */
namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("player_team")] public CPlayerTeam PlayerTeam { get; private set; } = [];
    [Section("player_item_bag")] public CPlayerItemBag PlayerItemBag { get; private set; } = [];

    /// <summary>Names that the player has given to numbered things, such as parties and bags.</summary>
    public abstract class CNameplate : Dictionary<string, string?>
    {
        protected abstract string Usual(int number);

        /// <summary>
        /// Setting null or an empty name keeps the key, but GetName then returns the usual name
        /// again.
        /// </summary>
        public void SetName(int idx, string? name) => this[$"{idx}"] = name;
        /// <summary>
        /// The usual name counts one higher than the index, so index 0 without a name gives
        /// Usual(1).
        /// </summary>
        public string GetName(int idx) => this.GetValueOrDefault($"{idx}") is { Length: > 0 } name ? name : Usual(idx + 1);
    }

    public sealed class CPlayerTeam : CNameplate
    {
        protected override string Usual(int number) => Words.Of(MESSAGE_MD_COMMON.TEAM_NAME, ("n", number));
    }

    public sealed class CPlayerItemBag : CNameplate
    {
        protected override string Usual(int number) => Words.Of(MESSAGE_MD_COMMON.BAG_NAME, ("n", number));
    }
}
