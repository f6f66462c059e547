using System.Text.Json.Nodes;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    public CPlayerEnquete PlayerEnquete { get; } = new();

    /// <summary>What the player has answered, by the number of the question.</summary>
    public sealed class CPlayerEnquete
    {
        readonly SortedDictionary<string, string[]> _Answer = [];

        /// <summary>On a desktop nobody is asked at the start.</summary>
        public bool IsAnswered => true;

        public IReadOnlyDictionary<string, string[]> GetAnswers() => _Answer;
        public void SetAnswer(string questionId, string[] answers) => _Answer[questionId] = answers;
        public IReadOnlyDictionary<string, string[]> ToDictionary() => _Answer;

        public void Set(JsonNode? saved)
        {
            _Answer.Clear();
            foreach (var (question, answers) in saved as JsonObject ?? [])
                _Answer[question] = [.. (answers as JsonArray ?? []).Select(answer => $"{answer}")];
        }
    }
}
