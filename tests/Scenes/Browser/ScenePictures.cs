using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>
/// Runs scenes and saves pictures for a review: after the last step of each scene, and after each step that asks for a picture. Also saves sheets
/// with all pictures.
/// </summary>
static class ScenePictures
{
    const int OnOneSheet = 18, InOneRow = 6;

    /// <summary>Saves the pictures of the given scenes. Returns false if a scene failed. A failed scene gets a picture too.</summary>
    public static bool Take(string folder, IEnumerable<Type> scenes)
    {
        Directory.CreateDirectory(folder);
        var pictures = new List<(string Name, Texture Picture)>();
        int sheets = 0;
        bool good = true;
        foreach (var scene in scenes.Select(ScenePlayer.Create))
        {
            try { ScenePlayer.Play(scene, stepDone: step => { if (step.Picture is { } state) Take(scene.Name, state); }); }
            catch (SceneFailure failure)
            {
                Console.Error.WriteLine(failure.Message);
                good = false;
            }
            Take(scene.Name, "");
            while (pictures.Count >= OnOneSheet) FillSheet();
        }
        if (pictures.Count > 0) FillSheet();
        return good;

        void Take(string scene, string state)
        {
            var picture = Window.TakeScreenshot();
            picture.Save(Path.Combine(folder, $"{scene} {state}".Trim().Replace(' ', '-') + ".png"));
            pictures.Add(($"{scene}\n{state}", picture));
        }

        void FillSheet()
        {
            var next = pictures.Take(OnOneSheet).ToArray();
            pictures.RemoveRange(0, next.Length);
            SaveSheet(next, Path.Combine(folder, $"_sheet{++sheets}.png"));
            foreach (var (_, picture) in next) picture.Dispose();
        }
    }

    static void SaveSheet((string Name, Texture Picture)[] pictures, string path)
    {
        GameLoop.Reset();
        int rows = (pictures.Length + InOneRow - 1) / InOneRow;
        using var target = new RenderTarget("sheet", 24 + InOneRow * 308, 24 + rows * 588);
        var canvas = new SceneObject("Sheet").Add<Canvas>();
        canvas.Target = target;
        var sheet = Layouts.Create("scenes/Sheet", canvas.Object);
        foreach (var (name, picture) in pictures)
        {
            var cell = Layouts.Create("scenes/SheetCell", sheet);
            cell.Find("Picture")!.Get<Image>()!.Sprite = new Sprite(picture);
            cell.Find("Name")!.Get<Label>()!.Text = name;
        }
        Window.ShowFrame(0);
        target.Save(path);
    }
}
