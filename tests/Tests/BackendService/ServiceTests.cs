using Quorlane.BackendService;

namespace Quorlane.Tests;

public sealed class ServiceTests : ServiceTest
{
    const string Save = """{"data":{"base":{"name":"{0}"}},"inventoryIds":[]}""";

    string Name() => Ask("LoadPlayerData", """{"names":["base","public_data"]}""")["player"]!.ToJsonString();
    static string SaveRequest(string name) => Save.Replace("{0}", name);

    [Fact]
    public void What_is_saved_is_there_after_the_next_start()
    {
        Assert.Equal("{}", Name());
        Ask("SavePlayerData", SaveRequest("one"));
        Ask("SavePlayerData", SaveRequest("two"));
        int player = (int)Ask("GetPlayerStatus")["player_id"]!;
        Reopen();
        Assert.Equal("""{"base":{"name":"two"}}""", Name());
        Assert.Equal((1, player, player), ((int)Ask("GetPlayerStatus")["is_created"]!, (int)Ask("GetPlayerStatus")["player_id"]!, (int)Ask("CreatePlayer")["player_id"]!));
        Assert.Equal(new DateTimeOffset(Now).ToUnixTimeSeconds(), (long)Ask("GetPlayerStatus")["BRENNIK_CURRENT_DATE_TIME"]!);
    }

    [Theory]
    [InlineData("before", false)]
    [InlineData("within", false)]
    [InlineData("after", true)]
    public void A_request_that_breaks_off_has_happened_whole_or_not_at_all(string where, bool isDone)
    {
        Ask("SavePlayerData", SaveRequest("before"));
        Service.TestHook = at =>
        {
            if (at == where) throw new InvalidOperationException(where);
        };
        string told = "";
        void Hear(string text) => told += text;
        Trouble.Told += Hear;
        Assert.Equal(isDone, Service.Answer("SavePlayerData", SaveRequest("now")).IsGood);
        Trouble.Told -= Hear;
        Assert.Equal(!isDone, told.Contains($"SavePlayerData: {typeof(InvalidOperationException)}"));
        Service.TestHook = null;
        Reopen();
        Assert.Equal($$$"""{"base":{"name":"{{{(isDone ? "now" : "before")}}}"}}""", Name());
    }

    [Theory]
    [InlineData("Nothing", "{}", "UNSUPPORTED_API_CALLED")]
    [InlineData("Dispose", "{}", "UNSUPPORTED_API_CALLED")]
    [InlineData("LoadPlayerData", "{}", "ILLEGAL_ARGUMENT")]
    [InlineData("LoadPlayerData", """{"names":5}""", "ILLEGAL_ARGUMENT")]
    [InlineData("LoadPlayerData", "{", "ILLEGAL_ARGUMENT")]
    [InlineData("SendMessageQueues", """{"playerIds":[],"message":"{}","label":null,"expiredAt":"99999999999999999999","serverDeleteFlag":false}""", "ILLEGAL_ARGUMENT")]
    [InlineData("SavePlayerData", """{"data":{"base":{},"x' OR 1=1 --":{}},"inventoryIds":[]}""", "ILLEGAL_ARGUMENT")]
    public void What_makes_no_sense_is_refused_by_name(string request, string arguments, string error)
    {
        Assert.Equal(error, ErrorOf(request, arguments));
        Assert.Equal("{}", Name());
    }

    /// <summary>
    /// If the game cannot write to the disk, for example because it is full, the player can still play with the saved data. Changes are then lost at
    /// the end.
    /// </summary>
    [Fact]
    public void Whoever_plays_where_nothing_can_be_written_has_all_there_is_and_leaves_no_traces()
    {
        Ask("SavePlayerData", SaveRequest("kept"));
        Service.Dispose();
        using (var unkept = Database.OpenInMemory(File))
        {
            Assert.Contains("kept", unkept.Find<string>("SELECT json FROM sections WHERE name = 'base'"));
            unkept.Run("DELETE FROM sections");
        }
        Database.OpenInMemory(File + ".none").Dispose();
        Reopen();
        Assert.Contains("kept", Name());
    }

    /// <summary>
    /// A machine with an empty clock battery shows a wrong date. The player must still be able to play, and events that are open must stay open.
    /// </summary>
    [Theory]
    [InlineData("1970-01-01", "2026-12-23T03:00", "2026-12-25T03:00")]
    [InlineData("2020-06-01", "2026-12-23T03:00", "2026-12-25T03:00")]
    [InlineData("2027-03-01", "2027-03-01", "2027-03-03")]
    [InlineData("2100-03-01", "2072-03-01", "2072-03-03")]
    public void A_clock_that_has_lost_its_time_still_counts_the_days(string shown, string told, string later)
    {
        Now = Utc(shown);
        Reopen();
        Assert.Equal(Utc(told), Told());
        Now = Now.AddDays(2);
        Assert.Equal(Utc(later), Told());
        // Correct the clock. The game's time must not go back while the player plays.
        Now = Utc("2027-01-05");
        Assert.Equal(Now > Utc(later) ? Now : Utc(later), Told());
        Reopen();
        Assert.Equal(Now, Told());

        DateTime Told() => DateTimeOffset.FromUnixTimeSeconds((long)Ask("GetPlayerStatus")["BRENNIK_CURRENT_DATE_TIME"]!).UtcDateTime;
        static DateTime Utc(string time) => DateTime.Parse(time, System.Globalization.CultureInfo.InvariantCulture,
            System.Globalization.DateTimeStyles.AdjustToUniversal | System.Globalization.DateTimeStyles.AssumeUniversal);
    }

    [Fact]
    public void Nobody_is_known_before_somebody_was_created()
    {
        Ask("ClearDeviceLoginData");
        Assert.Equal(0, (int)Ask("GetPlayerStatus")["is_created"]!);
        Assert.Equal("PLAYER_NOT_FOUND", ErrorOf("LoadPlayerData", """{"names":[]}"""));
    }

    [Theory]
    [InlineData("no database at all, but a letter of some length", DatabaseProblem.Foreign)]
    [InlineData("", null)]
    [InlineData("newer", DatabaseProblem.Newer)]
    [InlineData("foreign", DatabaseProblem.Foreign)]
    [InlineData("damaged", DatabaseProblem.Damaged)]
    public void A_file_that_is_not_ours_is_left_alone(string content, DatabaseProblem? problem)
    {
        string file = File + ".other";
        if (content is "newer" or "foreign" or "damaged")
        {
            using (var data = new Database(file))
            {
                data.Run(content == "newer" ? "CREATE TABLE later (id); PRAGMA user_version = 999"
                    : content == "foreign" ? "PRAGMA application_id = 5" : "PRAGMA journal_mode = DELETE");
                for (int i = 0; i < 200; i++) data.Run("INSERT INTO players (id, created, updated) VALUES (?1, 0, 0)", i);
            }
            if (content == "damaged")
            {
                var bytes = System.IO.File.ReadAllBytes(file);
                Array.Fill(bytes, (byte)0x5A, 4096, bytes.Length - 4096);
                System.IO.File.WriteAllBytes(file, bytes);
            }
        }
        else System.IO.File.WriteAllText(file, content);
        var before = System.IO.File.ReadAllBytes(file);
        if (problem == null) new Database(file).Dispose();
        else
        {
            Assert.Equal(problem, Assert.Throws<DatabaseException>(() => new Database(file)).Reason);
            Assert.Equal(before, System.IO.File.ReadAllBytes(file));
        }
    }

    [Fact]
    public void A_second_game_stays_outside_until_the_first_is_closed()
    {
        Ask("SavePlayerData", SaveRequest("first"));
        Assert.Equal(DatabaseProblem.Taken, Assert.Throws<DatabaseException>(() => new Database(File)).Reason);
        Reopen();
        Assert.Equal("""{"base":{"name":"first"}}""", Name());
    }

    /// <summary>
    /// Changes a single bit in the closed database, as a broken disk may do. The service must report the damage, or still have the same data.
    /// </summary>
    [Fact]
    public void A_wrong_bit_is_found_before_anything_is_written_or_changes_nothing()
    {
        const int Tries = 2000;
        Ask("SavePlayerData", SaveRequest("灯"));
        string everything = AllRows();
        Service.Dispose();
        byte[] whole = System.IO.File.ReadAllBytes(File);
        for (int i = 0; i < Tries; i++)
        {
            var damaged = (byte[])whole.Clone();
            int place = i < Tries / 4 ? i : (int)((long)damaged.Length * i / Tries);
            damaged[place] ^= (byte)(1 << i % 8);
            System.IO.File.WriteAllBytes(File, damaged);
            try
            {
                Open();
                Assert.True(everything == AllRows(), $"byte {place}, bit {i % 8}");
                Service.Dispose();
            }
            catch (DatabaseException problem)
            {
                Assert.True(problem.Reason is DatabaseProblem.Damaged or DatabaseProblem.Foreign, $"{problem.Reason}: byte {place}, bit {i % 8}");
                Assert.Equal(damaged, System.IO.File.ReadAllBytes(File));
            }
        }
        System.IO.File.WriteAllBytes(File, whole);
        Open();
    }

    /// <summary>
    /// After the game was killed, its latest changes are only in the journal. If the journal is damaged, the service must notice that changes are
    /// missing.
    /// </summary>
    [Fact]
    public void Nothing_is_missing_unnoticed_where_the_journal_is_damaged()
    {
        const int Tries = 150;
        for (int i = 0; i < 20; i++) Ask("SavePlayerData", SaveRequest($"{i}"));
        string everything = AllRows();
        string[] parts = ["", "-wal", "-tally"];
        var left = parts.ToDictionary(part => part, part => ReadOpen(File + part));
        Service.Dispose();
        int length = left["-wal"].Length, losses = 0;
        for (int i = 0; i <= Tries; i++)
        {
            foreach (string part in parts) System.IO.File.WriteAllBytes(File + part, left[part]);
            int place = (int)((long)length * i / Tries);
            if (i % 10 == 0) System.IO.File.WriteAllBytes(File + "-wal", left["-wal"][..place]);
            else
            {
                var journal = (byte[])left["-wal"].Clone();
                journal[place] ^= (byte)(1 << i % 8);
                System.IO.File.WriteAllBytes(File + "-wal", journal);
            }
            try { Open(); }
            catch (DatabaseException problem)
            {
                Assert.Equal(DatabaseProblem.Damaged, problem.Reason);
                losses++;
                // If the player closes the game at this point, the next start reports the damage again. Then the player can continue with the data
                // that is left.
                Assert.Throws<DatabaseException>(Open);
                Assert.True(Requests.Mend(File, File + ".good", File + ".mended"));
                continue;
            }
            Assert.True(everything == AllRows(), $"byte {place} of {length}");
            Service.Dispose();
        }
        Assert.InRange(losses, Tries / 2, Tries);
        foreach (string part in parts) System.IO.File.WriteAllBytes(File + part, left[part]);
        Open();
        Assert.Equal(everything, AllRows());

        // If the whole database file is missing, the service reports no damage and starts with a new one.
        Service.Dispose();
        System.IO.File.Delete(File);
        System.IO.File.WriteAllBytes(File + "-tally", left["-tally"]);
        Open();
    }

    /// <summary>The good copy contains the same rows as the damaged file. So after the repair no row may be missing.</summary>
    [Fact]
    public void What_a_damaged_page_has_lost_comes_back_from_the_good_copy()
    {
        const int PageSize = 4096, HeadOfFirst = 100;
        // The bytes of a page that hold its number of rows, and the end of its first row.
        int[] places = [3, 4, PageSize - 2, PageSize - 1];
        string good = File + ".good", mended = File + ".mended", letters = new('x', 900);
        Ask("SavePlayerData", $$"""{"data":{{{string.Join(',', SkConst.PD_NAMES_ALL.Take(40).Select(name => $"\"{name}\":\"{letters}\""))}}},"inventoryIds":[]}""");
        Service.Data.Run("INSERT INTO balances SELECT id, 101, 500, 20 FROM players");
        Service.Copy(good);
        string everything = Rows();
        Service.Dispose();
        byte[] whole = System.IO.File.ReadAllBytes(File);
        int mends = 0;
        for (int page = 0; page < whole.Length; page += PageSize)
            for (int bit = 0; bit < places.Length * 8; bit += 7)
            {
                var damaged = (byte[])whole.Clone();
                int place = page + places[bit / 8] + (page == 0 && bit < 16 ? HeadOfFirst : 0);
                damaged[place] ^= (byte)(1 << bit % 8);
                System.IO.File.WriteAllBytes(File, damaged);
                if (!Requests.Mend(File, good, mended)) continue;
                mends++;
                System.IO.File.Move(mended, File, overwrite: true);
                Open();
                Assert.True(everything == Rows(), $"byte {place}, bit {bit % 8}");
                Service.Dispose();
            }
        Assert.True(mends > 0);
        System.IO.File.WriteAllBytes(File, whole);
        Open();

        // Leave out the tables of SQLite itself, because they may differ.
        string Rows() => string.Join('\n', AllRows().Split('\n').Where(row => !row.StartsWith("sqlite_", StringComparison.Ordinal)));
    }

    /// <summary>Reads a file while the game has it open. This simulates a backup of the disk during the game.</summary>
    static byte[] ReadOpen(string file)
    {
        using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        var content = new byte[stream.Length];
        stream.ReadExactly(content);
        return content;
    }
}
