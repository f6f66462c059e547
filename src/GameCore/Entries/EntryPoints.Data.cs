using System.Text;
using Quorlane.GameCore.Data;

namespace Quorlane.GameCore;

// What the core knows about the things of the game. It fills the caller's bytes; only zeros stand for an empty text, record or list.
public static partial class EntryPoints
{
    public static void Dungeon_GetProgressSymbol(byte[] buffer, int length, int value) => WriteText(buffer, Story.LabelOf(value));
    public static void Dungeon_GetCurrentProgressSymbol(byte[] buffer, int length) => Dungeon_GetProgressSymbol(buffer, length, Dungeon_GetCurrentProgressValue());
    public static int Dungeon_GetProgressValue(byte[] label) => Story.Find(Encoding.ASCII.GetString(label).TrimEnd('\0'));
    public static int Dungeon_GetCurrentProgressValue() => Story.PlaceOf(Core.Player.Progress);

    /// <summary>Whoever clears a dungeon of the story has also moved it on.</summary>
    public static int Dungeon_NextUpdateMainScenarioProgress() => Dungeon_GetCurrentProgressValue();
    public static int Dungeon_GetCurrentProgressDungeon(int mode) => (int)(Story.Next(Core.Player.Progress)?.Index ?? 0);

    /// <summary>The names of all sounds.</summary>
    public static void SoundDatabase_GetSymbols(byte[] buffer, int length)
    {
        var names = Core.Texts.Sounds;
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(buffer);
        stream.WriteS32(names.Count);
        foreach (string name in names) stream.WriteString(name, Encoding.ASCII);
    }

    /// <summary>Where somebody's voice lies, as plain letters up to a 0.</summary>
    public static void Sound_GetVoiceBankNameFromCreatureIndex(byte[] buffer, int length, int index)
    {
        Clear(buffer, length);
        Encoding.ASCII.GetBytes(MasterTables.Shared.FindVoiceBank((uint)index), buffer);
    }

    // Nobody asks for these: messages tell the same.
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
