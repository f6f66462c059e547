using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Script.Api;

// Script functions that show the explanations in lessons. A character, the guide, speaks them.
public sealed partial class ScriptFunc_Window
{
    /// <summary>The values that replace tags such as "{playerName}" in the guide's texts, until the script clears them.</summary>
    readonly List<KorvoXStringTag> tags = [];

    public void SetPlayerTag() => tags.Add(("playerName", UiaData.Instance.Player.NameForMarkup));
    public void ClearTag() => tags.Clear();

    public async Routine GuideCore(string text, bool bReplace)
    {
        await KeyWait();
        text = TrimText(text);
        if (bReplace) text = Words.Fill(text, [.. tags]);
        await GuideDialog.Open(CommonDialog.Option.NOTICE_CLOSE, text, true);
    }
}
