using System.Text;
using Quorlane.GameCore.Data;

namespace Quorlane.GameCore.Stories;

/// <summary>Returns the files that the client reads as a whole, each by its number. A file that does not exist is empty.</summary>
static class Archive
{
    public static byte[] Read(ulong file) => file switch
    {
        FILES.SOUND__DIC_AULO_BIN => Rows.Write(SoundBanks.All, (to, bank) =>
        {
            to.WriteText(bank.Name);
            to.Write(bank.Sounds.Length);
            foreach (string sound in bank.Sounds) to.Write(Crc32.Of(sound));
        }),
        FILES.SCRIPT__SCENARIO_SCRIPT_ENTRY_LIST_BYTES => WriteEntries(),
        FILES.SCRIPT__DRAMA_BYTES => Rows.Write(StoryEvent.All, (to, story) => story.Write(to)),
        FILES.SCRIPT__ACTOR_BYTES => Rows.Write(Actor.All, Write),
        FILES.SCRIPT__BG_BYTES => Rows.Write(Background.All, (to, place) =>
        {
            to.Write(Crc32.Of(place.Symbol));
            to.WriteText(place.Picture);
            to.Write(place.Scale);
        }),
        _ => Encoding.UTF8.GetBytes(Scripts.Shared.Find(file)?.Source ?? ""),
    };

    static byte[] WriteEntries() => Rows.Write([.. Scripts.Shared.All.SelectMany(script => script.Scenes, (script, scene) => (script, scene))], (to, entry) =>
    {
        const int Conditions = 3;
        var (script, scene) = entry;
        to.WriteText(scene.Symbol);
        to.WriteText(script.Name);
        to.Write(script.File);
        to.WriteText(scene.Symbol);
        for (int i = 0; i < Conditions; i++) to.WriteText("");
        to.Write((int)scene.Curtain);
        to.Write((int)scene.Covers);
    });

    static void Write(BinaryWriter to, Actor actor)
    {
        to.Write(Crc32.Of(actor.Symbol));
        to.Write(actor.Speaker);
        to.WriteText(actor.Name);
        to.WriteText(actor.Kana);
        to.Write((uint)actor.Kind);
        // The actor has no voice bank of its own here, because the client uses that of the character.
        to.WriteText("");
        foreach (string picture in (ReadOnlySpan<string>)["st_", "Drama_Chara_KomaB_", "UI_Face_"]) to.WriteText(actor.Look == "" ? "" : picture + actor.Look);
    }
}
