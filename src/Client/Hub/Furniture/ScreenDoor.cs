using Quorlane.Client.Assets;
using Quorlane.Client.Features.Tutorial;

namespace Quorlane.Client.Hub;

/// <summary>A button that leads to a screen of the hub. It looks closed as long as the player has not come far enough for it, and tells so, or there is no such screen.</summary>
public sealed class ScreenDoor : Component
{
    /// <summary>The screen's path; none for a button that leads elsewhere.</summary>
    public string To { get; set; } = "";

    public void Open()
    {
        if (To != "") GroundMain.SetFrame(To);
    }

    protected override void OnEnable()
    {
        if (To == "") return;
        string[] address = To.Split('?', 2);
        var way = new FrameOption { UriParam = GroundMain.ParseQuery(address.ElementAtOrDefault(1) ?? "") };
        var (bundle, layout) = ResourceCache.SplitResourceName(address[0]);
        ResourceCache.LoadBundle(bundle).Done(found =>
        {
            if (IsAlive) Get<AppButton>()!.Refusal = found.FindObject<SceneObject>(layout) is { } screen
                ? WhyClosed(screen.Get<FrameBase>()) : Words.Of(MESSAGE_MD_COMMON.HUB__NOT_BUILT_YET);
        });

        // What lessons open shows by itself when it is.
        string? WhyClosed(FrameBase? screen) => screen == null || Object.GetAbove<GuideMaskMarker>() != null || screen.IsUnlocked(way) ? null : screen.WhyClosed(way);
    }
}
