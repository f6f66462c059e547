namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    /// <summary>Saved alone, before there is a player's data.</summary>
    public CPlayerEnquete PlayerEnquete { get; internal set; } = [];

    /// <summary>What the player has answered, by the number of the question.</summary>
    public sealed class CPlayerEnquete : SortedDictionary<string, string[]>
    {
        /// <summary>On a desktop nobody is asked at the start.</summary>
        public bool IsAnswered => true;

        public IReadOnlyDictionary<string, string[]> GetAnswers() => this;
        public void SetAnswer(string questionId, string[] answers) => this[questionId] = answers;
    }
}
