namespace Quorlane.Client.Features.Gacha;

// The monitor of the machine, which can be dark, and the glowing tubes below it, which tell what the machine is doing.
public sealed partial class GroundGachaLottery2
{
    internal enum NixiTubeType { None, Idle, InOperation, Action }

    const float FilterSeconds = 0.256f, TubeSeconds = 0.06f;

    NixiTubeType currentNixiTubeType, nextNixiTubeType;
    Color? blackFilterColor;
    bool isActiveBlackFilter;

    public Image Monitor_BlackFilter_ { get; set; } = null!;

    /// <summary>Holds the glowing tubes below the monitor: one child for each <see cref="NixiTubeType"/>. Only the current one is visible.</summary>
    public AlphaGroup atmNixiCanvasGroup_ { get; set; } = null!;

    void SetBlackFilter(bool active, bool noFade = false)
    {
        blackFilterColor ??= Monitor_BlackFilter_.Color;
        if (noFade) OnUpdateBlackFilter(active ? 1 : 0);
        else if (active && !isActiveBlackFilter) Object.Tween(0, 1, FilterSeconds, OnUpdateBlackFilter);
        else if (!active && isActiveBlackFilter) Object.Tween(1, 0, FilterSeconds, OnUpdateBlackFilter);
        isActiveBlackFilter = active;
    }

    void OnUpdateBlackFilter(float alpha) => Monitor_BlackFilter_.Color = blackFilterColor!.Value.WithAlpha(blackFilterColor.Value.A * alpha);

    void ChangeNixiTube(NixiTubeType type)
    {
        if (type == currentNixiTubeType) return;
        nextNixiTubeType = type;
        // "None" means that all tubes are dark. Turn the tubes on or off at once, but fade from one tube to another.
        if (currentNixiTubeType == NixiTubeType.None || type == NixiTubeType.None) ShowTube();
        else Object.Tween(1, 0, TubeSeconds, alpha => atmNixiCanvasGroup_.Alpha = alpha).AtEnd(() =>
        {
            ShowTube();
            Object.Tween(0, 1, TubeSeconds, alpha => atmNixiCanvasGroup_.Alpha = alpha);
        });
    }

    void ShowTube()
    {
        currentNixiTubeType = nextNixiTubeType;
        foreach (var tube in atmNixiCanvasGroup_.Object.Children) tube.Active = tube.Name == $"{currentNixiTubeType}";
    }
}
