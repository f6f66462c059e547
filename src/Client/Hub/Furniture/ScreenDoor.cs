using Quorlane.Client.Assets;
using Quorlane.Client.Features.Tutorial;

namespace Quorlane.Client.Hub;

/// <summary>
/// A button that opens a screen of the hub. If the screen does not exist yet or is locked for the player, the button looks closed and says why.
/// </summary>
public sealed class ScreenDoor : Component
{
    /// <summary>The path of the screen; empty for a button that opens no screen.</summary>
    public string To { get; set; } = "";

    public void Open()
    {
        if (To != "") GroundMain.SetFrame(To);
    }

    protected override void OnEnable()
    {
        if (To == "") return;
        string[] address = To.Split('?', 2);
        string path = address[0];
        string query = address.ElementAtOrDefault(1) ?? "";
        var request = new FrameOption { UriParam = GroundMain.ParseQuery(query) };
        var (bundle, layout) = ResourceCache.SplitResourceName(path);
        ResourceCache.LoadBundle(bundle).Done(found =>
        {
            if (!IsAlive) return;
            var screen = found.FindObject<SceneObject>(layout);
            Get<AppButton>()!.Refusal = screen == null ? Words.Of(MESSAGE_MD_COMMON.HUB__NOT_BUILT_YET) : WhyClosed(screen.Get<FrameBase>());
        });

        // Returns the text that tells the player why the screen is closed; null if the screen can open. A button inside a GuideMaskMarker needs no text,
        // because the marker hides the button until its feature is unlocked.
        string? WhyClosed(FrameBase? screen)
        {
            if (screen == null || Object.GetAbove<GuideMaskMarker>() != null) return null;
            return screen.IsUnlocked(request) ? null : screen.WhyClosed(request);
        }
    }
}
