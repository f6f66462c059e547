using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Story;

// This part of the class lists the objects that the layout fills in.
public sealed partial class DramaLogManager
{
    // The log and its entries.
    public SceneObject Content { get; set; } = null!;
    public SceneObject Forward { get; set; } = null!;
    public SceneObject Backlog { get; set; } = null!;
    /// <summary>The parent of the entry that the player has read last. This entry stays just above the current one.</summary>
    public SceneObject Before { get; set; } = null!;
    public SceneObject CurrentPlace { get; set; } = null!;
    public SceneObject EndFilter { get; set; } = null!;
    public SceneObject ForwardTouchSense { get; set; } = null!;
    public SceneObject AdvanceArrow { get; set; } = null!;
    public ScrollRect2 ScrollRect2 { get; set; } = null!;

    // The panel with titles and buttons, which does not scroll.
    public SceneObject FixedPanel { get; set; } = null!;
    public SceneObject LowerfixedPanel { get; set; } = null!;
    public SceneObject UpperfixedPanel { get; set; } = null!;
    public SceneObject BackButton { get; set; } = null!;
    public SceneObject SkipButton { get; set; } = null!;
    public SceneObject LogButton { get; set; } = null!;
    public SceneObject VoiceButton { get; set; } = null!;
    public SceneObject SettingButton { get; set; } = null!;
    public SceneObject PlayButton { get; set; } = null!;
    public SceneObject PlayButtonImage { get; set; } = null!;
    public SceneObject PlayButtonOffImage { get; set; } = null!;
    public SceneObject PlayText { get; set; } = null!;
    public SceneObject PlayingText { get; set; } = null!;
    public SceneObject PlayEndText { get; set; } = null!;
    public SceneObject PlayReturn { get; set; } = null!;
    public SceneObject SubTitleLine { get; set; } = null!;
    public SceneObject SecondFlashing { get; set; } = null!;
    public SceneObject ModeVHLog { get; set; } = null!;
    public Label MainTitle { get; set; } = null!;
    public Label SubTitle { get; set; } = null!;
    public Label SecondL { get; set; } = null!;
    public Label SecondR { get; set; } = null!;
    public Label FreeText { get; set; } = null!;
    public Image ProgressGage { get; set; } = null!;

    // The images and effects behind the log and in front of it.
    public Image NarrationBg { get; set; } = null!;
    public Image Bg2 { get; set; } = null!;
    public Image CaptureBg { get; set; } = null!;
    public Image CaptureBgFilter { get; set; } = null!;
    public SceneObject BeforeBg { get; set; } = null!;
    public Image BeforeBgFilter { get; set; } = null!;
    public Image BeforeKasure1 { get; set; } = null!;
    public Image BeforeKasure2 { get; set; } = null!;
    public Image SceneImage { get; set; } = null!;
    public Image IllustImage { get; set; } = null!;
    public SceneObject FireParticle { get; set; } = null!;
    public SceneObject AshParticle { get; set; } = null!;
}
