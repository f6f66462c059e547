using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Accounts;

/// <summary>Asks with whom the player's account shall be left.</summary>
public static class SNSDataLinkagePlatformSelectDialog
{
    /// <param name="places">What their buttons say.</param>
    /// <returns>0 when the player is done, 1 for the explanation, 2 to 4 for the places in their order, and 5 for a pass phrase.</returns>
    public static Promise<int> Open(IReadOnlyList<string> places) => CommonDialog.Open(new()
    {
        Mode = CommonDialog.Mode.CUSTOM, PrefabName = "System/DataTakeover", backKeyCloseType = 0,
        ButtonTexts = [Words.Of(BRENNIK_BUTTON_CAPTION_LINKAGE_CAUTION), .. places, Words.Of(LINKAGE_PASSPHRASE__BUTTON_MAKE), Words.Of(BUTTON_CLOSE)],
    }, $"{Words.Of(BRENNIK_DIALOG_TITLE_LINKAGE_PREPARATION)}\n{Words.Of(BRENNIK_LINKAGE__TEXT_CAUTION_PREPARATION)}");
}
