/*
 * Names the kinds of popup, by which PopupValue picks its value limit, scale, sprites and spacing,
 * and declares creation by world position or by model.
 */
using System.Numerics;
using Quorlane.Client.lunet.graphics;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.Graphics
{
    /// <summary>Numbers that rise from models.</summary>
    [Pending]
    public sealed class PopupValueController : SingletonComponent<PopupValueController>
    {
        public void CreatePopup(int value, popup.ValueType eValueType, Vector3 vPosition, Color color, float fDelay, int offset) { }
        public void CreatePopup(int value, popup.ValueType eValueType, ModelBase? model, Color color, bool bAttach, float fDelay, int offset) { }
    }
}

namespace Quorlane.Client.popup
{
    /// <summary>What a number on a model tells.</summary>
    public enum ValueType
    {
        /// <summary>
        /// PopupValue doubles the scale for CUT_DAMAGE. Kinds that count as countdowns are clamped
        /// to 999 instead of 99999, so 1200 becomes 999, and they outlast their animation.
        /// </summary>
        DAMAGE, DAMAGE_ENEMY, EXPERIENCE, HEAL, SP_HEAL, MISS, LEVEL_UP, LEVEL_UP_ENEMY, CUT_DAMAGE, CRITICAL, COUNT_DOWN, COUNT_DOWN_STOP, MAX,
    }
}
