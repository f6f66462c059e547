using Quorlane.GameCore.Data;

namespace Quorlane.GameCore.Stories;

enum ActorKind { Unknown, Male, Female, Boss }

/// <summary>Somebody who speaks in scenes.</summary>
/// <param name="Look">The row of looks that draws the pictures.</param>
/// <param name="Character">The character whose voice it is, if it is not the one of that look.</param>
sealed record Actor(string Symbol, string Name, string Kana, string Look = "", string Character = "", ActorKind Kind = ActorKind.Unknown)
{
    const string Lamp = "divu";

    static readonly string[] faces = ["FINE", "ANGRY", "SAD", "SURPRISE"], facesOfTheLamp = ["Calm", "Glad", "Sad", "Worried", "Amazed", "Dizzy", "Grim"];

    public static Actor[] All { get; } = TableReader.Read<Actor>("actors");

    /// <summary>What there are pictures of, besides the plain one.</summary>
    public string[] Faces => Look switch { "" => [], Lamp => facesOfTheLamp, _ => faces };

    /// <summary>The character whose voice it is; 0 for none.</summary>
    public uint Speaker => MasterTables.Shared.Key<dg.creature.Index>(Character == "" ? Look : Character);

    /// <summary>How they say something, if they have a voice: in a mood, or plainly in one of several ways.</summary>
    public string? FindVoice(string face, int line)
    {
        string instrument = MasterTables.Shared.FindVoiceBank(Speaker);
        string[] sounds = SoundBanks.All.FirstOrDefault(bank => bank.Name == instrument + "_DRAMA").Sounds ?? [];
        string[] ways = Array.FindAll(sounds, sound => face == "" ? char.IsDigit(sound[^1]) : sound.EndsWith($"_{face}", StringComparison.OrdinalIgnoreCase));
        return ways.Length == 0 ? null : ways[line % ways.Length];
    }

    /// <summary>Friends leave the family's name out.</summary>
    public bool IsCalled(string name) => Name == name || Name.EndsWith(" " + name, StringComparison.Ordinal);
}
