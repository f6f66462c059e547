/*
 * Checks when hints may appear and that their content exists. The first hint for HOME_START serves
 * as the sample: its counter is used up, copied out, cleared and put back. The other tests try
 * chapter limits and go through the whole hint table.
 */
using Quorlane.Client.Native;
using Quorlane.GameCore;
using Quorlane.GameCore.Presentation;
using Quorlane.GameCore.Stories;
using Quorlane.GameCore.Texts;

namespace Quorlane.Tests;

public sealed class HintTests : CoreTest
{
    static readonly Hint home = Hint.All.First(hint => hint.Trigger == "HOME_START");

    /// <summary>
    /// With false, the call respects the counter. With true, it allows a hint that is used up.
    /// </summary>
    static bool IsDue => Bind.HintManager_CanExecute(home.Symbol, false);

    [Fact]
    public void A_hint_comes_as_often_as_it_should()
    {
        Assert.True(IsDue);
        for (int i = 0; i < home.Times; i++) Bind.HintManager_UpdateFlag(home.Symbol);
        Assert.True(!IsDue && Bind.HintManager_CanExecute(home.Symbol, true));

        // The copy is taken while the hint is used up, so putting it back after the clearing must
        // make the hint unavailable again.
        var counters = new byte[4096];
        Bind.HintManager_GetHintCounterList(counters, counters.Length);
        Bind.HintManager_AllClearFlag();
        Assert.True(IsDue);
        Bind.HintManager_UpdateHintCounterList(counters, counters.Length);
        Assert.False(IsDue);
        Bind.HintManager_AllClearFlag();
        Bind.HintManager_AllOpenFlag();
        Assert.DoesNotContain(Hint.All, hint => Bind.HintManager_CanExecute(hint.Symbol, false));
    }

    /// <summary>
    /// An empty limit is open, and both limits include their own chapter.
    /// </summary>
    [Theory]
    [InlineData("", "", true)]
    [InlineData("main_001_00", "main_001_00", true)]
    [InlineData("main_002_00", "", false)]
    [InlineData("", "main_000_00", false)]
    public void A_hint_keeps_to_its_chapters(string from, string until, bool suits) =>
        Assert.Equal(suits, (home with { From = from, Until = until }).Suits(EntryPoints.Core.Player));

    [Fact]
    public void A_run_knows_when_each_of_its_hints_is_due() =>
        Assert.Empty(Hint.All.Select(hint => hint.Trigger).Where(trigger => trigger.StartsWith("DUNGEON_")).Except(Director.Moments.Keys));

    /// <summary>
    /// A hint without a script needs a text, and one that starts with # counts as missing.
    /// Otherwise its scene must exist.
    /// </summary>
    [Fact]
    public void Every_hint_has_something_to_say() => Assert.DoesNotContain(Hint.All, hint =>
        hint.Script == "" ? TextTables.Shared.Text(KorvoConst.MessageChannel.Common, SymbolHash.Of("HINT_" + hint.Code)).StartsWith('#') : !Scripts.Shared.HasScene(hint.Script));
}
