using Quorlane.Client.Backend;
using static Quorlane.Client.Backend.SkMasterData.CONFIG_KEYS;

namespace Quorlane.Client.Features.Accounts;

/// <summary>The dialog with buttons for two web pages: one for players who stream the game, and one for viewers.</summary>
public sealed class DialogMirrativ : DialogContent<bool>
{
    public SceneObject BroadcastingButton { get; set; } = null!;
    public SceneObject ViewingButton { get; set; } = null!;

    /// <summary>Whether the server's settings contain the address of at least one of the two pages.</summary>
    public static bool IsThere => AddressOf(URL_MIRRATIV_LINK) != "" || AddressOf(URL_MIRRATIV_VIEW_LINK) != "";

    public static Promise<int> Open() => Open("system/DialogMirrativ", true, Words.Of(MESSAGE_MD_COMMON.STREAMING__DIALOG));

    public void OnClickBroadcasting() => WebAddress.Open(AddressOf(URL_MIRRATIV_LINK));
    public void OnClickViewing() => WebAddress.Open(AddressOf(URL_MIRRATIV_VIEW_LINK));
    public void OnClickDetailMirrative() => CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(MESSAGE_MD_COMMON.STREAMING__DIALOG_DETAIL));

    protected override void Fill(bool param)
    {
        BroadcastingButton.Active = AddressOf(URL_MIRRATIV_LINK) != "";
        ViewingButton.Active = AddressOf(URL_MIRRATIV_VIEW_LINK) != "";
    }

    static string AddressOf(string key) => SkMasterData.Instance.GetConfig(key) ?? "";
}
