using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Lets the client load the bundles with all models of a floor before the floor is shown. So no model appears late.</summary>
sealed class Loads(CommandQueue commands, Replies replies)
{
    /// <summary>The longest time in seconds for loading one bundle.</summary>
    const float Limit = 10;

    static readonly string[] always = ["item", "trap", "effect", "equip", "shadow", "manpu",
        .. Core.Gimmicks.Values.Where(gimmick => gimmick.InDungeons).Select(gimmick => gimmick.Code)];

    readonly HashSet<string> held = [];

    public IEnumerable<Pause> Hold(Run run)
    {
        var everybody = run.Floor.Beings.Select(being => being.Species).Concat(run.Stage.Monsters.Select(odds => odds.Species)).Distinct();
        string[] needed = [.. always, Looks.Of(run.Dungeon, run.FloorNumber).Bundle, .. everybody.Select(one => Looks.Of(run, one).Bundle)];
        Release(held.Except(needed));
        foreach (string bundle in needed)
        {
            if (!held.Add(bundle)) continue;
            var loaded = replies.Await(ToNativeCommand.MODEL__LOAD_RESOURCE_CACHE_FINISHED, (int)Crc32.Of(bundle), Limit);
            MODEL__LOAD_CHACHE_RESOURCE.Write(commands.Next(), 0, bundle, "");
            yield return loaded;
        }
    }

    /// <summary>Lets the client unload all bundles. None of their models may be in use any more.</summary>
    public void ReleaseAll() => Release(held);

    void Release(IEnumerable<string> bundles)
    {
        foreach (string bundle in bundles.ToArray())
        {
            held.Remove(bundle);
            MODEL__DESTROY_CHACHE_RESOURCE.Write(commands.Next(), bundle);
        }
    }
}
