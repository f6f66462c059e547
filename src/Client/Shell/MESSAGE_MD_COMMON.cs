namespace Quorlane.Client.Shell;

/// <summary>The common texts. Each member's value is the hash of its name; the words are in content/texts/Common.tsv.</summary>
[Pending]
public enum MESSAGE_MD_COMMON : uint
{
    NOTICE_BATCH_NUM = 699981088,
    NOTICE_BATCH_NUM_OVER = 797437461,
    GAME_MENU_BACKKEY_DISABLE = 2089101033,
}
