using Quorlane.Client.Assets;
using Quorlane.Client.Features.Tutorial;

namespace Quorlane.Client.Hub;

/// <summary>A button that opens a screen of the hub. If the screen is not available, the button looks closed and says why.</summary>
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
        string query = address.ElementAtOrDefault(1) ?? "";
        var request = new FrameOption { UriParam = GroundMain.ParseQuery(query) };
        var (bundle, layout) = ResourceCache.SplitResourceName(address[0]);
        ResourceCache.LoadBundle(bundle).Done(found =>
        {
            if (IsAlive) Get<AppButton>()!.Refusal = WhyClosed(found.FindObject<SceneObject>(layout), request);
        });
    }

    /// <summary>Returns the text that tells the player why the screen is closed; null if it can open.</summary>
    string? WhyClosed(SceneObject? layout, FrameOption request)
    {
        if (layout == null) return Words.Of(MESSAGE_MD_COMMON.HUB__NOT_BUILT_YET);
        var screen = layout.Get<FrameBase>();
        // A GuideMaskMarker hides the button until the feature is unlocked, so the button need not explain why the screen is closed.
        bool isHiddenWhileLocked = Object.GetAbove<GuideMaskMarker>() != null;
        if (screen == null || isHiddenWhileLocked) return null;
        return screen.IsUnlocked(request) ? null : screen.WhyClosed(request);
    }
}
