/*
 * Flips one random bit of the saved database in each round, reopens the game and compares what it
 * finds with the state before. Try plays a few steps, closes the game and holds the folder's files
 * in memory, to start each round from the same bytes. Open runs the game until it is loaded or
 * locked out; the caller closes it before touching the files.
 */
using Quorlane.Client;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Engine;
using Quorlane.TestScenes;
using static Quorlane.PlayerTrial.Game;

namespace Quorlane.PlayerTrial;

/// <summary>One bit of the closed game's database is wrong. The player must find everything as it was, and hear of it when the good copy has stepped in.</summary>
sealed class WrongBits(Game game, string folder)
{
    const int Steps = 10, Patience = 60;

    readonly Random random = new();
    readonly List<string> problems = [];
    int copies;

    /// <returns>The figures, after all that went wrong.</returns>
    public IEnumerable<string> Try(int count)
    {
        game.Start();
        FramesUntil(Newcomer.GoesOn);
        for (int i = 0; i < Steps; i++) TakeStep();
        Close();
        string before = Open(out _);
        Close();
        var files = Directory.GetFiles(folder).ToDictionary(file => file, File.ReadAllBytes);
        for (int i = 0; i < count; i++)
        {
            // Deleting first also removes any *.damaged* file of the round before, so the check
            // for one below speaks of this round alone.
            foreach (string file in Directory.GetFiles(folder)) File.Delete(file);
            foreach (var (file, content) in files) File.WriteAllBytes(file, content);
            byte[] damaged = [.. files[SkData.File]];
            int place = random.Next(damaged.Length), bit = random.Next(8);
            // The mask has a single bit set, so the byte always changes: bit 3 gives 8, which
            // turns 5 into 13.
            damaged[place] ^= (byte)(1 << bit);
            File.WriteAllBytes(SkData.File, damaged);
            string now = Open(out bool hasHeard);
            Close();
            bool wasReplaced = Directory.GetFiles(folder, "*.damaged*").Length > 0;
            if (wasReplaced) copies++;
            // A notice without a replaced file is a problem too, as is a replacement without a
            // notice.
            if (now != before || hasHeard != wasReplaced)
                problems.Add($"Byte {place}, bit {bit}: {(now == before ? "everything" : now == "" ? "nothing" : "something else")} is there, and the player has {(hasHeard ? "" : "not ")}heard of it.");
        }
        return [.. problems, $"{count} wrong bits, {copies} times the good copy and a sentence, {problems.Count} problems"];
    }

    /// <returns>All that is there; nothing when the game does not get so far.</returns>
    string Open(out bool hasHeard)
    {
        bool wasTold = false, isLockedOut = false;
        var end = DateTime.Now.AddSeconds(Patience);
        game.Start();
        FramesUntil(() =>
        {
            // Once seen, the notice counts even if it is gone in later frames.
            wasTold |= Scenes.FindComponent<BootstrapCommonDialog>() is { } notice && Words.Of(MESSAGE_MD_COMMON.SAVE_FROM_COPY).StartsWith(notice.m_textTitleText.Text);
            // Running out of Patience counts as locked out, which gives an empty string.
            isLockedOut = Scenes.FindComponent<BootstrapDataDialog>() != null || DateTime.Now > end;
            return isLockedOut || IsLoaded || Newcomer.GoesOn();
        });
        hasHeard = wasTold;
        return isLockedOut ? "" : Everything;
    }
}
