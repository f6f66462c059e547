using Quorlane.Client.Assets;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>A row of up to six tabs. In a layout, use it together with a <see cref="UITextTabExtension"/> for the captions.</summary>
public sealed class CommonTab : Component
{
    public const int TabMax = 6;

    public enum Difficulty { NORMAL, HARD, SUPER_HARD }

    readonly bool[] tabVisible = [true, true, true, true, true, true];
    /// <summary>The number of tabs, including those that <see cref="SetTabVisible"/> has hidden.</summary>
    int tabCount;

    /// <summary>The events of the tabs. Each is raised when the player chooses its tab.</summary>
    public UiEvent[] onClickArray { get; set; } = [new(), new(), new(), new(), new(), new()];
    public int currentTab { get; set; }
    public bool showSortButton { get; set; }
    public bool showRefineButton { get; set; }
    public bool showGradationImage { get; set; }
    public bool showBG { get; set; }
    public bool showTabLine { get; set; } = true;

    /// <summary>The graphic that <see cref="SetDifficulty"/> colours. If this is null, it colours the background of the tabs.</summary>
    public Graphic? Ground { get; set; }

    /// <summary>The name of the current sort key, which the sort button shows.</summary>
    public string sortName { get; set; } = "";

    /// <summary>Whether taps on the tabs are ignored.</summary>
    [NotAuthored] public bool ignoresTabTaps { get; set; }

    /// <summary>The controls of the row of tabs; null until the row has been created.</summary>
    public CommonTabImpl? impl { get; private set; }

    /// <summary>Creates the row of tabs. Does nothing if it already exists.</summary>
    public void Init()
    {
        if (impl != null || !ResourceCache.IsValid) return;
        var parts = MenuTemplate.Place("CommonTab", Object)?.Get<CommonTabImpl>();
        if (parts == null) return;
        impl = parts;
        ignoresTabTaps = false;
        if (Get<UITextTabExtension>() is { } words) WriteCaptions(parts, words);
        for (int i = 0; i < TabMax; i++)
        {
            int tab = i;
            parts.tabEnableObject[i].Click.Add(() => Choose(tab));
            parts.tabDisableObject[i].Click.Add(() => Choose(tab));
        }
        Redraw();
    }

    /// <summary>Selects a tab, without raising its event.</summary>
    public void SetTabNumber(int setNum)
    {
        currentTab = setNum;
        Init();
        Redraw();
    }

    /// <summary>Shows or hides a tab. In both cases, all tabs after it are hidden.</summary>
    public void SetTabEnable(int num, bool enable)
    {
        if (impl == null || tabCount < num) return;
        tabCount = enable ? num + 1 : num;
        Redraw();
    }

    /// <summary>Shows or hides a single tab.</summary>
    public void SetTabVisible(int num, bool enable)
    {
        if (impl == null || tabCount < num) return;
        tabVisible[num] = enable;
        Redraw();
    }

    /// <summary>Sets the colour of the row of tabs for a difficulty.</summary>
    public void SetDifficulty(Difficulty diff)
    {
        Init();
        if (impl == null) return;
        var background = Ground ?? impl.tabBg_.Get<Graphic>()!;
        background.Color = diff switch
        {
            Difficulty.NORMAL => impl.normalColor_,
            Difficulty.HARD => impl.hardColor_,
            Difficulty.SUPER_HARD => impl.superHardColor_,
            _ => Color.Clear,
        };
    }

    public bool IsTabVisible(int num) => num < tabCount && tabVisible[num];

    public void Redraw()
    {
        if (impl == null) return;
        for (int i = 0; i < TabMax; i++)
        {
            var selectedLook = impl.tabEnableObject[i].Object;
            var normalLook = impl.tabDisableObject[i].Object;
            selectedLook.Parent!.Active = IsTabVisible(i);
            selectedLook.Active = i == currentTab;
            normalLook.Active = i != currentTab;
        }
        impl.refineButton_.Object.Active = showRefineButton;
        impl.sortButton_.Object.Active = showSortButton;
        impl.gradationImageObject_.Active = showGradationImage;
        impl.tabLineObject_.Active = showTabLine;
        impl.tabLineBgObject_.Active = showTabLine;
        impl.tabBg_.Active = showBG;
    }

    protected override void OnCreate() => Init();

    void WriteCaptions(CommonTabImpl parts, UITextTabExtension words)
    {
        for (int i = 0; i < TabMax; i++)
        {
            if (words.TabMessages[i] == 0) continue;
            tabCount++;
            string caption = Words.Of(words.TabMessages[i]);
            parts.tabEnableText_[i].Text = caption;
            parts.tabDisableText_[i].Text = caption;
        }
        if (words.tab_sort_message == 0) return;
        parts.tabSortText.Text = Words.Of(words.tab_sort_message);
        parts.tabSortNameEnableText.Text = sortName;
        parts.tabRefineText.Text = Words.Of(words.tab_refine_message);
    }

    void Choose(int tab)
    {
        if (ignoresTabTaps) return;
        SetTabNumber(tab);
        onClickArray[tab].Invoke();
    }
}

/// <summary>The parts of the layout "menu/CommonTab".</summary>
public sealed class CommonTabImpl : Component
{
    public Label tabSortText { get; set; } = null!;
    public Label tabSortNameEnableText { get; set; } = null!;
    public Label tabRefineText { get; set; } = null!;

    // The captions and buttons of the tabs. An "enable" part is visible while its tab is selected, and a "disable" part while it is not.
    public AppText[] tabEnableText_ { get; set; } = [];
    public AppText[] tabDisableText_ { get; set; } = [];
    public AppButton[] tabEnableObject { get; set; } = [];
    public AppButton[] tabDisableObject { get; set; } = [];

    public AppButton sortButton_ { get; set; } = null!;
    public AppButton refineButton_ { get; set; } = null!;
    public SceneObject tabLineObject_ { get; set; } = null!;
    public SceneObject tabLineBgObject_ { get; set; } = null!;
    public SceneObject tabBg_ { get; set; } = null!;
    public SceneObject gradationImageObject_ { get; set; } = null!;
    public Color superHardColor_ { get; set; }
    public Color hardColor_ { get; set; }
    public Color normalColor_ { get; set; }
}
