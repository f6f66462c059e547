using Quorlane.Client.Sound;

namespace Quorlane.Client.Boot;

/// <summary>The dialog that asks for the graphics quality, once on each device. The game's options start with the chosen quality.</summary>
public sealed class BootstrapGraphicLevelSelectDialog : Component
{
    const string Key = "InitialGraphicLevel";
    const float FadeInSeconds = 1, FadeOutSeconds = 0.33f;

    Promise closed_ = Promise.Resolved();
    bool closing_;

    /// <summary>Whether the player has not been asked yet.</summary>
    public static bool IsDue => KeyValueStore.Shared.GetInt(Key) == 0;

    /// <summary>Opens the dialog. The promise resolves when the player has chosen.</summary>
    public Promise Open()
    {
        closed_ = new();
        Object.Active = true;
        Object.GetOrAdd<AlphaGroup>().Alpha = 0;
        Object.FadeTo(1, FadeInSeconds);
        return closed_;
    }

    /// <param name="level">0 to 2, from the lowest to the highest quality.</param>
    public void OnButtonClick(int level)
    {
        if (closing_) return;
        closing_ = true;
        SoundSystem.Current?.PlaySe("SE_SYS_DECIDE");
        Object.FadeTo(0, FadeOutSeconds);
        PromiseFactory.StartDelay(FadeOutSeconds).Done(() =>
        {
            Object.Active = false;
            // Save a number above 0, because 0 means that the player was not asked yet.
            KeyValueStore.Shared.Set(Key, level + 1);
            KeyValueStore.Shared.Save();
            closing_ = false;
            closed_.Resolve();
        });
    }
}
