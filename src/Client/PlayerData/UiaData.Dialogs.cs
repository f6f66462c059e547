using Quorlane.Client.Backend;
using Quorlane.Engine;

namespace Quorlane.Client.PlayerData;

// What players hear of the server's errors. The promises resolve when they have closed it.
public sealed partial class UiaData
{
    /// <summary>The server's files are newer, and it matters.</summary>
    [Pending]
    public static bool ChecksAssetRevision => false;

    [Pending]
    public void HideDialogWebViewObject() { }

    [Pending]
    public Promise DialogNotice(MESSAGE_MD_BOOTSTRAP message, params KorvoXStringTag[] tags) => Promise.Resolved();

    [Pending]
    public Promise DialogNotice(SkError error) => Promise.Resolved();

    [Pending]
    public Promise ToBootstrap(SkError error) => Promise.Resolved();

    /// <summary>This game is too old: the way to a newer one.</summary>
    [Pending]
    public Promise ToAppDlPage(SkError error) => Promise.Resolved();

    [Pending]
    public Promise DialogAccountBan(SkError error) => Promise.Resolved();
}
