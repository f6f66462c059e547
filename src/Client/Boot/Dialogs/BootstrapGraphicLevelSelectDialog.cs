using Quorlane.Client.Sound;

namespace Quorlane.Client.Boot;

/// <summary>Asks once on each device how beautiful the picture should be. The game's options take the answer over when they begin.</summary>
public sealed class BootstrapGraphicLevelSelectDialog : Component
{
    const string Key = "InitialGraphicLevel";
    const float FadeInTime = 1, FadeOutTime = 0.33f;

    Promise closed_ = Promise.Resolved();
    bool closing_;

    /// <summary>Nobody has been asked yet.</summary>
    public static bool IsDue => KeyValueStore.Shared.GetInt(Key) == 0;

    /// <summary>Resolves when the player has chosen.</summary>
    public Promise Open()
    {
        closed_ = new();
        Object.Active = true;
        Object.GetOrAdd<AlphaGroup>().Alpha = 0;
        Object.FadeTo(1, FadeInTime);
        return closed_;
    }

    /// <param name="level">0 to 2, from the lowest to the highest quality.</param>
    public void OnButtonClick(int level)
    {
        if (closing_) return;
        closing_ = true;
        SoundSystem.Current?.PlaySe("SE_SYS_DECIDE");
        Object.FadeTo(0, FadeOutTime);
        PromiseFactory.StartDelay(FadeOutTime).Done(() =>
        {
            Object.Active = false;
            KeyValueStore.Shared.Set(Key, level + 1);
            KeyValueStore.Shared.Save();
            closing_ = false;
            closed_.Resolve();
        });
    }
}
