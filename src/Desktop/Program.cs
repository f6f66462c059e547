using System.Runtime.InteropServices;
using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Ui;
using Quorlane.Engine;
using Quorlane.Records;

string profile = "";
// The name becomes a folder. Write it in lower case, because some disks do not distinguish upper and lower case.
if (args is ["--profile", var wanted, .. var rest] && wanted.All(char.IsLetterOrDigit))
{
    profile = wanted.ToLowerInvariant();
    args = rest;
}
bool areArgumentsValid = args is [] or ["--picture", _] or [['q', ..]];
if (!areArgumentsValid)
{
    Console.WriteLine("""
        Quorlane                  starts the game
        Quorlane LINK             starts the game at the screen of a link, such as qel:///menu/ShopList
        Quorlane --picture FILE   saves a picture of the first frame and ends
        Quorlane --profile NAME   starts the game for another player on this machine
        """);
    return args is ["--help" or "-h"] ? 0 : 1;
}
Log.Written += (level, text) => Console.Error.WriteLine($"{level}: {text}");
AppDomain.CurrentDomain.UnhandledException += (_, end) => Log.Error($"The game ends because of an unhandled exception: {end.ExceptionObject}");
Storage.LockFolder();
string? link = args is [['q', ..] and var address] ? address : null;
if (link != null && Storage.IsLockedByOther && LinkPipe.Send(link)) return 0;
if (!Storage.IsLockedByOther) LinkPipe.Listen();
SkData.File = Path.Combine(Storage.Folder, "quorlane.db");
if (profile != "")
{
    // Give each profile its own folder. Only the database file is shared by all profiles, so that an account can be moved to another profile.
    SkData.Profile = profile;
    Storage.Folder = Path.Combine(Storage.Folder, "profiles", profile);
    KeyValueStore.Shared = new(Path.Combine(Storage.Folder, "settings.json"));
}
if (link != null) KeyValueStore.Shared.Set(UrlSchemeReceiver.BootScheme, link);
// Write a log file, unless another copy of the game is running. The log file then belongs to that copy.
if (!Storage.IsLockedByOther) LogFile.Begin();
Trouble.Told += Log.Error;
SkAssetInfo.Begin();
// The system needs some time to open the window. Meanwhile, load the theme and the first scene on another thread.
var firstScene = Task.Run(() =>
{
    UiSetup.Prepare();
    return Bundles.Find<SceneObject>("main/Bootstrap");
});
if (!Window.Open("Quorlane"))
{
    SkAssetInfo.ResetFailedStarts();
    Console.Error.WriteLine("Quorlane needs a display to play on, and none was found.");
    return 1;
}
Sounds.Open();
bool canOpenFirstScene = firstScene.GetAwaiter().GetResult() != null;
if (!canOpenFirstScene && !SkAssetInfo.RevertToInstalledFiles())
{
    Log.Error("Quorlane cannot start, because one of its files is missing or damaged. Install it again.");
    return 1;
}
Painter.Background = Theme.Color("night");
#if WORKBENCH
Scenes.Load(Quorlane.Workbench.DeveloperSettings.Apply());
#else
Scenes.Load("Bootstrap");
#endif
if (args is ["--picture", var file])
{
    Window.ShowFrame(0);
    SkAssetInfo.ResetFailedStarts();
    try { Window.TakeScreenshot().Save(file); }
    catch (IOException error)
    {
        Console.Error.WriteLine(error.Message);
        return 1;
    }
    return 0;
}
LiveContent.Watch();
// The system sends SIGTERM when it shuts down. End the game normally then, so that the player's progress is saved.
using var shutdown = PosixSignalRegistration.Create(PosixSignal.SIGTERM, signal =>
{
    signal.Cancel = true;
    Window.IsClosing = true;
});
while (Window.Next()) LiveContent.Refresh();
// End all parts of the game, so that they save the player's progress.
GameLoop.Reset();
Window.Close();
return 0;
