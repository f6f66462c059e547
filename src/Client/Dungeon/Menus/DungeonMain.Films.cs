/*
 * Loads, plays and releases the films, and tells the game core when loading and playing have
 * finished. Preloading takes a reference on the film's bundle and records it in loadedFilms.
 * Playing copies the layout onto a panel, waits for the animation, removes the copy, reports the
 * end and gives the reference back.
 */
using Quorlane.Client.Assets;
using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Dungeon;

// Short films over the floor, such as a warning of a boss. The game core waits while one is loaded or played.
public sealed partial class DungeonMain
{
    /// <summary>
    /// Upper limit for the wait in PlayFilm, so an animation that never reaches its end can't hold
    /// up the core.
    /// </summary>
    const float MaxFilmTime = 5;

    /// <summary>
    /// Indexed by the value of DungeonAnim, so the order must match that enum. The name as written
    /// is the layout, and in lower case the bundle.
    /// </summary>
    static readonly string[] aDungeonAnimNames =
        ["Anime_BossAppearance", "Anime_Bossintro", "Anime_Accident", "Anime_MessedUp", "SubdueCompletion", "BossDrop_Effect"];

    readonly HashSet<DungeonAnim> loadedFilms = [];

    public SceneObject panel2DAnime_ { get; set; } = null!;

    public void PeloadDungeonAnim(DungeonAnim anim)
    {
        ResourceCache.LoadBundle(BundleOf(anim)).Finally(() =>
        {
            // Count a film once even if it is preloaded twice, since DisposeDungeonAnim gives back
            // a single reference.
            if (loadedFilms.Add(anim)) ResourceCache.LoadResource(BundleOf(anim)).IncRef();
            ToNativeController.Instance.MakeCommand_DungeonAnimPreloadFinished(anim);
        });
    }

    /// <summary>Plays a film. A film that does not exist ends at once.</summary>
    public void PlayDungeonAnim(DungeonAnim anim)
    {
        bool isAlarm = anim is DungeonAnim.BOSS_APPEARANCE or DungeonAnim.ACCIDENT or DungeonAnim.MESSD_UP;
        if (isAlarm) GlobalDirectionalLight.Current?.Alarm();
        Run(PlayFilm(anim));
    }

    async Routine PlayFilm(DungeonAnim anim)
    {
        string layoutName = aDungeonAnimNames[(int)anim];
        var layout = ResourceCache.LoadSync<SceneObject>(BundleOf(anim), layoutName);
        var film = layout?.Copy(panel2DAnime_);
        if (film?.Get<Animator>() is { } animator)
        {
            double end = Clock.Now + MaxFilmTime;
            await Wait.For(() => animator.NormalizedTime >= 1 || Clock.Now > end);
        }
        // Reached without waiting if the layout or its animator is missing, so the core still gets
        // its report.
        film?.Destroy();
        ToNativeController.Instance.MakeCommand_DungeonAnimPlayFinished(anim);
        DisposeDungeonAnim(anim);
    }

    public void DisposeDungeonAnim(DungeonAnim anim)
    {
        if (!loadedFilms.Remove(anim)) return;
        ResourceCache.LoadResource(BundleOf(anim)).DecRef();
        ResourceCache.Release(BundleOf(anim));
    }

    internal static string BundleOf(DungeonAnim anim) => aDungeonAnimNames[(int)anim].ToLowerInvariant();
}
