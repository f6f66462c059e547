using System.Diagnostics;

namespace Quorlane.Engine;

/// <summary>Brings changed content onto the screen while the program runs where it was built: it is packed again, and changes of a layout reach all its living copies.</summary>
public static class LiveContent
{
    static FileSystemWatcher? watcher;
    static volatile bool stale;
    static Process? packing;

    /// <summary>Begins to look for changes. An installed game has none.</summary>
    public static void Watch()
    {
        if (Repository.Folder is not { } folder || !File.Exists(PackerPath)) return;
        watcher = new(Path.Combine(folder, "content")) { IncludeSubdirectories = true, EnableRaisingEvents = true };
        watcher.Changed += (_, _) => stale = true;
        watcher.Created += (_, _) => stale = true;
        watcher.Renamed += (_, _) => stale = true;
        watcher.Deleted += (_, _) => stale = true;
    }

    /// <summary>Called between two frames. True when changed content has just been taken over.</summary>
    public static bool Refresh()
    {
        if (packing == null)
        {
            if (!stale) return false;
            stale = false;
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

    /// <summary>Takes over bundles whose files have changed.</summary>
    public static void Reload()
    {
        var before = Bundles.Refresh();
        Layouts.Prepare();
        var now = new Dictionary<SceneObject, SceneObject>();
        foreach (var (path, template) in before)
            if (Bundles.Find<SceneObject>(path) is { } fresh) Pair(template, fresh, now);
        foreach (var live in Scenes.AllObjects().ToArray())
            if (live.Origin is { } old && now.TryGetValue(old, out var fresh)) Change(live, old, fresh);
    }

    /// <summary>Finds for each object of the old template its place in the new one.</summary>
    static void Pair(SceneObject old, SceneObject fresh, Dictionary<SceneObject, SceneObject> pairs)
    {
        pairs[old] = fresh;
        foreach (var named in old.Children.GroupBy(c => c.Name))
            foreach (var (from, to) in named.Zip(fresh.Children.Where(c => c.Name == named.Key))) Pair(from, to, pairs);
    }

    /// <summary>Only what its author changed, so that the state of the running game stays.</summary>
    static void Change(SceneObject live, SceneObject old, SceneObject fresh)
    {
        live.Origin = fresh;
        if (!fresh.HasPlaceOf(old)) live.TakePlaceOf(fresh);
        if (fresh.Active != old.Active) live.Active = fresh.Active;
        foreach (var component in fresh.Components)
        {
            var type = component.GetType();
            if (Same(old) is not { } from || Same(live) is not { } to) continue;
            foreach (var member in AuthoredMember.Of(type).Where(m => m.Type != typeof(UiEvent) && !LayoutReader.IsReference(m.Type)))
                if (member.Read(component) is var value && !Equals(value, member.Read(from))) member.Write(to, value);

            Component? Same(SceneObject at) => at.Components.FirstOrDefault(c => c.GetType() == type);
        }
    }
}
