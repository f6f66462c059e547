using Quorlane.GameCore;
using Quorlane.GameCore.Journeys;
using Quorlane.GameCore.Runs;
using Quorlane.Rules;

namespace Quorlane.Tests;

public sealed class RunKeeperTests : DungeonTest, IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("runs").FullName;
    readonly PlayerOptions options = new();

    string RunFile => Path.Combine(folder, "party3.run");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    RunKeeper Start() => new() { Folder = folder };

    RunKeeper Begin(string dungeon = "D11002")
    {
        var keeper = Start();
        var ticket = new Ticket(3, "0123456789abcdef0123", 7) { Extras = new(150, 200, 300, "KOZENI_POTION_01") };
        keeper.Begin(ticket, Enter(setup => setup with { Dungeon = Tables.Dungeons[dungeon] }, "minato", "akari", "haruka"));
        return keeper;
    }

    /// <summary>
    /// The game is killed again and again, even while it writes the file. After each start, the run must continue exactly as it would have continued
    /// before.
    /// </summary>
    [Fact]
    public void Cut_off_at_any_moment_a_run_goes_on_the_same()
    {
        var keeper = Begin();
        var chance = new Random(4);
        for (int cut = 0; cut < 25 && !keeper.IsOver; cut++)
        {
            keeper.Play!.Controls.AutoButton = 2;
            for (int turn = chance.Next(60); turn > 0; turn--) Play(keeper);
            File.WriteAllBytes(Path.Combine(folder, "party3.run.new"), new byte[chance.Next(50)]);
            var again = Start();
            Assert.True(again.Resume(Tables, 3));
            Assert.Equal(keeper.Ticket, again.Ticket);
            Assert.Equal(keeper.Play.Run.Save(), again.Play!.Run.Save());
            foreach (var command in new[] { Act.Wait, Act.Strike, Act.Wait }) Assert.Equal(keeper.Play.Do(new(command)), again.Play.Do(new(command)));
            Assert.Equal(keeper.Play.Run.Save(), again.Play.Run.Save());
            keeper = again;
        }

        void Play(RunKeeper keeper)
        {
            keeper.Play!.Advance(options);
            if (keeper.Play.OpenMenu?.Parameter is KorvoYesNoMenuParameter) keeper.Play.Answer(new KorvoYesNoMenuResult { status = 1 });
        }
    }

    [Fact]
    public void A_suspended_run_goes_on_later()
    {
        var keeper = Begin();
        keeper.Play!.Do(new(Act.Suspend));
        Assert.Equal((true, 5), (keeper.IsOver, keeper.ResultCode));
        Assert.True(Start().HasSavedRun(3));
        Assert.True(keeper.Resume(Tables, 3));
        Assert.False(keeper.IsOver);
        keeper.DeleteSavedRun(3);
        Assert.False(keeper.HasSavedRun(3));
    }

    /// <summary>Damage to the data before the run itself must be noticed too. Otherwise the player could get another reward.</summary>
    [Fact]
    public void Damaged_files_are_set_aside()
    {
        Begin();
        byte[] whole = File.ReadAllBytes(RunFile);
        List<byte[]> damages = [[], "x"u8.ToArray(), whole[..(whole.Length / 2)], whole[..^4][..^1]];
        for (int bit = 0; bit < whole.Length * 8; bit += 3)
        {
            damages.Add([.. whole]);
            damages[^1][bit / 8] ^= (byte)(1 << bit % 8);
        }
        foreach (byte[] damaged in damages)
        {
            File.WriteAllBytes(RunFile, damaged);
            var keeper = Start();
            Assert.False(keeper.Resume(Tables, 3));
            Assert.Equal((true, 10, false), (keeper.IsOver, keeper.ResultCode, keeper.HasSavedRun(3)));
            Assert.True(File.Exists(RunFile + ".damaged"));
        }
    }

    /// <summary>
    /// Saved runs must still load after every update, so that players keep what their parties have found. The folder "Resting" has a run of each format
    /// from the second on, saved by a game of that time, and these files must never be replaced. If one of them does not load any more, a value is
    /// probably read without <see cref="Snapshot.Since"/>. When the format has changed, this test adds a run in the new format.
    /// </summary>
    [Fact]
    public void Runs_that_rest_outlive_updates()
    {
        string shelf = Path.Combine(Folder(), "Resting"), newest = Path.Combine(shelf, $"format{Snapshot.Format}.run");
        foreach (string file in Directory.GetFiles(shelf))
        {
            File.Copy(file, RunFile, overwrite: true);
            var keeper = Start();
            Assert.True(keeper.Resume(Tables, 3));
            Assert.Equal(new(3, "0123456789abcdef0123", 7)
            {
                HelperOwner = new("すず", 4711, 0), Extras = new(150, 200, 300, "KOZENI_POTION_01"), BestScore = 1234,
            }, keeper.Ticket);
            var run = keeper.Play!.Run;
            Assert.Equal((3, 11, 23, true), (run.FloorNumber, run.Bag.Items.Count, run.Tally.Defeats, run.Shop!.IsOpen));
            Assert.Equal((Permission.Yes, Permission.No, Permission.ForBosses, Favour.Value),
                (run.Orders[Order.Fight], run.Orders[Order.Eat], run.Orders[Order.HelperSupportSkills], run.Orders.Favour));
            Assert.Equal("minato 11, akari 11, haruka 9, kuroe 10",
                string.Join(", ", run.Party.Members.Select(member => $"{member.Species.Code} {member.Statuses.Single().Turns}")));
            Assert.True(run.Party.IsHelper(run.Party.Members[3]));
            var pilot = new Pilot(run);
            for (int turn = 0; turn < 50; turn++) Assert.Equal(Refusal.None, run.Do(pilot.ChooseCommand()));
        }
        if (File.Exists(newest)) return;
        File.Copy(RunFile, newest);
        Assert.Fail($"{newest} is new. Commit it.");
    }

    /// <summary>This game cannot read the run. But its file must stay, because the player can continue the run after an update.</summary>
    [Fact]
    public void A_run_of_a_newer_game_stays_where_it_is()
    {
        Begin();
        byte[] newer = Snapshot.Seal([Snapshot.Format + 1, .. File.ReadAllBytes(RunFile)[1..^4]]);
        File.WriteAllBytes(RunFile, newer);
        Assert.Throws<NotSupportedException>(() => Start().Resume(Tables, 3));
        Assert.Equal(newer, File.ReadAllBytes(RunFile));
    }

    /// <summary>If a run cannot be saved for any reason, the game tells the player and the run continues.</summary>
    [Fact]
    public void A_run_goes_on_while_it_cannot_be_kept()
    {
        var keeper = Begin();
        var run = keeper.Play!.Run;
        // Open a shop whose keeper is not on the floor. Such a run cannot be saved.
        run.Shop = new(run.Floor.Ground.Rooms[0], new(run, 9999, Tables.Keeper, default, 1), default);
        keeper.Play.Do(new(Act.Wait));
        Assert.True(keeper.IsUnsaved);
        run.Shop = null;
        keeper.Play.Do(new(Act.Wait));
        Assert.False(keeper.IsUnsaved);
    }

    [Theory, InlineData(Act.GiveUp, 9 | 0x8000), InlineData(Act.Suspend, 5)]
    public void Endings_have_their_result_words(Act act, int word)
    {
        var keeper = Begin();
        keeper.Play!.Do(new(act));
        Assert.Equal(word, keeper.ResultCode);
    }
}
