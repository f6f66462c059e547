using Quorlane.Client.Assets;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>Holds the game back while something takes a while, and shows that it does.</summary>
public sealed class LoadingAnimationManager : SingletonComponent<LoadingAnimationManager>
{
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
        endDownloadAnimation();
        loadingAnimeObject_.Active = false;
    }

    /// <summary>Holds the game back all the same, but shows nothing.</summary>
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
        if (loadingAnimeObject_?.Get<Animator>() is { } animator) animator.Enabled = on;
    }
}
