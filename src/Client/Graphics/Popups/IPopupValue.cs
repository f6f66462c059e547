using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>A damage number or countdown over a figure. The code that created it can change its value later.</summary>
public interface IPopupValue
{
    ModelBase? AttachModel { get; }
    bool ManualDestroyRequest { get; }
    ulong PositionId { get; }
    float AppearOffsetY { get; }
    popup.ValueType ValueType { get; }
    int Value { get; }
    Color NowColor { get; }
    void RequestManualDestroy();
    int CalcKeta(int value);
    void ReSetKetaValue(int value, Color color);
    void SetVisible(bool bEnable);
}
