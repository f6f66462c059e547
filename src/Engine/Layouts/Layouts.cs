namespace Quorlane.Engine;

/// <summary>Loads layouts from bundles, and creates objects from them.</summary>
public static class Layouts
{
    /// <summary>Called with each mistake in a content file.</summary>
    public static Action<LayoutProblem> Report { get; set; } = problem => Log.Error(problem.ToString());

    /// <summary>Registers the readers for layouts and other content files, and loads the theme.</summary>
    public static void Prepare()
    {
        AssetReaders.Add(".layout", file => LayoutReader.Read(file.Text, file.Name, $"content/layouts/{file.Bundle}/{file.Name}.xml", Report));
        AssetReaders.Add(".motion", file => MotionReader.Read(file.Text, file.Name, $"content/motions/{file.Bundle}/{file.Name}.xml", Report));
        AssetReaders.Add(".timeline", file => TimelineReader.Read(file.Text, file.Name, $"content/timelines/{file.Bundle}/{file.Name}.xml", Report));
        AssetReaders.Add(".curve", file => Curve.Read(file.Text));
        AssetReaders.Add(".effect", file => EffectReader.Read(file.Text, file.Name, $"content/effects/{file.Name}.xml", Report));
        // Without code for a vertex shader, the standard one is used.
        AssetReaders.Add(".frag", file => new Shader(file.Name, null, file.Text));
        AssetReaders.Add(".surface", WorldPass.ReadSurface);
        AssetReaders.Add(".material", file => MaterialReader.Read(file.Text, file.Name, $"content/shaders/{file.Name}.xml", Report));
        if (Bundles.Find<TextAsset>("theme/Theme") is { } theme) Theme.Current = Theme.Read(theme.Text, "content/theme.xml", Report);
    }

    /// <summary>Creates the objects of a layout, below the parent or in the current scene; an empty object if there is no layout.</summary>
    public static SceneObject Create(string path, SceneObject? parent = null)
    {
        if (Bundles.Find<SceneObject>(path) is { } template) return template.Copy(parent);
        Log.Error($"There is no layout \"{path}\".");
        return new SceneObject(path[(path.LastIndexOf('/') + 1)..], parent);
    }
}
