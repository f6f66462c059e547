/*
 * Fills one grid with the sprites of a bundle, chosen by the prefixes of the current sheet.
 * Turning a tab on empties the grid and fills it again; tapping an icon copies its picture and
 * name to the display. The icons are named after their sprites, which lets the steps tap and find
 * them by name.
 */
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows all small pictures on sheets. A tap on a picture shows its name.</summary>
sealed class IconsScene : ClientScene
{
    sealed record Sheet(string Tab, string Bundle, string Color, params string[] Prefixes);

    static readonly Sheet[] sheets =
    [
        new("Glyphs", "ui", "ink", "Glyph_"),
        new("Emoji", "emojiicon", "white", "Emoji_"),
        new("Kinds", "ui", "white", "UI_ClassIcon_", "Ui_Icon_"),
        new("Items", "icon", "white", "Item_", "Ui_Item_", "debugicon"),
    ];

    protected override void Open()
    {
        base.Open();
        Layouts.Create("ground/Icons", Canvas);
        // The tab that is left also reports a change, so only the one turned on may fill the grid.
        foreach (var sheet in sheets) Canvas.Find(sheet.Tab)!.Get<Toggle>()!.Changed.Add<bool>(on => { if (on) Fill(sheet); });
        // The first sheet is filled directly, without waiting for a tab to change.
        Fill(sheets[0]);
    }

    public IconsScene()
    {
        Tap("Glyph_Axe");
        Check("its name shows", () => Canvas.Find("Name")!.Get<Label>()!.Text == "Glyph_Axe");
        Look("glyphs");
        Tap("Emoji");
        Look("emoji");
        Check("all emoji share one picture", () => Shown.Select(i => i.Texture).Distinct().Count() == 1 && Shown.Count() == 92);
        Tap("Kinds");
        Look("kinds");
        Check("so do the marks of thumbnails", () => Shown.Select(i => i.Texture).Distinct().Count() == 1);
        Tap("Items");
        Look("items");
        Check("a placeholder stands ready", () => Canvas.Find("debugicon") != null);
    }

    IEnumerable<Image> Shown => Canvas.Find("Grid")!.Children.Where(c => c.IsAlive).Select(c => c.Get<Image>()!);

    void Fill(Sheet sheet)
    {
        var grid = Canvas.Find("Grid")!;
        // Walks over a copy because destroying changes the list of children. They go at once, so
        // the grid is empty before the new icons come.
        foreach (var old in grid.Children.ToArray()) old.DestroyNow();
        var names = Bundles.Load(sheet.Bundle).Contents.Where(c => c.Kind == typeof(Sprite)).Select(c => c.Name);
        // One matching prefix is enough. Ordinal order doesn't depend on the language of the
        // machine.
        foreach (string name in names.Where(n => sheet.Prefixes.Any(n.StartsWith)).Order(StringComparer.Ordinal)) AddIcon(grid, sheet, name);
        Canvas.Find("Sheet")!.Get<ScrollView>()!.NormalizedPosition = new(0, 1);
    }

    void AddIcon(SceneObject grid, Sheet sheet, string name)
    {
        var icon = new SceneObject(name, grid).Add<Image>();
        icon.Sprite = Bundles.Find<Sprite>($"{sheet.Bundle}/{name}");
        icon.Color = Theme.Color(sheet.Color);
        icon.KeepAspect = true;
        icon.Add<Button>().Click.Add(() =>
        {
            var shown = Canvas.Find("Shown")!.Get<Image>()!;
            shown.Sprite = icon.Sprite;
            // Pictures tinted with ink turn to paper colour on the display; others keep the tint
            // they have in the grid.
            shown.Color = sheet.Color == "ink" ? Theme.Color("paper") : icon.Color;
            Canvas.Find("Name")!.Get<Label>()!.Text = name;
        });
    }
}
