namespace Quorlane.Client.Ui;

/// <summary>Prepares everything that the first layout needs: the game's own controls, the theme, the main scenes and the emoji.</summary>
public static class UiSetup
{
    public static void Prepare()
    {
        LayoutVocabulary.AddComponents(typeof(UiSetup).Assembly);
        LayoutVocabulary.Define("text", typeof(AppText));
        LayoutVocabulary.Define("button", typeof(Image), typeof(AppButton));
        // UINoop is an invisible graphic that takes touches, so that the player can also drag the empty parts of a list.
        LayoutVocabulary.Define("scroll", typeof(UINoop), typeof(AppScrollRect));
        Bundles.HighResolution.UnionWith(["banner", "icon", "tips", "ui", "uigacha"]);
        AssetReaders.Add(".gradient", file => GradationImageParam.Read(file.Text));
        Layouts.Prepare();
        Scenes.CreateObjects = name => Bundles.Find<SceneObject>($"main/{name}")?.Copy();
        EmojiIconResources.LoadEmojiIcons();
    }
}
