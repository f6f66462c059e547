using Quorlane.Client.Assets;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>A row of up to three tabs that have images instead of captions.</summary>
public sealed class TabBase : Component
{
    const int TabMax = 3;

    int tabCount;

    /// <summary>The image for each tab while it is selected. There are as many tabs as images.</summary>
    public Sprite[] highLightImageArray { get; set; } = [];
    /// <summary>The image for each tab while it is not selected.</summary>
    public Sprite[] disableImageArray { get; set; } = [];

    /// <summary>The events of the tabs. Each is raised when the player chooses its tab.</summary>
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

    /// <summary>Shows or hides a tab for now. The next <see cref="Redraw"/> shows all tabs before this tab, and hides this tab and all after it.</summary>
    public void SetTabEnable(int num, bool enable)
    {
        if (impl == null) return;
        impl.tabArray_[num].Object.Active = enable;
        tabCount = num;
    }

    public void Redraw()
    {
        if (impl == null) return;
        for (int i = 0; i < TabMax; i++)
        {
            var tab = impl.tabArray_[i];
            bool isShown = i < tabCount;
            tab.Object.Active = isShown;
            if (!isShown) continue;
            bool isSelected = i == currentTab;
            impl.tagTextImageObjectArray_[i].Sprite = isSelected ? highLightImageArray[i] : disableImageArray[i];
            if (tab.Get<Image>() is { } background) background.Sprite = isSelected ? impl.highLightImage : impl.disableImage;
        }
        impl.refineButton_.Object.Active = showRefineButton;
        impl.gradationImageObject_.Active = showGradationImage;
        impl.tabLineObject_.Active = showTabLine;
    }

    protected override void OnCreate() => Init();

    void Init()
    {
        if (impl != null || !ResourceCache.IsValid) return;
        var parts = MenuTemplate.Place("TabBase", Object)?.Get<TabBaseImpl>();
        if (parts == null) return;
        impl = parts;
        // Show a tab for each picture. The layout always has TabMax buttons, and Redraw hides the others.
        tabCount = highLightImageArray.Length;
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

    /// <summary>The background of the selected tab.</summary>
    public Sprite? highLightImage { get; set; }
    /// <summary>The background of the tabs that are not selected.</summary>
    public Sprite? disableImage { get; set; }
    public SceneObject gradationImageObject_ { get; set; } = null!;
}
