using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Lets the client load the bundles with all models of a floor before the floor is shown. So no model appears late.</summary>
sealed class Loads(CommandQueue commands, Replies replies)
{
    /// <summary>How many seconds to wait at most until the client has loaded a bundle.</summary>
    const float Limit = 10;

    /// <summary>The bundles that each floor needs.</summary>
    static readonly string[] common = ["item", "trap", "effect", "equip", "shadow", "manpu",
        .. Core.Gimmicks.Values.Where(gimmick => gimmick.InDungeons).Select(gimmick => gimmick.Code)];

    readonly HashSet<string> loadedBundles = [];

    /// <summary>Loads the missing bundles for the current floor, and unloads those that it does not need.</summary>
    public IEnumerable<Pause> Load(Run run)
    {
        var speciesOnFloor = run.Floor.Beings.Select(being => being.Species);
        var speciesThatCanArrive = run.Stage.Monsters.Select(odds => odds.Species);
        var species = speciesOnFloor.Concat(speciesThatCanArrive).Distinct();
        string[] needed = [.. common, Looks.Of(run.Dungeon, run.FloorNumber).Bundle, .. species.Select(type => Looks.Of(run, type).Bundle)];
        Release(loadedBundles.Except(needed));
        foreach (string bundle in needed)
        {
            if (loadedBundles.Contains(bundle)) continue;
            loadedBundles.Add(bundle);
            var untilLoaded = replies.Await(ToNativeCommand.MODEL__LOAD_RESOURCE_CACHE_FINISHED, (int)Crc32.Of(bundle), Limit);
            // The client reads only the name of the bundle.
            MODEL__LOAD_CHACHE_RESOURCE.Write(commands.Next(), 0, bundle, "");
            yield return untilLoaded;
        }
    }

    /// <summary>Lets the client unload all bundles. None of their models may be in use any more.</summary>
    public void ReleaseAll() => Release(loadedBundles);

    void Release(IEnumerable<string> bundles)
    {
        foreach (string bundle in bundles.ToArray())
        {
            loadedBundles.Remove(bundle);
            MODEL__DESTROY_CHACHE_RESOURCE.Write(commands.Next(), bundle);
        }
    }
}
