using Quorlane.Client.Ui;
using Quorlane.Engine;

Log.Written += (level, text) => Console.Error.WriteLine($"{level}: {text}");
if (!Window.Open("Quorlane"))
{
    Console.Error.WriteLine("Quorlane needs a display to play on, and none was found.");
    return 1;
}
Sounds.Open();
UiSetup.Prepare();
Painter.Background = Theme.Color("night");
if (Bundles.Find<Sprite>("ui/Valve") is { } icon) Window.SetIcon(icon);
var canvas = new SceneObject("Canvas");
canvas.Add<Canvas>();
Layouts.Create("system/First", canvas);
if (args is ["--picture", var file])
{
    Window.ShowFrame(0);
    Window.TakePicture().Save(file);
    return 0;
}
LiveContent.Watch();
while (Window.Next()) LiveContent.Refresh();
Sounds.Close();
Window.Close();
return 0;
