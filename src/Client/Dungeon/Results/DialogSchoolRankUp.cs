using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>The dialog that announces a higher rank. It has one more page for each limit that has risen, such as the size of the bag.</summary>
public sealed class DialogSchoolRankUp : DialogContent<DialogSchoolRankUp.Param>
{
    /// <summary>What a page of the dialog is about.</summary>
    public enum DispMode { RankUp, StaminaUp, FriendUp, BagUp }

    public sealed record Page(DispMode Mode, int OldNumber, int NewNumber, MESSAGE_MD_DUNGEON Message, MESSAGE_MD_DUNGEON DivuMessage);
    public sealed record Param(IReadOnlyList<Page> Pages);

    // The indices in pairs of values from before and after the run.
    const int Before = 0, After = 1;
    IReadOnlyList<Page> pages = [];
    int pageNo;

    /// <summary>The icons for the pages, one for each <see cref="DispMode"/>.</summary>
    public SceneObject[] Signs { get; set; } = [];
    public Label OldNumberText { get; set; } = null!;
    public Label NewNumberText { get; set; } = null!;
    public Label DivuText { get; set; } = null!;
    public Label NextText { get; set; } = null!;
    public SceneObject Numbers { get; set; } = null!;

    bool IsLastPage => pageNo == pages.Count - 1;

    public static Promise<int> Open(KorvoDungeonResultViewParameter run)
    {
        SoundSystem.Instance.PlaySe("SE_SYS_REWARD");
        var pages = PagesOf(run);
        return Open("System/DialogSchoolRankUp", new(pages), Words.Of(DUNGEON_RESULT__CAPTION_RANKUP) + "\n" + Words.Of(pages[0].Message), CommonDialog.Option.NEWS);
    }

    protected override void Fill(Param param)
    {
        pages = param.Pages;
        ShowPage();
    }

    public void OnNext()
    {
        if (IsLastPage)
        {
            Get<CommonDialog>()!.Close(0);
            return;
        }
        pageNo++;
        Get<CommonDialog>()!.m_textMainText.Text = Words.Of(pages[pageNo].Message);
        Numbers.PunchScale(0.12f, 0.3f);
        ShowPage();
    }

    void ShowPage()
    {
        var page = pages[pageNo];
        for (int i = 0; i < Signs.Length; i++) Signs[i].Active = i == (int)page.Mode;
        OldNumberText.Text = $"{page.OldNumber}";
        NewNumberText.Text = $"{page.NewNumber}";
        // Divu is the mascot, who comments on each page.
        DivuText.Text = Words.Of(page.DivuMessage);
        NextText.Text = Words.Of(IsLastPage ? DUNGEON_RESULT__BUTTON_CLOSE : DUNGEON_RESULT__BUTTON_NEXT);
    }

    public static IReadOnlyList<Page> PagesOf(KorvoDungeonResultViewParameter run)
    {
        int bought = UiaData.Instance.Player.Friend.BoughtCount;
        // Each page ends with a comment of the mascot. Despite its name, TEXT_DIVU_STAMINA is about the rank.
        Page[] all =
        [
            new(DispMode.RankUp, run.userLevel[Before], run.userLevel[After], DUNGEON_RESULT__TEXT_DIVU_STAMINA, DUNGEON_RESULT__TEXT_DIVU_RANKUP),
            new(DispMode.StaminaUp, run.userStamina[Before], run.userStamina[After],
                DUNGEON_RESULT__TEXT_STAMINA_LIMIT_UP, DUNGEON_RESULT__TEXT_DIVU_STAMINA_LIMIT_UP),
            new(DispMode.FriendUp, run.userFriendCount[Before] + bought, run.userFriendCount[After] + bought,
                DUNGEON_RESULT__TEXT__FRIEND_LIMIT_UP, DUNGEON_RESULT__TEXT_DIVU_FRIEND_LIMIT_UP),
            new(DispMode.BagUp, run.userItemBagUsefulSize[Before], run.userItemBagUsefulSize[After],
                DUNGEON_RESULT__TEXT__ITEM_LIMIT_UP, DUNGEON_RESULT__TEXT_DIVU_ITEM_LIMIT_UP),
        ];
        return [.. all.Where(page => page.OldNumber < page.NewNumber)];
    }
}
