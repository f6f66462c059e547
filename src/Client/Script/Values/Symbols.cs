namespace Quorlane.Client.Script.Values;

// Symbols that scripts use to name characters, backgrounds, effects, sounds and words. A script can also assign another symbol to an existing object.

public sealed class SymActor(string symbol)
{
    const string Hero = "HERO";

    public string symbol_ = symbol;

    public string GetSymbol() => symbol_;

    /// <summary>Returns the speaker's name, which is shown beside the text.</summary>
    public string GetName() => symbol_ == Hero ? GameData.Instance.GetHeroName() : ScenarioActorDatabase.Instance.GetParameter(symbol_).dummyName;
}

public sealed class SymBG(string symbol)
{
    public string symbol_ = symbol;
    public string GetSymbol() => symbol_;
}

public sealed class SymEffect(string symbol)
{
    public string effectSymbol_ = symbol;
    public string Get() => effectSymbol_;
}

public sealed class SymSound(string symbol)
{
    public string soundSymbol_ = symbol;
    public string Get() => soundSymbol_;
}

public sealed class SymWord(string word)
{
    public string word_ = word;
    public string Get() => word_;
}
