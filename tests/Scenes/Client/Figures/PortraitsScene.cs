using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>
/// Shows the faces of all characters and monsters. A tap on a face shows the whole figure if there is a picture of it, and buttons change its mood.
/// </summary>
sealed class PortraitsScene : ClientScene
{
    const string Face = "UI_Face_";

    static readonly string[] moods = ["", "FINE", "ANGRY", "SAD", "SURPRISE"];

    string person = "", mood = "";

    protected override void Open()
    {
        base.Open();
        Layouts.Create("ground/Portraits", Canvas);
        foreach (string each in moods)
            Canvas.Find("Mood_" + each)!.Get<Toggle>()!.Changed.Add<bool>(on => { if (on) Show(person, each); });
        var faces = Canvas.Find("Faces")!;
        foreach (string name in Bundles.Load("icon").Contents.Select(c => c.Name).Where(n => n.StartsWith(Face)))
        {
            var icon = new SceneObject(name, faces).Add<Image>();
            icon.Sprite = Bundles.Find<Sprite>("icon/" + name);
            icon.Add<Button>().Click.Add(() => Show(name[Face.Length..], mood));
        }
        Show("minato", "");
    }

    public PortraitsScene()
    {
        Look("a hero");
        Tap(Face + "haruka");
        foreach (string each in moods.Skip(1))
        {
            Tap("Mood_" + each);
            Check("the mood shows", () => Canvas.Find("Standing")!.Get<Image>()!.Sprite!.Name == "st_haruka_" + each);
            Look(each.ToLowerInvariant());
        }
    }

    void Show(string who, string how)
    {
        // Keep the current picture if there is no standing picture to show. Most monsters have none, because only a few speak in stories.
        string name = how == "" ? "st_" + who : $"st_{who}_{how}";
        if (!Bundles.Available.Contains(name.ToLowerInvariant())) return;
        person = who;
        mood = how;
        Canvas.Find("Standing")!.Get<Image>()!.Sprite = Bundles.Find<Sprite>($"{name}/{name}");
        Canvas.Find("Name")!.Get<Label>()!.Text = who;
    }
}
