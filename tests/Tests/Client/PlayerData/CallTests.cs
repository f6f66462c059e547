using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.Tests;

/// <summary>Tests sequences of requests to the server.</summary>
public sealed class CallTests : GameDataTest
{
    static UiaData Online => UiaData.Instance;

    Func<Routine> Step(string name, params BrennikErrorId[] errors)
    {
        int tries = 0;
        return async () =>
        {
            AddNote(name);
            await Wait.NextFrame;
            if (tries < errors.Length) throw new SkError(errors[tries++]);
        };
    }

    [Fact]
    public void After_an_error_that_may_pass_all_steps_run_again()
    {
        var done = Online._WithRetry(Step("one"), Step("two", BrennikErrorId.NETWORK_ERROR, BrennikErrorId.SESSION_NOT_FOUND), Step("three"));
        Frames(20);
        Assert.Equal((true, "one two one two one two three"), (done.IsResolved, TakeNotes()));

        var failed = Online._WithRetry(Step("one", BrennikErrorId.INCLUDED_NG_WORDS), Step("two"));
        Frames(20);
        Assert.Equal(("one", BrennikErrorId.INCLUDED_NG_WORDS, false), (TakeNotes(), ((SkError)failed.Error!).GetErrorId(), Online.IsLocked));
    }

    /// <summary>Both sequences are requested before the game shows its first frame.</summary>
    [Fact]
    public void One_sequence_runs_at_a_time_and_holds_touches_back()
    {
        var first = Online._waitUntilUnlock(Step("one"));
        var second = Online._waitUntilUnlock(Step("two"));
        Assert.Equal("", TakeNotes());
        Frames();
        Assert.Equal(("one", true, false), (TakeNotes(), ScreenLocker.IsModaled, Online.Lock()));
        Frames(10);
        Assert.Equal(("two", true, true, false), (TakeNotes(), first.IsResolved, second.IsResolved, ScreenLocker.IsModaled));
    }

    /// <summary>The game can close a question without an answer, for example when a link leads to another screen. Other requests must then go on.</summary>
    [Fact]
    public void A_question_that_is_dropped_holds_no_calls_back()
    {
        Frames();
        var asking = Online._waitUntilUnlock(async () => AddNote($"{await Online.DialogConfirm(MESSAGE_MD_COMMON.GAME_MENU_BACKKEY_DISABLE)}"));
        var next = Online._waitUntilUnlock(Step("next"));
        Frames(10);
        Assert.True(ScreenLocker.IsOpenCommonDialog && Online.IsLocked);
        ScreenLocker.UnlockAll();
        Frames(10);
        Assert.Equal((false, true, "next", false), (asking.IsResolved, next.IsResolved, TakeNotes(), Online.IsLocked));
    }

    [Theory]
    [InlineData(int.MaxValue, "1 2 3 4 5")]
    [InlineData(2, "1 2 3")]
    public void Pages_are_fetched_until_there_is_no_next_one(int limit, string fetched)
    {
        UiaData._GetPagedAll(async page =>
        {
            AddNote($"{page}");
            await Wait.NextFrame;
            return page < 5 ? page + 1 : 0;
        }, limit);
        Frames(10);
        Assert.Equal(fetched, TakeNotes());
    }

    [Fact]
    public void What_changes_while_a_save_is_under_way_goes_with_the_next()
    {
        Frames();
        Player.Purse.Money[0] = 1;
        var saved = Online.SaveGameDataJSONtoServer();
        Player.Purse.Money[0] = 2;
        Online.SaveGameDataJSONtoServer();
        Player.Purse.Money[0] = 3;
        var last = Online.SaveGameDataJSONtoServer();
        Frames(20);
        Assert.Equal((true, true), (saved.IsResolved, last.IsResolved));
        Online.Init1();
        Frames(20);
        Assert.Equal(3, Data.GetMoney());
    }

    /// <summary>Some requests need to be sent together with a save. Such a save must always contain a section, even if nothing has changed.</summary>
    [Fact]
    public void A_save_with_something_else_names_a_section_that_the_server_has_already()
    {
        Frames();
        Online.SaveGameDataJSONtoServer();
        Frames(20);
        Online._SaveWith(sections =>
        {
            AddNote($"{string.Join(' ', sections.Keys)} {sections["player_main"]["data_version"]}");
            return Promise.Resolved(new SkJsonNode());
        });
        Frames(5);
        Assert.Equal("player_main 5", TakeNotes());
    }
}
