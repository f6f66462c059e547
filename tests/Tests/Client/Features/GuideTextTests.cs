using Quorlane.Client.Features.Tutorial;

namespace Quorlane.Tests;

/// <summary>Tests how the texts of guides are written and shown.</summary>
public sealed class GuideTextTests
{
    [Theory]
    [InlineData("[mask:A]no pages\n", "[mask:A]no pages")]
    [InlineData("one[pr]\ntwo\n[pr][pr]", "one|two")]
    [InlineData("[teller:AKARI][mask:Button(Skill)][check:1,2,3,4]look[pr]", "AKARI>Button(Skill)>1,2,3,4>look")]
    [InlineData("[mask:A]one [mask:B][pr]", "A>one [mask:B]")]
    [InlineData("[mask:never closed[pr]", "[mask:never closed")]
    [InlineData("[split:caption]Title \n[split:money] 30[split:text]one[pr]two[pr]", "Title|30|one|two")]
    [InlineData("[fukidashi:]here[pr][fukidashi:-20,stay]there[pr][fukidashi:x]zero[pr]", "here|-20 stays>there|0>zero")]
    [InlineData("[disable:A,B][enable:C]do[pr][no_open:]", "-A -B +C>do|silent>")]
    public void Marks_are_taken_from_its_pages(string written, string shown)
    {
        var text = new GuideText(written);
        Assert.Equal(shown, string.Join('|', new[] { text.Title, text.Money }.OfType<string>().Concat(text.Pages.Select(Tell))));
        Assert.Equal(written.Contains("[fukidashi:"), text.IsBalloon);

        static string Tell(GuidePage page)
        {
            string?[] marks = [string.Join(' ', page.Disable.Select(name => "-" + name).Concat(page.Enable.Select(name => "+" + name))),
                page.OpensNoDialog ? "silent" : "", page.Teller, page.Mask, page.Check, page.BalloonY + (page.Stays ? " stays" : "")];
            return string.Join('>', marks.Where(mark => !string.IsNullOrEmpty(mark)).Append(page.Words));
        }
    }

    [Theory]
    [InlineData("now", 0, false, "", "now")]
    [InlineData("[delay:1.5]later", 1.5f, false, "", "later")]
    [InlineData("[delay:{disable;Button(A),B}@-1]then", -1, true, "Button(A) B", "then")]
    public void It_can_wait(string written, float seconds, bool isAside, string disabled, string left)
    {
        var delay = GuideDelay.Take(ref written);
        Assert.Equal((seconds, isAside, disabled, left), (delay.Seconds, delay.HasAtSign, string.Join(' ', delay.ControlsToDisable), written));
    }
}
