/*
 * Opens each kind of message in turn, takes a picture of it and closes it as a player would. All
 * of them put their promise into one field, so a message has to be settled before the next one
 * opens. Open supplies three buttons in different places for the tips to point at. The steps in
 * the constructor then go from tips to a long text, web pages and news.
 */
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows tips beside controls, messages of many lines, and news with a picture.</summary>
sealed class MessagesScene : ClientScene
{
    /// <summary>
    /// The promise of the message opened last. The steps read the field when they run, so they see
    /// the promise that the step before them stored.
    /// </summary>
    Promise closed = new();

    public MessagesScene()
    {
        foreach (var (control, tip) in new[]
        {
            ("Left", "お腹がすくと、歩くたびにHPがへります。"), ("Right", "三日に一度"),
            ("Middle", "この階には、まだ開けていない宝箱が二つあります。鍵は、どこかの魔物が飲みこんでしまったようです。"),
        })
        {
            // The control is found when the step runs, after Open has created it. The three lie at
            // the top left, the bottom right and the centre, so the tip has to find room on
            // different sides.
            Do($"a tip on {control}", () => closed = TipsDialog.Open(tip, Canvas.Find(control), screenLock: true));
            Wait(0.1f);
            Look($"a tip on {control}");
            Tap("Anywhere");
            // Asks for the lock and the tap area as well as the promise, since a leftover of
            // either would block the next tip.
            Check("a tap closes it", () => closed.IsSettled && !ScreenLocker.IsModaled && Scenes.FindObject("Anywhere") == null);
        }

        // Twelve numbered paragraphs with an empty line between them make the text long enough for
        // the drag that follows.
        Do("a long message", () => closed = LongDialog.Open("引き継ぎの前に\n" + string.Join("\n\n", Enumerable.Range(1, 12)
            .Select(number => $"{number}．引き継ぐと、この端末の記録は新しい端末に移ります。もとの端末では、はじめからの冒険になります。"))));
        Wait(0.5f);
        Do("scroll it", () => Player.Drag(Scenes.FindObject("Lines")!, new(0, 300)));
        Look("a long message");
        Tap("OkButton");
        Until("it has closed", () => closed.IsSettled);

        Do("a page of the web", () => closed = DialogWebView.Open("https://quorlane.example/help/valves?page=3"));
        Wait(0.5f);
        Look("a page of the web");
        Tap("NoButton");
        Until("it has closed", () => closed.IsSettled);
        // An address that is not on the web. The steps expect a message with an OkButton here,
        // where the page before it was left by NoButton.
        Do("a file that poses as a page", () => closed = DialogWebView.Open("file:///etc/passwd"));
        Wait(0.5f);
        Look("a page that stays closed");
        Tap("OkButton");
        Until("it has closed", () => closed.IsSettled);

        News("news", "welcome");
        Tap("OkButton");
        Until("they have closed", () => closed.IsSettled);
        News("news that lead nowhere", "");
    }

    protected override void Open()
    {
        base.Open();
        Show("""
            <layout anchor="fill">
              <use layout="ground/Backdrop"/>
              <button name="Left" style="button-round" anchor="top left" at="24 -20"><image style="button-glyph" sprite="Glyph_Meat"/></button>
              <button name="Right" style="button-round" anchor="bottom right" at="-24 24"><image style="button-glyph" sprite="Glyph_Calendar"/></button>
              <button name="Middle" style="button-round" at="0 0"><image style="button-glyph" sprite="Glyph_Chest"/></button>
            </layout>
            """);
    }

    /// <summary>
    /// Opens a notice with a banner picture and takes its image, but leaves it open: the caller
    /// decides whether to close it. The target is hashed into the banner's targetId.
    /// </summary>
    void News(string what, string target)
    {
        Do(what, () =>
        {
            var option = CommonDialog.Option.NOTICE_CLOSE;
            option.PrefabName = "System/BannerInfoDialog";
            option.CustomParam = new CanvasBannerInfoDialog.Param(
                new() { messageId = BannersScene.News()[0].messageId, homeBannerId = SymbolHash.Of("banner/Welcome"), targetId = SymbolHash.Of(target) });
            closed = CommonDialog.Open(option, "弁の街へようこそ\n今月は、地下の門がいつもより長く開いています。");
        });
        Wait(0.5f);
        Look(what);
    }
}
