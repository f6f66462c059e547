using Quorlane.Client;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;
using Quorlane.TestScenes;
using static Quorlane.PlayerTrial.Game;

namespace Quorlane.PlayerTrial;

/// <summary>
/// Damages the game's database, and starts the game with it. The player must find all data, or be told that some was lost. After a normal end, the game has a
/// complete copy of its data. If the game was killed, the copy may only have the data from before the last start.
/// </summary>
sealed class Damage(Game game, string folder)
{
    const int Steps = 10, Patience = 60, PageSize = 4096, HeadOfFirst = 100, HeadLength = 64;

    static readonly Random random = new();

    /// <summary>
    /// The types of damage by their names. Each has the ending of the file's name, whether the game was killed before, and a function that damages the
    /// content and describes where.
    /// </summary>
    static readonly Dictionary<string, (string File, bool IsKilled, Func<byte[], (byte[], string)> Spoil)> kinds = new()
    {
        ["bits"] = ("", false, content => SpoilBit(content, random.Next(content.Length))),
        ["heads"] = ("", false, content =>
        {
            int page = random.Next(content.Length / PageSize);
            return SpoilBit(content, Math.Max(page * PageSize, HeadOfFirst) + random.Next(HeadLength));
        }),
        ["pages"] = ("", false, SpoilPages),
        ["journal"] = ("-wal", true, content => SpoilBit(content, random.Next(content.Length))),
        ["journal-pages"] = ("-wal", true, SpoilPages),
    };

    public static IEnumerable<string> Kinds => kinds.Keys;

    readonly List<string> problems = [];
    int replacedFiles, losses;

    /// <returns>All problems, and then a line with the figures.</returns>
    public IEnumerable<string> Try(string kind, int count)
    {
        var (fileEnding, isKilled, spoil) = kinds[kind];
        for (int session = 0; session < 2; session++)
        {
            game.Start();
            FramesUntil(Newcomer.TryEnterGame);
            for (int i = 0; i < Steps; i++) SaveStep();
            if (session == 0) Close();
        }
        if (!isKilled) Close();
        var files = ReadAll();
        if (isKilled) Close();
        Restore(files);
        string before = StartAndReadData(out _);
        Close();
        for (int i = 0; i < count; i++)
        {
            Restore(files);
            var (damaged, where) = spoil([.. files[SkData.File + fileEnding]]);
            File.WriteAllBytes(SkData.File + fileEnding, damaged);
            string now = StartAndReadData(out bool hasHeard);
            Close();
            bool wasReplaced = Directory.GetFiles(folder, "*.damaged*").Length > 0;
            if (wasReplaced) replacedFiles++;
            if (now != before) losses++;
            // Only a killed game may lose data, and the player must hear of it.
            bool mayHaveLostData = isKilled && hasHeard;
            bool isDataRight = now == before || mayHaveLostData;
            if (now == "" || !isDataRight || hasHeard != wasReplaced)
                problems.Add($"{where}: the player has {DescribeData(now, before)}, and was {(hasHeard ? "" : "not ")}told of the damage.");
        }
        return [.. problems, $"{kind}: {count} starts, {replacedFiles} of them replaced a damaged file, {losses} had less data than before; {problems.Count} problems"];
    }

    static string DescribeData(string now, string before)
    {
        if (now == before) return "all data";
        return now == "" ? "no data" : "other data than before";
    }

    static void SaveStep()
    {
        TakeStep();
        var saved = UiaData.Instance.SaveGameDataJSONtoServer();
        FramesUntil(() => saved.IsSettled);
    }

    static (byte[], string) SpoilBit(byte[] content, int place)
    {
        int bit = random.Next(8);
        content[place] ^= (byte)(1 << bit);
        return (content, $"byte {place}, bit {bit}");
    }

    /// <summary>Clears a page, exchanges two pages, or cuts off the end of the file.</summary>
    static (byte[], string) SpoilPages(byte[] content)
    {
        int pages = content.Length / PageSize, one = random.Next(pages) * PageSize, other = random.Next(pages) * PageSize;
        switch (random.Next(3))
        {
            case 0:
                content.AsSpan(one, PageSize).Clear();
                return (content, $"zeros from {one} on");
            case 1:
                byte[] moved = content[one..(one + PageSize)];
                content.AsSpan(other, PageSize).CopyTo(content.AsSpan(one));
                moved.CopyTo(content, other);
                return (content, $"{one} and {other} exchanged");
            default:
                int end = random.Next(content.Length);
                return (content[..end], $"cut at {end}");
        }
    }

    /// <summary>
    /// Reads all files of the game except its lock. That also works while the game has them open, which gives the files as a killed game leaves them.
    /// </summary>
    Dictionary<string, byte[]> ReadAll() => Directory.GetFiles(folder).Where(file => Path.GetFileName(file) != "lock").ToDictionary(file => file, file =>
    {
        using var open = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        var content = new byte[open.Length];
        open.ReadExactly(content);
        return content;
    });

    void Restore(Dictionary<string, byte[]> files)
    {
        foreach (string file in Directory.GetFiles(folder)) File.Delete(file);
        foreach (var (file, content) in files) File.WriteAllBytes(file, content);
    }

    /// <returns>All data of the player; empty if the game reports that it cannot open them, or does not start in time.</returns>
    string StartAndReadData(out bool hasHeard)
    {
        bool wasTold = false, isLockedOut = false;
        double end = Clock.Now + Patience;
        game.Start();
        FramesUntil(() =>
        {
            bool isToldNow = Scenes.FindComponent<BootstrapCommonDialog>() is { } notice
                && Words.Of(MESSAGE_MD_COMMON.SAVE_FROM_COPY).StartsWith(notice.m_textTitleText.Text);
            wasTold |= isToldNow;
            isLockedOut = Scenes.FindComponent<BootstrapDataDialog>() != null || Clock.Now > end;
            return isLockedOut || IsLoaded || Newcomer.TryEnterGame();
        });
        hasHeard = wasTold;
        return isLockedOut ? "" : Everything;
    }
}
