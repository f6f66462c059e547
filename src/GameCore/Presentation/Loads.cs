using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>The bundles that models come from. The client loads them before a floor is shown, so that nothing appears late.</summary>
sealed class Loads(CommandQueue commands, Replies replies)
{
    /// <summary>Seconds that one may take.</summary>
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

    /// <summary>Nobody may use them any more.</summary>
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
