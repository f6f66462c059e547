using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Accounts;

/// <summary>The dialog that asks with which other service the player's account shall be linked.</summary>
public static class SNSDataLinkagePlatformSelectDialog
{
    /// <param name="places">The captions of the buttons for the services.</param>
    /// <returns>0 to close the dialog, 1 for the explanation, 2 to 4 for the services in their order, and 5 for a passphrase.</returns>
    public static Promise<int> Open(IReadOnlyList<string> places) => CommonDialog.Open(new()
    {
        Mode = CommonDialog.Mode.CUSTOM, PrefabName = "System/DataTakeover", backKeyCloseType = 0,
        ButtonTexts = [Words.Of(BRENNIK_BUTTON_CAPTION_LINKAGE_CAUTION), .. places, Words.Of(LINKAGE_PASSPHRASE__BUTTON_MAKE), Words.Of(BUTTON_CLOSE)],
    }, $"{Words.Of(BRENNIK_DIALOG_TITLE_LINKAGE_PREPARATION)}\n{Words.Of(BRENNIK_LINKAGE__TEXT_CAUTION_PREPARATION)}");
}
