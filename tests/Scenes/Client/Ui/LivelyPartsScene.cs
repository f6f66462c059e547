/*
 * Runs four animated controls against fixed waits, so the checks sample them both in mid-motion
 * and at rest. Open builds the layout, fills the ring with one banner per table entry and connects
 * the buttons. The constructor lists the steps, whose lambdas look the controls up when they run.
 * The steps build on each other: the ring must have turned before the tap, and the tapped banner
 * must be the one that is then removed.
 */
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Motion;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows the animated controls: banners in a ring, buttons that slide in, a number that counts up, and a picture animation.</summary>
sealed class LivelyPartsScene : ClientScene
{
    /// <summary>
    /// The position in this table is the banner's number: it picks the data, goes into the object's
    /// name and is what a click stores in opened. The steps take the last entry as Length - 1, so
    /// entries can be added without changing those checks.
    /// </summary>
    static readonly (string Color, string Glyph, string Text)[] banners =
        [("teal", "Fish", "釣り大会"), ("coral", "Flame", "鍋の日"), ("amber", "Star", "星あつめ"), ("indigo", "Moon", "夜の図書室")];

    /// <summary>
    /// The number of the banner clicked last. It starts at -1, which is no position in the table,
    /// so the check for the last banner can pass only after a click has come through.
    /// </summary>
    int opened = -1;

    protected override void Open()
    {
        base.Open();
        Show("""
            <layout anchor="fill">
              <use layout="ground/Backdrop"/>
              <image style="header"><text style="header-title" text="お知らせ"/></image>
              <node name="Ring" component="AppRotationView" anchor="top wide" height="300" at="0 -130"
                    content="Banners" pagemarkcontent_="Dots" pagemarkobject_="Dot" itemwidth="480" itemspaceing="24">
                <node name="Banners" anchor="center" at="0 20"/>
                <node name="Dots" anchor="bottom"/>
                <image name="Dot" style="page-dot" active="no"><image name="On" style="page-dot-on" active="no"/></image>
                <button name="Banner" style="card" size="480 220" active="no" animationtype_="None">
                  <image name="Picture" size="120" anchor="left" at="36 0" hittarget="no"/>
                  <text name="Text" style="title" anchor="fill" margin="170 0 24 0" hittarget="no"/>
                </button>
              </node>
              <row anchor="top wide" height="84" at="0 -450" spacing="24" along="center">
                <button name="Left" style="button-round" animationtype_="None"><image style="button-glyph" sprite="Glyph_Left"/></button>
                <button name="Right" style="button-round" animationtype_="None"><image style="button-glyph" sprite="Glyph_Right"/></button>
              </row>
              <column name="Menu" anchor="center" at="0 -140" fit="both" spacing="20">
                <button name="High" style="button-main" component="ScaleOnStart" width="360" autostart="yes"><text style="button-text" text="冒険へ"/></button>
                <button name="Low" style="button-second" component="ScaleOnStart" width="360" autostart="yes"><text style="button-text" text="工房へ"/></button>
              </column>
              <image style="panel" anchor="bottom wide" margin="16 0" height="180" at="0 40">
                <text name="Money" component="CountNumber" style="light-number" size="60" anchor="left" width="320" height="100" at="24 0"/>
                <image name="Book" component="UISimpleSpriteAnimation" size="96" anchor="right" at="-80 0"
                       spriteassetbundle_="ui" spritenameprefix_="Glyph_Digit" animationframe_="9" animationdurationtime_="0.1"/>
              </image>
            </layout>
            """);
        for (int i = 0; i < banners.Length; i++) AddBanner(i);
        Canvas.Find("Left")!.Get<AppButton>()!.Click.Add(() => Ring.ToLeft());
        Canvas.Find("Right")!.Get<AppButton>()!.Click.Add(() => Ring.ToRight());
        // The starting number gives the later step a known distance to count: from 100 to 200.
        Money.InitValue(100);
    }

    public LivelyPartsScene()
    {
        Wait(0.5f);
        // Compares the two while they are still fading in, so the wait before it must end after
        // the first has begun and before both have reached full alpha.
        Check("the upper button comes first", () => AlphaOf("High") > AlphaOf("Low"));
        Look("coming");
        Wait(1);
        Check("both are there", () => AlphaOf("High") == 1 && AlphaOf("Low") == 1);
        Do("earn money", () => Money.Value = 200);
        Wait(0.25f);
        // Value is expected to give the number on its way, not its target. Halfway from 100 to 200
        // is 150, and the range leaves 20 on either side for uneven frames.
        Check("it counts", () => Money.Value is > 130 and < 170);
        Look("counting");
        Wait(0.4f);
        Check("it has arrived", () => Money is { Value: 200, IsAnime: false });
        // A step back from banner 0 has to go round the end: with four banners the selection
        // becomes 3.
        Do("turn the ring back", () => Ring.ToLeft());
        Wait(0.5f);
        Check("the last banner is selected", () => Ring.GetSelect() == banners.Length - 1);
        // The place among the children is not the banner's number. Child 2 is tapped here, and the
        // next check expects banner 3, the selected one, to answer.
        Do("open it", () => Player.Tap(Canvas.Find("Banners")!.Children[2]));
        Check("it has opened", () => opened == banners.Length - 1);
        Do("take it away", () => Ring.RemoveAt(banners.Length - 1));
        // Banners 0 to 2 remain, so the old selection 3 no longer exists, and the ring is expected
        // to go on to 0.
        Check("the first one is in its place", () => Ring.GetSelect() == 0);
    }

    /// <summary>
    /// Looked up anew at each use, because the object exists only once Open has shown the layout.
    /// </summary>
    AppRotationView Ring => Canvas.Find("Ring")!.Get<AppRotationView>()!;
    CountNumber Money => Canvas.Find("Money")!.Get<CountNumber>()!;
    float AlphaOf(string name) => Canvas.Find(name)!.Get<AlphaGroup>()!.Alpha;

    /// <summary>
    /// Fills a copy of the hidden "Banner" button from one table entry and hands it to the ring.
    /// The number must be a valid position in the table.
    /// </summary>
    void AddBanner(int number)
    {
        var (color, glyph, text) = banners[number];
        var banner = Canvas.Find("Banner")!.Copy();
        // The new name keeps the copy apart from the template, which the next call looks up as
        // "Banner".
        banner.Name = $"Banner{number}";
        var picture = banner.Find("Picture")!.Get<Image>()!;
        picture.Sprite = IconManager.GetUiICon($"Glyph_{glyph}");
        picture.Color = Theme.Color(color);
        banner.Find("Text")!.Get<Label>()!.Text = text;
        // The lambda captures this call's own parameter. Capturing the loop variable of Open
        // instead would let all banners share it, and each click would store 4.
        banner.Get<AppButton>()!.Click.Add(() => opened = number);
        Ring.Add(banner);
    }
}
