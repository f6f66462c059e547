/*
 * Copies one loading layout at start and keeps it hidden; the loading methods show and hide it
 * around the download methods, which lock the screen and switch its animator.
 */
using Quorlane.Client.Assets;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>Blocks the screen while the game is loading, and shows an animation.</summary>
public sealed class LoadingAnimationManager : SingletonComponent<LoadingAnimationManager>
{
    /// <summary>
    /// Null until OnStart has run, and also afterwards if the layout was not found. The public
    /// methods then return at once, so the screen is not locked either.
    /// </summary>
    SceneObject? loadingAnimeObject_;

    public enum eSetType { TYPE_NORMAL, TYPE_RIGHT, TYPE_LEFT, TYPE_MAX }

    public void startLoadingAnimation(eSetType type)
    {
        if (loadingAnimeObject_ == null) return;
        loadingAnimeObject_.Active = true;
        startDownloadAnimation(type);
    }

    public void endLoadingAnimation()
    {
        if (loadingAnimeObject_ == null) return;
        // Undoes startLoadingAnimation in reverse order: animator off, screen unlocked, then
        // object hidden.
        endDownloadAnimation();
        loadingAnimeObject_.Active = false;
    }

    /// <summary>Blocks the screen. The animation is only visible if <see cref="startLoadingAnimation"/> has shown it before.</summary>
    public void startDownloadAnimation(eSetType type)
    {
        if (loadingAnimeObject_ == null) return;
        ScreenLocker.Modal(loadingAnimeObject_, ScreenLocker.Option.FULL_MODAL);
        Animate(true);
    }

    public void endDownloadAnimation()
    {
        if (loadingAnimeObject_ == null) return;
        Animate(false);
        ScreenLocker.Unmodal();
    }

    protected override void OnStart()
    {
        loadingAnimeObject_ = ResourceCache.LoadSync<SceneObject>("anime_loading/Anime_loading")?.Copy(Object);
        if (loadingAnimeObject_ != null) loadingAnimeObject_.Active = false;
    }

    void Animate(bool on)
    {
        // Without an Animator on the copy, the screen is still locked and unlocked, just without
        // movement.
        if (loadingAnimeObject_?.Get<Animator>() is { } animator) animator.Enabled = on;
    }
}
