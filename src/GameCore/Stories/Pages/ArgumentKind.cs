using System.Globalization;
using Quorlane.GameCore.Data;

namespace Quorlane.GameCore.Stories;

/// <summary>A kind of argument that stage directions can have, such as a sound or a place.</summary>
/// <param name="Find">Converts a name from a story page into the name that scripts use; null if the name is unknown.</param>
/// <param name="Load">The Lua call that loads such an argument before the scene begins; empty if it needs no loading.</param>
sealed record ArgumentKind(Func<string, string?> Find, string Load = "")
{
    /// <summary>The kind for texts that players read. Scripts refer to a text by its id.</summary>
    public const string Words = "WORDS";
    public const string Number = "NUMBER", Place = "PLACE";

    static readonly HashSet<string> sounds = [.. SoundBanks.All.SelectMany(bank => bank.Sounds)];

    /// <summary>All kinds of arguments, by their placeholders in the table of stage directions, such as "SOUND".</summary>
    public static readonly Dictionary<string, ArgumentKind> All = new()
    {
        [Number] = new(name => float.TryParse(name, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out _) ? name : null),
        ["SOUND"] = new(name => sounds.Contains(name) ? name : null),
        // Scenes wait until a jingle has ended. Other music is refused, because it never ends.
        ["JINGLE"] = new(name => name.StartsWith("ME_", StringComparison.Ordinal) && sounds.Contains(name) ? name : null),
        [Place] = new(name => Background.Find(name)?.Symbol, "ScriptBind_BgSystem():Load(SymBG({0}))"),
        ["WHO"] = new(name => Array.Find(Actor.All, actor => actor.IsCalled(name))?.Symbol, "ScriptBind_CharaSystem():Load(SymActor({0}), \"\")"),
        ["EFFECT"] = new(name => FileTable.FlatEffects.Contains(name) ? name : null, "ScriptBind_Effect():Load(SymEffect({0}))"),
        ["FILM"] = new(name => name.EndsWith(".mp4", StringComparison.Ordinal) ? name : null),
        [Words] = new(name => name),
    };
}
