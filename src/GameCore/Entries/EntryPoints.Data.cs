using System.Text;
using Quorlane.GameCore.Data;

namespace Quorlane.GameCore;

// Functions that return data about the game. Zeros in the client's buffer stand for an empty result.
public static partial class EntryPoints
{
    public static void Dungeon_GetProgressSymbol(byte[] buffer, int length, int value) => WriteText(buffer, Story.LabelOf(value));
    public static void Dungeon_GetCurrentProgressSymbol(byte[] buffer, int length) => Dungeon_GetProgressSymbol(buffer, length, Dungeon_GetCurrentProgressValue());
    public static int Dungeon_GetProgressValue(byte[] label) => Story.PointOf(Encoding.ASCII.GetString(label).TrimEnd('\0'));
    public static int Dungeon_GetCurrentProgressValue() => Story.PointReachedBy(Core.Player.Progress);

    /// <summary>Returns the player's progress in the story. It was already updated when the player cleared the dungeon.</summary>
    public static int Dungeon_NextUpdateMainScenarioProgress() => Dungeon_GetCurrentProgressValue();
    public static int Dungeon_GetCurrentProgressDungeon(int mode) => (int)(Story.Next(Core.Player.Progress)?.Index ?? 0);

    /// <summary>Writes the names of all sounds.</summary>
    public static void SoundDatabase_GetSymbols(byte[] buffer, int length)
    {
        var names = Core.Texts.Sounds;
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(buffer);
        stream.WriteS32(names.Count);
        foreach (string name in names) stream.WriteString(name, Encoding.ASCII);
    }

    /// <summary>Writes the name of the sound bank with a creature's voice. The name is in ASCII and ends with a 0.</summary>
    public static void Sound_GetVoiceBankNameFromCreatureIndex(byte[] buffer, int length, int index)
    {
        Clear(buffer, length);
        Encoding.ASCII.GetBytes(MasterTables.Shared.FindVoiceBank((uint)index), buffer);
    }

    // The client never calls these functions. It gets the same data by messages.
    public static int ItemDatabase_GetGraphicsHashSymbol(uint hash) => 0;
    public static void Dungeon_GetBaseParameter(byte[] buffer, int length, int index) => Clear(buffer, length);
    public static void WorldArea_GetBaseParameter(byte[] buffer, int length, int index) => Clear(buffer, length);
    public static void World_GetBaseParameter(byte[] buffer, int length, int index) => Clear(buffer, length);

    static void WriteText(byte[] buffer, string text)
    {
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(buffer);
        stream.WriteString(text, Encoding.ASCII);
    }

    static void Clear(byte[] buffer, int length) => Array.Clear(buffer, 0, length);
}
