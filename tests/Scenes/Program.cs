using Quorlane.Engine;
using Quorlane.TestScenes;

// Scenes [NAME]                            opens the browser, where a developer looks through the scenes
// Scenes NAME --picture FILE [--steps N]   saves what a scene shows after its steps
// Scenes --all-pictures FOLDER [NAME...]   saves pictures of all scenes, or of the named ones, and sheets that show them together
// Scenes --page NAME                       opens a page of content/stories and plays it
// Scenes --content                         lists all mistakes in the content
Log.Written += (level, text) => Console.Error.WriteLine($"{level}: {text}");
if (args.Contains("--content"))
{
    int mistakes = ScenePlayer.CheckContent().Count;
    Console.WriteLine(mistakes == 0 ? "The content has no mistakes." : $"The content has {mistakes} mistakes.");
    return mistakes == 0 ? 0 : 1;
}

string? Option(string option) => Array.IndexOf(args, option) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;

string? picture = Option("--picture"), folder = Option("--all-pictures"), steps = Option("--steps"), page = Option("--page");
string[] names = [.. args.Where(a => !a.StartsWith('-') && a != picture && a != folder && a != steps && a != page)];
if (page != null)
{
    PageScene.Page = page;
    names = [ScenePlayer.NameOf(typeof(PageScene))];
}
var scenes = names.Select(ScenePlayer.Find).ToArray();
if (scenes.Contains(null) || (picture != null && scenes.Length != 1))
{
    Console.Error.WriteLine("Name one of these scenes: " + string.Join(", ", ScenePlayer.All.Select(ScenePlayer.NameOf)));
    return 1;
}

bool browses = picture == null && folder == null;
if (browses) Screen.SideWidth = SceneBrowser.Width;
if (!Window.Open("Quorlane", browses ? null : (int)Screen.CanvasSize.Y))
{
    Console.Error.WriteLine("The scenes need a display, and none was found.");
    return 1;
}
ScenePlayer.Prepare();
Painter.Background = Theme.Color("night");
if (browses)
{
    Sounds.Open();
    var browser = new SceneBrowser(scenes.FirstOrDefault() ?? ScenePlayer.All[0]);
    if (page != null) browser.PlayTo(int.MaxValue);
    browser.Run();
}
else if (folder != null) return ScenePictures.Take(folder, scenes.Length > 0 ? scenes! : ScenePlayer.All) ? 0 : 1;
else
{
    ScenePlayer.Play(ScenePlayer.Create(scenes[0]!), int.Parse(steps ?? "1000"));
    Window.TakeScreenshot().Save(picture!);
}
return 0;
