using Quorlane.Client.Assets;

namespace Quorlane.Client.Hub;

/// <summary>A button that leads to a screen of the hub, and cannot be used as long as there is no such screen.</summary>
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
        var (bundle, layout) = ResourceCache.SplitResourceName(To.Split('?')[0]);
        ResourceCache.LoadBundle(bundle).Done(found =>
        {
            if (IsAlive) Get<Control>()!.Interactable = found.FindObject<SceneObject>(layout) != null;
        });
    }
}
