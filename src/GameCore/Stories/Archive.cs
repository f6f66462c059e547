using System.Text;
using Quorlane.GameCore.Data;

namespace Quorlane.GameCore.Stories;

/// <summary>Returns the files that the client reads as a whole, by their ids. A file that does not exist is empty.</summary>
static class Archive
{
    public static byte[] Read(ulong file) => file switch
    {
        FILES.SOUND__DIC_AULO_BIN => WriteSoundBanks(),
        FILES.SCRIPT__SCENARIO_SCRIPT_ENTRY_LIST_BYTES => WriteSceneList(),
        FILES.SCRIPT__DRAMA_BYTES => Rows.Write(StoryEvent.All, (file, storyEvent) => storyEvent.Write(file)),
        FILES.SCRIPT__ACTOR_BYTES => Rows.Write(Actor.All, WriteActor),
        FILES.SCRIPT__BG_BYTES => WriteBackgrounds(),
        _ => Encoding.UTF8.GetBytes(Scripts.Shared.Find(file)?.Source ?? ""),
    };

    static byte[] WriteSoundBanks() => Rows.Write(SoundBanks.All, (file, bank) =>
    {
        file.WriteText(bank.Name);
        file.Write(bank.Sounds.Length);
        foreach (string sound in bank.Sounds) file.Write(Crc32.Of(sound));
    });

    static byte[] WriteBackgrounds() => Rows.Write(Background.All, (file, background) =>
    {
        file.Write(Crc32.Of(background.Symbol));
        file.WriteText(background.Picture);
        file.Write(background.Scale);
    });

    /// <summary>Returns the list of all scenes with their scripts.</summary>
    static byte[] WriteSceneList()
    {
        (Script Script, Scene Scene)[] entries = [.. Scripts.Shared.All.SelectMany(script => script.Scenes, (script, scene) => (script, scene))];
        return Rows.Write(entries, (file, entry) => WriteScene(file, entry.Script, entry.Scene));
    }

    static void WriteScene(BinaryWriter file, Script script, Scene scene)
    {
        const int UnusedConditions = 3;
        file.WriteText(scene.Symbol);
        file.WriteText(script.Name);
        file.Write(script.File);
        // This field is the prefix of the scene's script functions, such as "SYMBOL_start".
        file.WriteText(scene.Symbol);
        for (int i = 0; i < UnusedConditions; i++) file.WriteText("");
        // Write the colour of the curtain, which covers the screen until the scene opens it. The value after it tells what the curtain covers.
        file.Write((int)scene.Curtain);
        file.Write((int)scene.Covers);
    }

    static void WriteActor(BinaryWriter file, Actor actor)
    {
        file.Write(Crc32.Of(actor.Symbol));
        file.Write(actor.Speaker);
        file.WriteText(actor.Name);
        file.WriteText(actor.Kana);
        file.Write((uint)actor.Kind);
        // Leave the name of the voice bank empty, so that the client uses that of the character.
        file.WriteText("");
        // Each actor has a standing picture, a cut-in picture and a face. Their names only differ in the prefix.
        foreach (string prefix in (ReadOnlySpan<string>)["st_", "Drama_Chara_KomaB_", "UI_Face_"]) file.WriteText(actor.Look == "" ? "" : prefix + actor.Look);
    }
}
