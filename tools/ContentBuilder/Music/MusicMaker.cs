/*
 * Plans one part for each score: its inputs are the score and the instruments it mentions, and its
 * callback later parses the text, lets a Studio record it and writes NAME.sound.
 */
using Quorlane.ContentBuilder.Core;

namespace Quorlane.ContentBuilder.Music;

/// <summary>Makes a sound from each score in the folders "sounds/BUNDLE", played on the instruments in "sounds/instruments".</summary>
sealed class MusicMaker : IContentMaker
{
    public string CodeFolder => "Music";

    public IEnumerable<Part> Plan(ContentFolder content)
    {
        // Names without extension are the keys, so two instrument files of the same name make
        // ToDictionary throw.
        var instruments = content.Files("sounds", "*.instrument").ToDictionary(file => Path.GetFileNameWithoutExtension(file));
        foreach (string file in content.Files("sounds", "*.score"))
        {
            // A sound depends only on the instruments that are named in its score.
            string text = File.ReadAllText(file);
            // Contains finds any substring, so a score with "bassoon" also depends on "bass": an
            // input too many, but none too few.
            string[] inputs = [file, .. instruments.Where(i => text.Contains(i.Key)).Select(i => i.Value)];
            string name = Path.GetFileNameWithoutExtension(file);
            yield return new(content.BundleOf(file), name, inputs, output =>
            {
                var sound = new MemoryStream();
                new Studio(ScoreReader.Read(text), instrument => Read(instruments, instrument)).Record(name).Write(sound);
                output.Write(name + ".sound", sound.ToArray());
            });
        }
    }

    static Instrument Read(Dictionary<string, string> instruments, string name)
    {
        if (!instruments.TryGetValue(name, out var file)) throw new WritingError($"There is no instrument \"{name}\".");
        // The message alone would not tell which instrument is wrong, so put its name in front.
        try { return Instrument.Read(File.ReadAllText(file)); }
        catch (WritingError error) { throw new WritingError($"{name}.instrument: {error.Message}"); }
    }
}
