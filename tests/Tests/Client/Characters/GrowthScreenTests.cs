/*
 * Drives the screens on which characters and items grow: lessons, awakening, the choice of helpers
 * and the list of characters. Each test gives the player characters through the game core,
 * refreshes the client's copy, opens a screen by its path and then runs frames until the screen is
 * ready. The client's GameData and EntryPoints.Core.Player are two views of the same player, so a
 * change made directly in the core needs a refresh or a newly opened screen before it shows.
 */
using Quorlane.BackendService;
using Quorlane.Client;
using Quorlane.Client.Backend;
using Quorlane.Client.Characters;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.Rules;
using Quorlane.TestScenes;
using GameData = Quorlane.Client.GameData;
using Player = Quorlane.TestScenes.Player;

namespace Quorlane.Tests;

public sealed class GrowthScreenTests : GameTest
{
    static GameData Data => GameData.Instance;

    /// <summary>
    /// Enters the hub and waits until the news has been read before a test opens its own screen.
    /// The 1000 coins cover two lessons at 400 each, so a second charge could not be hidden by a
    /// lack of money.
    /// </summary>
    public GrowthScreenTests()
    {
        EnterHub();
        Player.TakeOverInput();
        var news = News.Read();
        FramesUntil(() => news.IsDone);
        Data.AddMoney(1000);
    }

    [Theory]
    [InlineData(nameof(BrennikErrorId.NETWORK_ERROR))]
    [InlineData(nameof(BrennikErrorId.UNSUPPORTED_API_CALLED))]
    public void A_lesson_is_paid_once_even_if_the_server_fails(string error)
    {
        // The money is noted before the lesson, because both later amounts are differences from
        // this value.
        int learner = Receive("minato", 10), teacher = Receive("practice_3", 1), money = Data.GetMoneyForLog();
        var screen = Go<GroundCharacterDetailStr>($"menu/CharcterStrengthening?UniqueId={learner}");
        Data.CharcterMultiSelectList = [teacher];
        screen.OnExcuteCharactertrengthening();
        // The hook makes the request fail after the player agrees to the lesson. It must be
        // removed before the next answer, or the lesson would not reach the result that waits for
        // a tap.
        Requests.Running!.TestHook = _ => throw new RefusedException(error);
        Answer(0);
        FramesUntil(() => Dialogs.Any());
        Requests.Running!.TestHook = null;
        Answer(0);
        FramesUntil(() => Scenes.FindComponent<WaitForTap>() != null);
        Scenes.FindComponent<WaitForTap>()!.Close();
        FramesUntil(() => !ScreenLocker.IsLockedOrModal);
        // Taken after the result has closed and before the second attempt, so it holds the price
        // of the first lesson alone.
        int price = money - Data.GetMoney();
        screen.OnExcuteCharactertrengthening();
        Answer(0);
        // Compares two pairs at once: the first lesson cost 400, and the total spent is still 400
        // after the second attempt. A second charge would make the total 800.
        Assert.Equal((400, price), (price, money - Data.GetMoneyForLog()));
        Assert.True(Data.GetPartyStatusFromUniqueId(learner)!.GetLevel() > 10);
        Assert.DoesNotContain(teacher, Data.GetPartyWarehouse().ConvertUniqueIdList());
    }

    [Fact]
    public void Who_cannot_pay_hears_so_and_is_asked_nothing()
    {
        // Takes the weapon from the core's items, then refreshes the client's warehouse, from
        // which the screen's parameter is read by the same id.
        int sword = EntryPoints.Core.Player.Items.First(item => item.Code.Contains("_ARMS_")).Id;
        Data.RefreshWarehouse();
        GroundMain.SetFrame("menu/ItemDetailAwake?Mode=1&Area=1", new() { Param = new object[] { Data.GetItemWarehouse().GetItem((uint)sword)! } });
        FramesUntil(() => GroundMain.Instance!.CurrentFrame!.Get<GroundItemDetailAwake>() != null && !ScreenLocker.IsLockedOrModal);
        GroundMain.Instance!.CurrentFrame!.Get<GroundItemDetailAwake>()!.OnDecideSelectMaterial();
        FramesUntil(() => Dialogs.Any());
        // No material was chosen, so the title says that materials are lacking. Single also fails
        // if a question is open beside this message.
        Assert.Equal("素材が足りません", Dialogs.Single().m_textTitleText.Text);
    }

    /// <summary>Characters cannot teach if they are in a party or locked, or if their kind never teaches.</summary>
    [Fact]
    public void Only_those_who_can_be_missed_teach()
    {
        // The learner and the twin are the same kind of character, and so are the locked and the
        // free one. Each pair therefore differs in one respect, which separates the reasons for
        // refusal.
        int learner = Receive("minato", 1), twin = Receive("minato", 1), locked = Receive("practice_3", 1), breaker = Receive("wallbreaker_3", 1), free = Receive("practice_3", 1);
        Data.SetCharacterLockStatus((uint)locked, true);
        var board = Go<CharcterPowerupSelect>($"menu/CharcterPowerUpSelectBaseBorad?UniqueId={learner}");
        // Maps each character's id to its tile. An entry without a built object, or an id listed
        // twice, would make this throw.
        var marks = board.ListController.Items
            .ToDictionary(item => ((PartyStatus)item.Data!).GetUniqueId(), item => item.Obj!.Find("CharacterThumbnail")!.Get<CharacterThumbnail>()!);
        // The states follow the order of the array: the learner, the locked one and the
        // wallbreaker are refused, the free one and the twin can teach, and the party member is
        // marked as organised.
        Assert.Equal("Unknown Unknown Unknown None None Organization",
            string.Join(' ', new[] { learner, locked, breaker, free, twin, Data.GetPartyUnit(0)!.GetMemberUniqueId(0) }.Select(id => marks[id].DisableState)));
        // The overlay mark is on the twin of the learner but not on another kind, and the lock
        // mark is on the locked character alone of the two practice_3.
        Assert.Equal((true, false, true, false), (Shows(twin, "OverlayMark"), Shows(free, "OverlayMark"), Shows(locked, "LockMark"), Shows(free, "LockMark")));

        bool Shows(int id, string mark) => marks[id].Object.Find(mark)!.Active;
    }

    /// <summary>
    /// One character is well again, and the errand of the other is over, but the player has not been home since. The list must not show them as away.
    /// </summary>
    [Fact]
    public void Who_could_be_home_is_not_said_to_be_away()
    {
        int patient = Receive("minato", 1), errand = Receive("minato", 1);
        // Hospital ends in one hour, and the clock later moves on by two. The errand must start
        // before that move, because its end is reckoned from the time of departure.
        EntryPoints.Core.Player.Characters.Find(patient)!.HospitalUntil = (int)new DateTimeOffset(Fate.UtcNow).AddHours(1).ToUnixTimeSeconds();
        EntryPoints.Core.Player.Parties.All[1].Members[0] = errand;
        var dungeon = (dg.dungeon.Index)GameCore.Data.MasterTables.Shared.Key<dg.dungeon.Index>("D11001");
        Assert.Equal(Const.ResultCode.NoError, GroundDispatchUtil.EnterDungeon(dungeon, 0, 1));
        Fate.Set(Fate.UtcNow.AddHours(2), 1);
        var board = Go<CharcterSelect>("menu/CharcterSelectBaseBorad?SetSelectMode=SelectTypeCharcterAwakeTarget");
        // The patient gets no reason at all, while the one back from the errand is greeted. A tap
        // on the greeting must then lead to the result of the errand.
        Assert.Equal((null, "おかえり！"), (Tile(patient).ReasonText, Tile(errand).ReasonText));
        Tile(errand).OnClick.Invoke();
        Answer(0);
        FramesUntil(() => GroundMain.Instance!.CurrentFrame!.Name == "DispatchResult");

        CharacterThumbnail Tile(int id) => board.ListController.Items.First(item => ((PartyStatus)item.Data!).GetUniqueId() == id).Obj!.Part<CharacterThumbnail>("CharacterThumbnail");
    }

    /// <summary>A tap on a helper's face opens the details, where the player can lock the character.</summary>
    [Fact]
    public void Who_is_locked_meanwhile_no_longer_helps()
    {
        int learner = Receive("minato", 10), locked = Receive("practice_3", 1), free = Receive("practice_3", 1);
        var screen = Go<GroundCharacterDetailStr>($"menu/CharcterStrengthening?UniqueId={learner}");
        Data.CharcterMultiSelectList = [locked, free];
        GroundCharacterDetailBase.Open(Data.GetPartyStatusFromUniqueId(locked)!);
        FramesUntil(() => GroundCharacterDetailBase.IsOpen && !ScreenLocker.IsLocked);
        Scenes.FindComponent<GroundCharacterDetailBase>()!.Portrait.OnLockClick();
        FramesUntil(() => !ScreenLocker.IsLocked);
        Scenes.FindComponent<GroundCharacterDetailBase>()!.OnButtonBack();
        FramesUntil(() => !GroundCharacterDetailBase.IsOpen);
        Frames(10);
        // The locked helper drops out and the free one moves up from the second place to the
        // first, which leaves the second empty.
        Assert.Equal([free, null], screen.MaterialSet.Helpers.Take(2).Select(tile => tile.PartyStatus?.GetUniqueId()));
    }

    /// <summary>
    /// Gives the player a character and returns its id. This relies on the newest character having
    /// the highest id, and on the refresh, without which the client's warehouse would not contain
    /// it yet.
    /// </summary>
    static int Receive(string code, int level)
    {
        EntryPoints.Core.Player.Receive(new(RewardSort.Character, code, 1, level));
        Data.UpdatePartyWarehouse(false);
        return Data.GetPartyWarehouse().Max(who => who.GetUniqueId());
    }

    /// <summary>
    /// Opens a screen and returns its component. The wait also covers locks and modal windows,
    /// since a frame can exist before it accepts input.
    /// </summary>
    static T Go<T>(string path) where T : FrameBase
    {
        GroundMain.SetFrame(path);
        FramesUntil(() => GroundMain.Instance!.CurrentFrame!.Get<T>() != null && !ScreenLocker.IsLockedOrModal);
        return GroundMain.Instance!.CurrentFrame!.Get<T>()!;
    }
}
