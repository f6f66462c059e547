using Quorlane.Client.Assets;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>A strip of up to three tabs with pictures for captions.</summary>
public sealed class TabBase : Component
{
    const int TabMax = 3;

    int curMaxTabNum;

    /// <summary>The captions of the tabs when selected and when not. Their number is that of the tabs.</summary>
    public Sprite[] highLightImageArray { get; set; } = [];
    public Sprite[] disableImageArray { get; set; } = [];

    /// <summary>Raised when the player chooses a tab, one event for each.</summary>
    public UiEvent[] onClickArray { get; set; } = [new(), new(), new()];
    public int currentTab { get; set; }
    public bool showRefineButton { get; set; }
    public bool showGradationImage { get; set; }
    public bool showTabLine { get; set; } = true;
    public TabBaseImpl? impl { get; private set; }

    public void SetTabNumber(int setNum)
    {
        currentTab = setNum;
        Init();
        Redraw();
    }

    /// <summary>Takes a tab away with those after it, or shows it until the next redraw.</summary>
    public void SetTabEnable(int num, bool enable)
    {
        if (impl == null) return;
        impl.tabArray_[num].Object.Active = enable;
        curMaxTabNum = num;
    }

    public void Redraw()
    {
        if (impl == null) return;
        for (int i = 0; i < TabMax; i++)
        {
            var tab = impl.tabArray_[i];
            tab.Object.Active = i < curMaxTabNum;
            if (i >= curMaxTabNum) continue;
            bool selected = i == currentTab;
            impl.tagTextImageObjectArray_[i].Sprite = (selected ? highLightImageArray : disableImageArray)[i];
            if (tab.Get<Image>() is { } ground) ground.Sprite = selected ? impl.highLightImage : impl.disableImage;
        }
        impl.refineButton_.Object.Active = showRefineButton;
        impl.gradationImageObject_.Active = showGradationImage;
        impl.tabLineObject_.Active = showTabLine;
    }

    protected override void OnCreate() => Init();

    void Init()
    {
        if (impl != null || !ResourceCache.IsValid || MenuTemplate.Place("TabBase", Object)?.Get<TabBaseImpl>() is not { } parts) return;
        impl = parts;
        curMaxTabNum = highLightImageArray.Length;
        for (int i = 0; i < TabMax; i++)
        {
            int tab = i;
            parts.tabArray_[i].Click.Add(() =>
            {
                SetTabNumber(tab);
                onClickArray[tab].Invoke();
            });
        }
        Redraw();
    }
}

/// <summary>The parts of the layout "menu/TabBase".</summary>
public sealed class TabBaseImpl : Component
{
    public AppButton[] tabArray_ { get; set; } = [];
    public Image[] tagTextImageObjectArray_ { get; set; } = [];
    public AppButton sortButton_ { get; set; } = null!;
    public AppButton refineButton_ { get; set; } = null!;
    public SceneObject tabLineObject_ { get; set; } = null!;

    /// <summary>The ground of a tab that is selected, and of one that is not.</summary>
    public Sprite? highLightImage { get; set; }
    public Sprite? disableImage { get; set; }
    public SceneObject gradationImageObject_ { get; set; } = null!;
}
