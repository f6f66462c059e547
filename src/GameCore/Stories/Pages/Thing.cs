using System.Globalization;
using Quorlane.GameCore.Data;

namespace Quorlane.GameCore.Stories;

/// <summary>A kind of thing that directions speak of, such as a sound.</summary>
/// <param name="Find">Its symbol by what a page calls it; none when there is no such thing.</param>
/// <param name="Load">What gets it ready before the scene begins.</param>
sealed record Thing(Func<string, string?> Find, string Load = "")
{
    /// <summary>What players read. Scripts know it by a number.</summary>
    public const string Words = "WORDS";
    public const string Number = "NUMBER", Place = "PLACE";

    static readonly HashSet<string> sounds = [.. SoundBanks.All.SelectMany(bank => bank.Sounds)];

    /// <summary>By the words in capitals that stand for them.</summary>
    public static readonly Dictionary<string, Thing> All = new()
    {
        [Number] = new(name => float.TryParse(name, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out _) ? name : null),
        ["SOUND"] = new(name => sounds.Contains(name) ? name : null),
        // Other music would never end, and a scene waits for it.
        ["JINGLE"] = new(name => name.StartsWith("ME_", StringComparison.Ordinal) && sounds.Contains(name) ? name : null),
        [Place] = new(name => Background.Find(name)?.Symbol, "ScriptBind_BgSystem():Load(SymBG({0}))"),
        ["WHO"] = new(name => Array.Find(Actor.All, actor => actor.IsCalled(name))?.Symbol, "ScriptBind_CharaSystem():Load(SymActor({0}), \"\")"),
        ["EFFECT"] = new(name => FileTable.FlatEffects.Contains(name) ? name : null, "ScriptBind_Effect():Load(SymEffect({0}))"),
        ["FILM"] = new(name => name.EndsWith(".mp4", StringComparison.Ordinal) ? name : null),
        [Words] = new(name => name),
    };
}
