namespace Quorlane.Client.Features.Gacha;

// The monitor of the machine is dark or lit, and the tubes below it tell what it is about.
public sealed partial class GroundGachaLottery2
{
    internal enum NixiTubeType { None, Idle, InOperation, Action }

    const float FilterTime = 0.256f, TubeTime = 0.06f;

    NixiTubeType currentNixiTubeType, changeNixiTubeType;
    Color? blackFilterColor;
    bool isActiveBlackFilter;

    public Image Monitor_BlackFilter_ { get; set; } = null!;

    /// <summary>The tubes with their lights, one child for each type.</summary>
    public AlphaGroup atmNixiCanvasGroup_ { get; set; } = null!;

    void SetBlackFilter(bool active, bool noFade = false)
    {
        blackFilterColor ??= Monitor_BlackFilter_.Color;
        if (noFade) OnUpdateBlackFilter(active ? 1 : 0);
        else if (active != isActiveBlackFilter) Object.Tween(active ? 0 : 1, active ? 1 : 0, FilterTime, OnUpdateBlackFilter);
        isActiveBlackFilter = active;
    }

    void OnUpdateBlackFilter(float alpha) => Monitor_BlackFilter_.Color = blackFilterColor!.Value.WithAlpha(blackFilterColor.Value.A * alpha);

    void ChangeNixiTube(NixiTubeType type)
    {
        if (type == currentNixiTubeType) return;
        changeNixiTubeType = type;
        if (currentNixiTubeType == NixiTubeType.None || type == NixiTubeType.None) ShowTube();
        else Object.Tween(1, 0, TubeTime, alpha => atmNixiCanvasGroup_.Alpha = alpha).AtEnd(() =>
        {
            ShowTube();
            Object.Tween(0, 1, TubeTime, alpha => atmNixiCanvasGroup_.Alpha = alpha);
        });
    }

    void ShowTube()
    {
        currentNixiTubeType = changeNixiTubeType;
        foreach (var tube in atmNixiCanvasGroup_.Object.Children) tube.Active = tube.Name == $"{currentNixiTubeType}";
    }
}
