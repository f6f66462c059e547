using System.Diagnostics;
using Quorlane.ContentBuilder;
using Quorlane.ContentBuilder.Core;

// Packs the folder content into artifacts/content. The first argument is the folder of the repository.
// Two options do something else instead:
// "--sheets FOLDER [NAME...]" draws overviews of the figures and places, such as "Quorlane.ContentBuilder.dll . --sheets /tmp minato city1".
// "--hear SOUND PICTURE" draws a packed sound and prints its measurements.
string root = args.Length > 0 ? Path.GetFullPath(args[0]) : Directory.GetCurrentDirectory();
if (args is [_, "--sheets", var folder, .. var names])
{
    new Quorlane.ContentBuilder.Figures.Sheets(root, folder, names).Write();
    return 0;
}
if (args is [_, "--hear", var sound, var picture])
{
    Quorlane.ContentBuilder.Music.SoundPicture.Write(sound, picture);
    return 0;
}
using var turn = TakeTurn(Path.Combine(root, "artifacts", "packing"));
var watch = Stopwatch.StartNew();
var packer = new Packer(root, Makers.All);
bool good = packer.Run();
FileList.Write(Path.Combine(root, "artifacts", "content"));
if (packer.MadeCount > 0) Console.WriteLine($"Content: {packer.MadeCount} parts made, {packer.PackedCount} bundles packed in {watch.Elapsed.TotalSeconds:0.0} s");
return good ? 0 : 1;

// Waits until no other process packs content. Each running game does so when content changes, so several may want to at the same moment.
static FileStream TakeTurn(string file)
{
    Directory.CreateDirectory(Path.GetDirectoryName(file)!);
    for (var waiting = Stopwatch.StartNew(); ;)
        try { return new(file, FileMode.OpenOrCreate, FileAccess.Write, FileShare.None); }
        catch (IOException) when (waiting.Elapsed.TotalMinutes < 10) { Thread.Sleep(50); }
}
