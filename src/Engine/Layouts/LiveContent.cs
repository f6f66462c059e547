using System.Diagnostics;

namespace Quorlane.Engine;

/// <summary>Applies changes of content files to the running game, if the game runs where it was built.</summary>
public static class LiveContent
{
    static FileSystemWatcher? watcher;
    static volatile bool hasChanged;
    static Process? packing;

    /// <summary>Starts to watch the content files for changes. Does nothing in an installed game, which only has packed bundles.</summary>
    public static void Watch()
    {
        if (Repository.Folder is not { } folder || !File.Exists(PackerPath)) return;
        watcher = new(Path.Combine(folder, "content")) { IncludeSubdirectories = true, EnableRaisingEvents = true };
        watcher.Changed += (_, _) => hasChanged = true;
        watcher.Created += (_, _) => hasChanged = true;
        watcher.Renamed += (_, _) => hasChanged = true;
        watcher.Deleted += (_, _) => hasChanged = true;
    }

    /// <summary>Starts to pack changed content files. Call this regularly: once they are packed, a call reloads them and returns true.</summary>
    public static bool Refresh()
    {
        if (packing == null)
        {
            if (!hasChanged) return false;
            hasChanged = false;
            // Another program packs the changed files into bundles. Until it has ended, all further calls of Refresh return false.
            packing = StartPacking();
        }
        if (!packing.HasExited) return false;
        packing.Dispose();
        packing = null;
        Reload();
        return true;
    }

    static string PackerPath => Repository.Program("ContentBuilder", "Quorlane.ContentBuilder.dll");

    static Process StartPacking() => Process.Start("dotnet", [PackerPath, Repository.Folder!]);

    /// <summary>Reloads all bundles with changed files, and applies changes of layouts to the objects in the scenes.</summary>
    public static void Reload()
    {
        var oldTemplates = Bundles.Refresh();
        Layouts.Prepare();
        var newObjects = new Dictionary<SceneObject, SceneObject>();
        foreach (var (path, template) in oldTemplates)
            if (Bundles.Find<SceneObject>(path) is { } fresh) PairObjects(template, fresh, newObjects);
        // Update all objects of the running game that were copied from an old template. Their Origin is the object in this template.
        foreach (var live in Scenes.AllObjects().ToArray())
            if (live.Origin is { } old && newObjects.TryGetValue(old, out var fresh)) ApplyChanges(live, old, fresh);
    }

    /// <summary>Finds, for each object of an old template, the object with the same name and place in the new one.</summary>
    static void PairObjects(SceneObject old, SceneObject fresh, Dictionary<SceneObject, SceneObject> pairs)
    {
        pairs[old] = fresh;
        foreach (var named in old.Children.GroupBy(c => c.Name))
            foreach (var (from, to) in named.Zip(fresh.Children.Where(c => c.Name == named.Key))) PairObjects(from, to, pairs);
    }

    /// <summary>Applies to an object what has changed in its layout. The running game keeps the rest of its state.</summary>
    static void ApplyChanges(SceneObject live, SceneObject old, SceneObject fresh)
    {
        live.Origin = fresh;
        if (!fresh.HasTransformOf(old)) live.CopyTransformOf(fresh);
        if (fresh.Active != old.Active) live.Active = fresh.Active;
        foreach (var component in fresh.Components)
        {
            var type = component.GetType();
            if (FindSame(old) is { } oldComponent && FindSame(live) is { } liveComponent) ApplyChanges(liveComponent, oldComponent, component);

            Component? FindSame(SceneObject at) => at.Components.FirstOrDefault(c => c.GetType() == type);
        }
    }

    static void ApplyChanges(Component live, Component old, Component fresh)
    {
        // Copy only plain values. Events and references of the new layout point to its own objects, and not to those of the running game.
        foreach (var member in AuthoredMember.Of(fresh.GetType()).Where(m => m.Type != typeof(UiEvent) && !LayoutReader.IsReference(m.Type)))
        {
            object? value = member.Read(fresh);
            if (!Equals(value, member.Read(old))) member.Write(live, value);
        }
    }
}
