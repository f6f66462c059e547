namespace Quorlane.Client.Ui;

/// <summary>What must stand before the first layout is made: the game's own controls behind the elements, the theme, the scenes, and the emoji.</summary>
public static class UiSetup
{
    public static void Prepare()
    {
        LayoutVocabulary.AddComponents(typeof(UiSetup).Assembly);
        LayoutVocabulary.Define("text", typeof(AppText));
        LayoutVocabulary.Define("button", typeof(Image), typeof(AppButton));
        LayoutVocabulary.Define("scroll", typeof(UINoop), typeof(AppScrollRect));
        Bundles.Fine.UnionWith(["banner", "icon", "tips", "ui", "uigacha"]);
        AssetReaders.Add(".gradient", file => GradationImageParam.Read(file.Text));
        Layouts.Prepare();
        Scenes.Source = name => Bundles.Find<SceneObject>($"main/{name}")?.Copy();
        EmojiIconResources.LoadEmojiIcons();
    }
}
