/*
 * Shows numbers through PopupValueController, gauges through the screen of the run, and turn
 * markers and countdowns through the character model itself. Gauges go through ShowAtModel, which
 * needs a screen, a camera and the model, and drops the command if one of them is absent. Numbers
 * need only the controller, and their flags are split by KindOf and ColorOf.
 */
using System.Numerics;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet.graphics;
using static Quorlane.Client.lunet.ModelCommands;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.Client.lunet;

/// <summary>Carries out the game core's commands for numbers, gauges and marks on models.</summary>
static class GaugeCommands
{
    /// <summary>The colour of numbers that have the flag <see cref="PopupOtherColor"/> and stay in one place.</summary>
    static readonly Color markedColor = new(116 / 255f, 133 / 255f, 179 / 255f);
    /// <summary>The colour of numbers that have the flag <see cref="PopupOtherColor"/> and move with a model.</summary>
    static readonly Color attachedMarkedColor = new(189 / 255f, 146 / 255f, 242 / 255f);

    static DungeonMain? Screen => GameData.Instance.dungeon;

    /// <summary>
    /// The hp in a damage gauge is the value before the hit: with hp 80, most 100 and damage 30,
    /// the gauge gets 0.8 and 0.5. The casts to float come before the division, because whole
    /// numbers would give 0 for both. Numbers set from a model without being attached are always
    /// white, whatever their flags say.
    /// </summary>
    public static IEnumerable<Receiver> Receivers =>
    [
        POPUPVALUE__SET.To((value, flags, at) => PopupValueController.Current?.CreatePopup(value, KindOf(flags), at, ColorOf(flags, markedColor), 0, 0)),
        POPUPVALUE__SET_FROM_MODEL.To((value, flags, id) =>
            PopupValueController.Current?.CreatePopup(value, KindOf(flags), Find<ModelBase>(id), Color.White, false, 0, 0)),
        POPUPVALUE__ATTACH_SET.To((value, flags, id) =>
            PopupValueController.Current?.CreatePopup(value, KindOf(flags), Find<ModelBase>(id), ColorOf(flags, attachedMarkedColor), true, 0, 0)),

        POPUPDAMAGEGAUGE__ATTACH_SET.To((hp, most, damage, id) => ShowAtModel(id, (screen, model, at) =>
            screen.CreatePopupHPGauge((float)hp / most, (float)(hp - damage) / most, at, model))),
        POPUPBOSSDAMAGEGAUGE__ATTACH_SET.To((hp, most, damage, pins, id) => ShowAtModel(id, (screen, model, at) =>
            screen.ShowBossHPGauge(id, hp, most, damage, 0, at, model, pins))),
        POPUPOVERDRIVEDAMAGEGAUGE__ATTACH_SET.To((hp, most, damage, effect, turns, id) => ShowAtModel(id, (screen, model, at) =>
            screen.ShowBossOverDriveGauge(id, hp, most, damage, effect, turns, at, model))),
        POPUPEXPERIENCEGAUGE__ATTACH_SET.To((from, to, stays, other, id) => ShowAtModel(id, (screen, model, at) =>
            screen.CreatePopupExperienceGauge(from, to, stays, at, other ? 1 : 0, model))),
        POPUPTURNGAUGE__ATTACH_SET.To((state, id, party) => Find<CharacterModel>(id)?.SetTurnMarkerFromNativeState(state, party)),
        POPUPDAMAGEGAUGE__CLOSE.To(_ => Screen?.ClearPopupHPGauge()),
        POPUPBOSSDAMAGEGAUGE__CLOSE.To(id => Screen?.HideBossHPGauge(id)),
        POPUPOVERDRIVEDAMAGEGAUGE__CLOSE.To(_ => { }),
        POPUPTURNGAUGE__CLOSE.To(_ => Screen?.HideTurnMarker()),
        POPUPEXPERIENCEGAUGE__CLOSE.To(id => Screen?.ClearPopupExperienceGauge(Find<ModelBase>(id))),

        POPUPCOUNTDOWN__SET.To((value, id, color, still) => Find<CharacterModel>(id)?.SetCountDownValue(value, Color.FromVector(color), still)),
        POPUPCOUNTDOWN__CLOSE.To(id => Find<CharacterModel>(id)?.DestroyCountDownValue()),
    ];

    /// <summary>
    /// The low 16 bits hold the kind, and the mask removes the flags above them. For example,
    /// 0x10003 gives kind 3.
    /// </summary>
    static popup.ValueType KindOf(int flags) => (popup.ValueType)(flags & 0xFFFF);
    /// <summary>
    /// Tests one bit of the same number. The caller supplies the marked colour, because fixed and
    /// attached numbers use different ones.
    /// </summary>
    static Color ColorOf(int flags, Color colorIfMarked) => (flags & PopupOtherColor) != 0 ? colorIfMarked : Color.White;

    /// <summary>Shows a gauge at the screen position of its model.</summary>
    static void ShowAtModel(int id, Action<DungeonMain, ModelBase, Vector3> show)
    {
        // Both are needed: the screen draws the gauge, and the camera turns the model's point in
        // the world into a position on the screen.
        if (Screen is not { } screen || MainCamera.Current is not { } camera) return;
        // The position is computed once, when the command arrives. The model is handed over as
        // well.
        if (Find<ModelBase>(id) is { } model) show(screen, model, camera.GetMainCameraWorldToScreen(model.GetPopupPoint()));
    }
}
