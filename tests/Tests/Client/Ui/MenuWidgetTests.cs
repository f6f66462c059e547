/*
 * Checks small menu parts: tabs, buttons with captions, and the lookup of icons. Tabs and buttons
 * are put together as templates and then copied, and the checks look at the copy. The icon tests
 * fill the resource cache with small bundles of their own or ask for the icons of the game data.
 */
using Quorlane.Client.Assets;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.Tests;

public sealed class MenuWidgetTests : GameDataTest
{
    /// <summary>Changes to three tabs, and the numbers of the tabs that are visible afterwards. The selected tab is in brackets.</summary>
    public static TheoryData<string, Action<CommonTab>> TabChanges => new()
    {
        { "[0]12", _ => { } },
        { "0[1]2", tab => tab.SetTabNumber(1) },
        { "[0]2", tab => tab.SetTabVisible(1, false) },
        { "[0]1", tab => tab.SetTabEnable(2, false) },
        { "[0]12", tab => { tab.SetTabEnable(2, false); tab.SetTabEnable(2, true); } },
        { "01[2]", tab => Click(tab, 2) },
        { "[0]12", tab => { tab.ignoresTabTaps = true; Click(tab, 2); } },
    };

    [Theory, MemberData(nameof(TabChanges))]
    public void Tabs_show_what_is_in_use(string expected, Action<CommonTab> change)
    {
        var at = SceneObject.Template("Tabs");
        // All three tabs need a caption to exist, but its wording does not matter here.
        const MESSAGE_MD_COMMON words = MESSAGE_MD_COMMON.NOTICE_BATCH_NUM;
        at.Add(new UITextTabExtension { tab_message_1 = words, tab_message_2 = words, tab_message_3 = words });
        at.Add<CommonTab>();
        var tab = at.Copy().Get<CommonTab>()!;
        change(tab);
        // A tab is visible if the parent of its "enable" object is active. The object itself is
        // active for the selected tab alone, which gives the brackets: "[0]2" means that tab 1 is
        // hidden and tab 0 is selected.
        var shown = Enumerable.Range(0, CommonTab.TabMax).Where(i => tab.impl!.tabEnableObject[i].Object.Parent!.Active);
        Assert.Equal(expected, string.Concat(shown.Select(i => tab.impl!.tabEnableObject[i].Object.Active ? $"[{i}]" : $"{i}")));
    }

    [Theory]
    [InlineData(MESSAGE_MD_COMMON.SORT_DIALOG__TAB_FILTER, "決定", "絞り込み")]
    [InlineData((MESSAGE_MD_COMMON)0, "決定", "")]
    [InlineData(null, "決定", "決定")]
    public void A_simple_button_takes_its_caption_from_the_identifier_first(MESSAGE_MD_COMMON? message, string direct, string expected)
    {
        var at = SceneObject.Template("Button");
        // An identifier of 0 still adds the extension, so it wins over the direct text and gives
        // an empty caption. With null there is no extension, and the direct text is used.
        if (message is { } id) at.Add(new UITextExtension { message_id = id });
        at.Add(new SimpleButton { directText_ = direct });
        Assert.Equal(expected, at.Copy().Get<SimpleButton>()!.Text!.Text);
    }

    [Theory]
    [InlineData("uidungeon", "ui")]
    [InlineData("uiground", "uiground")]
    [InlineData("UI", "ui")]
    [InlineData("UIDungeon", "uidungeon")]
    [InlineData("EnemyIcon", "icon")]
    [InlineData("charaicon", "icon")]
    public void Icon_sets_share_bundles(string asked, string bundle)
    {
        foreach (string name in new[] { "ui", "icon", "uidungeon", "uiground" })
        {
            var own = new Bundle(name, EmptyZip);
            // The sprite bears the name of its bundle, so the name of the icon found tells which
            // bundle it came from. For example, "uidungeon" leads to "ui", but "UIDungeon" to
            // "uidungeon".
            own.Put("Mark", new Sprite(name, Texture.White, default));
            ResourceCache.AddLoadedResource(new ResourceCache.AssetBundleResource(name, own));
        }
        Assert.Equal(bundle, IconManager.GetIcon(asked, "Mark")?.Name);
    }

    [Fact]
    public void Every_calling_and_terrain_has_an_icon()
    {
        // The first and the last value of the callings are left out of the check, and of the
        // terrains the last one.
        Assert.All(Enum.GetValues<dg.xclass.Index>()[1..^1], calling => Assert.NotNull(IconManager.GetClassIcon(calling)));
        Assert.All(Enum.GetValues<dg.terrain.Index>()[..^1], terrain => Assert.NotNull(IconManager.GetTerrainIcon(terrain)));
    }

    /// <summary>
    /// A bundle is made from an archive. These 22 bytes are the end record of a ZIP file without
    /// entries, which is the smallest valid one.
    /// </summary>
    static byte[] EmptyZip => [0x50, 0x4B, 5, 6, .. new byte[18]];

    /// <summary>
    /// Taps go to the "disable" object, the face of a tab that is not selected.
    /// </summary>
    static void Click(CommonTab tab, int number) => tab.impl!.tabDisableObject[number].Click.Invoke();
}
