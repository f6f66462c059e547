namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    /// <summary>The player's answers to the questionnaire. They are saved separately, because they exist before the other data.</summary>
    public CPlayerEnquete PlayerEnquete { get; internal set; } = [];

    /// <summary>The player's answers. The keys are the ids of the questions.</summary>
    public sealed class CPlayerEnquete : SortedDictionary<string, string[]>
    {
        /// <summary>Always true, because the desktop version does not show the questionnaire.</summary>
        public bool IsAnswered => true;

        public IReadOnlyDictionary<string, string[]> GetAnswers() => this;
        public void SetAnswer(string questionId, string[] answers) => this[questionId] = answers;
    }
}
