using Quorlane.Client.Story;

namespace Quorlane.Client.Script.Api;

/// <summary>Keeps the flat effects of a scene by the names that its script has for them. None outlives the scene.</summary>
public sealed class ScriptFunc_Effect : Singleton<ScriptFunc_Effect>
{
    readonly Dictionary<string, DramaEffect2d> dicSlot_ = [];

    public static void Load(string symbol) => DramaEffect2d.LoadRequest(symbol);

    /// <summary>Gets an effect ready, hidden. It takes the place of another of that name, and moves along with whoever is seen.</summary>
    public void CreateSlot(string symbol, string resourceSymbol)
    {
        DestroySlot(symbol);
        if (DramaEffect2d.Create(resourceSymbol, true) is not { } effect) return;
        dicSlot_[symbol] = effect;
        DramaLogManager.Instance.SetParentToDramaEffect(effect.TransformObject);
        ScenarioScriptManager.Instance.GiveBackAtEnd("effects", AllDestroySlot);
    }

    public DramaEffect2d? FindSlot(string symbol) => dicSlot_.GetValueOrDefault(symbol);

    public void DestroySlot(string symbol)
    {
        if (dicSlot_.Remove(symbol, out var effect)) SpriteObject.Destroy(effect);
    }

    /// <summary>An effect has ended by itself.</summary>
    public void RemoveSlot(DramaEffect2d obj)
    {
        if (dicSlot_.FirstOrDefault(slot => slot.Value == obj).Key is { } symbol) dicSlot_.Remove(symbol);
    }

    public void AllDestroySlot()
    {
        foreach (string symbol in dicSlot_.Keys.ToArray()) DestroySlot(symbol);
    }

    /// <summary>Nobody waits in a story that the player skips.</summary>
    public async Routine AllWait()
    {
        while (dicSlot_.Values.Any(effect => effect.IsPlay) && !ScenarioScriptManager.Instance.DebugCancel) await Wait.NextFrame;
    }
}
