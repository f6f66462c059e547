using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>A number over a figure, which the code that created it can still change.</summary>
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
