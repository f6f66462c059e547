using Quorlane.Client.Story;

namespace Quorlane.Client.Script.Api;

/// <summary>Stores the 2D effects of a scene under the names that the script has chosen.</summary>
public sealed class ScriptFunc_Effect : Singleton<ScriptFunc_Effect>
{
    readonly Dictionary<string, DramaEffect2d> effects = [];

    public static void Load(string symbol) => DramaEffect2d.LoadRequest(symbol);

    /// <summary>Creates a hidden effect. If a character of the story is visible, the effect is attached to this character and moves with it.</summary>
    public void CreateSlot(string symbol, string resourceSymbol)
    {
        DestroySlot(symbol);
        if (DramaEffect2d.Create(resourceSymbol, true) is not { } effect) return;
        effects[symbol] = effect;
        DramaLogManager.Instance.SetParentToDramaEffect(effect.TransformObject);
        ScenarioScriptManager.Instance.UndoAtEnd("effects", AllDestroySlot);
    }

    public DramaEffect2d? FindSlot(string symbol) => effects.GetValueOrDefault(symbol);

    public void DestroySlot(string symbol)
    {
        if (effects.Remove(symbol, out var effect)) SpriteObject.Destroy(effect);
    }

    /// <summary>Called when an effect has played to its end. Removes the effect from this list, because it destroys itself.</summary>
    public void RemoveSlot(DramaEffect2d obj)
    {
        if (effects.FirstOrDefault(slot => slot.Value == obj).Key is { } symbol) effects.Remove(symbol);
    }

    public void AllDestroySlot()
    {
        foreach (string symbol in effects.Keys.ToArray()) DestroySlot(symbol);
    }

    /// <summary>Waits until all effects have ended. Does not wait if the player skips the story.</summary>
    public async Routine AllWait()
    {
        while (effects.Values.Any(effect => effect.IsPlay) && !ScenarioScriptManager.Instance.DebugCancel) await Wait.NextFrame;
    }
}
