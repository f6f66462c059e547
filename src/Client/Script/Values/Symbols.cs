namespace Quorlane.Client.Script.Values;

// What scripts call things. They may call them differently later on.

public sealed class SymActor(string symbol)
{
    const string Hero = "HERO";

    public string symbol_ = symbol;

    public string GetSymbol() => symbol_;

    /// <summary>What stands on the plate of whoever speaks.</summary>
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
