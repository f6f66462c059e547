using Quorlane.Client.Ui;
using Quorlane.Engine;
using Quorlane.Scenes;

// Scenes NAME [--steps N] [--picture FILE]: plays one scene and saves what it shows.
Log.Written += (level, text) => Console.Error.WriteLine($"{level}: {text}");
string name = args.FirstOrDefault(a => !a.StartsWith('-')) ?? "";
string? Option(string option) => Array.IndexOf(args, option) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;

if (ScenePlayer.Create(name) is not { } scene)
{
    Console.WriteLine("Scenes: " + string.Join(", ", ScenePlayer.All.Select(t => t.Name.Replace("Scene", ""))));
    return 1;
}
string? picture = Option("--picture");
if (picture != null && !Window.Open("Quorlane scenes", 1280))
{
    Console.Error.WriteLine("There is no display to draw a picture with.");
    return 1;
}
UiSetup.Prepare();
Painter.Background = Theme.Color("night");
ScenePlayer.Play(scene, int.Parse(Option("--steps") ?? "1000"));
if (picture != null) Window.SavePicture(picture);
return 0;
