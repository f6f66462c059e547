using System.Runtime.InteropServices;
using Quorlane.GameCore.Missions;
using Quorlane.GameCore.Stories;

namespace Quorlane.GameCore;

// Functions for hints, which explain something when it first matters.
public static partial class EntryPoints
{
    static PlayerHints Hints => Core.Player.Hints;

    public static void HintDatabase_GetParameter(byte[] buffer, int length, uint hash)
    {
        Clear(buffer, length);
        Hint.Find(hash)?.Write(new(new MemoryStream(buffer)));
    }

    public static void HintDatabase_GetHashSymbolListFromTrigger(byte[] buffer, int length, uint triggerHash) =>
        Rows.Write([.. Hint.All.Where(hint => hint.TriggerSymbol == triggerHash)], (to, hint) => to.Write(hint.Symbol)).CopyTo(buffer, 0);

    /// <param name="bNoneCountCheck">Whether to ignore how often the player has already seen the hint.</param>
    public static bool HintManager_CanExecute(uint hash, bool bNoneCountCheck) =>
        Hint.Find(hash) is { } hint && (bNoneCountCheck ? hint.Suits(Core.Player) : hint.IsDue(Core.Player));

    public static bool HintManager_UpdateFlag(uint hash)
    {
        Hints.Values[(int)hash] = Hints.Count(hash) + 1;
        return true;
    }

    /// <summary>Forgets which hints the player has seen, so that they appear again.</summary>
    public static void HintManager_AllClearFlag() => Hints.Values.Clear();

    /// <summary>Marks all hints as seen, so that they do not appear any more.</summary>
    public static void HintManager_AllOpenFlag()
    {
        foreach (var hint in Hint.All) Hints.Values[(int)hint.Symbol] = hint.Times;
    }

    public static void HintManager_GetHintCounterList(byte[] buffer, int length) => Rows.Write(Hints.Values, (to, counter) =>
    {
        to.Write(counter.Key);
        to.Write(counter.Value);
    }).CopyTo(buffer, 0);

    public static void HintManager_UpdateHintCounterList(byte[] buffer, int length)
    {
        var words = MemoryMarshal.Cast<byte, int>(buffer.AsSpan(0, length));
        // The client sends the number of hints, and then two values for each of them.
        int hintCount = words[0];
        Hints.Values.Clear();
        for (int i = 0; i < hintCount; i++)
        {
            int hint = words[1 + 2 * i];
            int timesSeen = words[2 + 2 * i];
            Hints.Values[hint] = timesSeen;
        }
    }
}
