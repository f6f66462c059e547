using Quorlane.GameCore.Data;

namespace Quorlane.GameCore.Stories;

enum ActorKind { Unknown, Male, Female, Boss }

/// <summary>A speaker in story scenes.</summary>
/// <param name="Look">The row of content/looks/characters.tsv that describes how the actor looks; empty if the actor is only a voice.</param>
/// <param name="Character">The code of the character whose voice the actor has; empty if it is the same code as in Look.</param>
sealed record Actor(string Symbol, string Name, string Kana, string Look = "", string Character = "", ActorKind Kind = ActorKind.Unknown)
{
    const string Lamp = "divu";

    static readonly string[] faces = ["FINE", "ANGRY", "SAD", "SURPRISE"], facesOfTheLamp = ["Calm", "Glad", "Sad", "Worried", "Amazed", "Dizzy", "Grim"];

    public static Actor[] All { get; } = TableReader.Read<Actor>("actors");

    /// <summary>The names of all faces for which there is a picture, apart from the usual face.</summary>
    public string[] Faces => Look switch { "" => [], Lamp => facesOfTheLamp, _ => faces };

    /// <summary>The key of the character whose voice the actor has; 0 if the actor has none.</summary>
    public uint Speaker => MasterTables.Shared.Key<dg.creature.Index>(Character == "" ? Look : Character);

    /// <summary>Returns the name of a sound with which the actor speaks; null if there is none for this face.</summary>
    /// <param name="face">The name of the face; empty for the usual face.</param>
    /// <param name="line">The index of the line in the scene, so that several fitting sounds take turns.</param>
    public string? FindVoice(string face, int line)
    {
        string voiceBank = MasterTables.Shared.FindVoiceBank(Speaker);
        string[] sounds = SoundBanks.All.FirstOrDefault(bank => bank.Name == voiceBank + "_DRAMA").Sounds ?? [];
        string[] suitableSounds = Array.FindAll(sounds, IsForFace);
        return suitableSounds.Length == 0 ? null : suitableSounds[line % suitableSounds.Length];

        // The names of sounds for the usual face end in a digit. All others end in the name of their face.
        bool IsForFace(string sound) => face == "" ? char.IsDigit(sound[^1]) : sound.EndsWith($"_{face}", StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>Returns whether this is the name of the actor. Pages may leave out the family name, which comes first.</summary>
    public bool IsCalled(string name) => Name == name || Name.EndsWith(" " + name, StringComparison.Ordinal);
}
