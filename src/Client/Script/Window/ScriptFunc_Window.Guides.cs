using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Script.Api;

// The texts of guides in lessons.
public sealed partial class ScriptFunc_Window
{
    /// <summary>The values that replace tags such as "{playerName}", until the script clears them.</summary>
    readonly List<KorvoXStringTag> m_listKorvoXStringTag = [];

    public void SetPlayerTag() => m_listKorvoXStringTag.Add(("playerName", UiaData.Instance.Player.NameAmongMarks));
    public void ClearTag() => m_listKorvoXStringTag.Clear();

    public async Routine GuideCore(string text, bool bReplace)
    {
        await KeyWait();
        text = TrimText(text);
        if (bReplace) text = Words.Fill(text, [.. m_listKorvoXStringTag]);
        await GuideDialog.Open(CommonDialog.Option.NOTICE_CLOSE, text, true);
    }
}
