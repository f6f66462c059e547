/*
 * Forwards the calls of a story script to the slots of ScriptFunc_Effect, looking each slot up
 * again by its name, so no reference to an effect is kept here. A script makes a slot with Create,
 * then plays, moves, waits for or removes it under the same name. In fast mode, moves get a
 * duration of 0 and the waits end at once.
 */
using System.Numerics;
using Quorlane.Client.Script.Values;
using Quorlane.Client.Story;
using Curve = Quorlane.Client.Script.Values.Curve;

namespace Quorlane.Client.Script.Api;

/// <summary>Controls the 2D effects of a story by the names that the script gives them. Unknown names are ignored.</summary>
public sealed class ScriptBind_Effect
{
    static ScriptFunc_Effect Effects => ScriptFunc_Effect.Instance;
    static bool IsFast => ScenarioScriptManager.Instance.IsFastMode();

    public void Load(SymEffect effSymbol) => ScriptFunc_Effect.Load(effSymbol.Get());
    public void Create(string pCtrlSymbol, SymEffect effSymbol) => Effects.CreateSlot(pCtrlSymbol, effSymbol.Get());
    public void Play(string pCtrlSymbol) => Effects.FindSlot(pCtrlSymbol)?.Play();

    /// <summary>Chooses whether the effect stays visible after it has finished.</summary>
    public void SetManualRemoveMode(string pCtrlSymbol, bool bEnable) => Effects.FindSlot(pCtrlSymbol)?.SetManualDestroy(bEnable);

    public void SetPosition(string pCtrlSymbol, Vector2 pos) => Effects.FindSlot(pCtrlSymbol)?.SetPosition(pos);
    /// <summary>
    /// An unknown name gives (0, 0), the same result as an effect at the origin.
    /// </summary>
    public Vector2 GetPosition(string pCtrlSymbol) => Effects.FindSlot(pCtrlSymbol)?.GetPosition() ?? default;
    public void SetScale(string pCtrlSymbol, float fScale) => Effects.FindSlot(pCtrlSymbol)?.SetScale(fScale, fScale);

    public void MoveTo(string pCtrlSymbol, Vector2 target, Curve curve) =>
        Effects.FindSlot(pCtrlSymbol)?.MoveToPosition(target, IsFast ? 0 : curve.GetPerSec(), curve.GetSpriteObjectCurveType());

    public async Routine WaitMove_(string pCtrlSymbol)
    {
        // The slot is looked up once, before the wait, so an unknown name ends the routine
        // immediately instead of blocking the script.
        if (!IsFast && Effects.FindSlot(pCtrlSymbol) is { } effect) await effect.WaitMovePosition();
    }

    public void Remove(string pCtrlSymbol) => Effects.DestroySlot(pCtrlSymbol);
    public void AllRemove() => Effects.AllDestroySlot();

    public async Routine Wait_(string pCtrlSymbol)
    {
        if (!IsFast && Effects.FindSlot(pCtrlSymbol) is { } effect) await effect.WaitPlay();
    }

    public async Routine AllWait_()
    {
        // Covers the effects of all slots, so no name is needed.
        if (!IsFast) await Effects.AllWait();
    }
}
