/*
 * Keeps the labels, the party's cards, the small map and a short log in step with one run. The
 * constructor binds the existing panel to the run, replaces the cards of the run before and calls
 * Refresh. After that Refresh must be called whenever the run has changed, for nothing here
 * listens to it; Tell adds to the log on its own.
 */
using Quorlane.Engine;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>What stands around the picture of the dungeon: the party, the map and what happened last.</summary>
sealed class WalkPanel
{
    const int Lines = 4;

    readonly Run run;
    readonly SceneObject panel;
    readonly FloorMap map;
    readonly Label log;
    readonly List<string> lines = [];
    /// <summary>
    /// Each member with its card, filled once in the constructor; Refresh goes through these pairs
    /// and makes no new ones.
    /// </summary>
    readonly List<(Being Member, SceneObject Card)> members = [];

    public WalkPanel(Run run, SceneObject panel)
    {
        (this.run, this.panel) = (run, panel);
        log = Find<Label>("Log");
        // The panel outlives a run, so the map may be there already and only gets the new run. It
        // takes no touches.
        map = panel.Find("Map")!.GetOrAdd<FloorMap>();
        (map.Walked, map.HitTarget) = (run, false);
        var party = panel.Find("Party")!;
        // Goes through a copy because destroying changes the children, and destroys at once so
        // that old cards do not stand beside the new ones.
        foreach (var old in party.Children.ToArray()) old.DestroyNow();
        foreach (var member in run.Party.Members)
        {
            var card = Layouts.Create("ground/DungeonMember", party);
            card.Find("Face")!.Get<Image>()!.Sprite = Bundles.Find<Sprite>("icon/UI_Face_" + member.Species.Code);
            members.Add((member, card));
        }
        Refresh();
    }

    public void Refresh()
    {
        Find<Label>("Title").Text = $"{run.Dungeon.Name}　{run.FloorNumber}階";
        Find<Label>("Money").Text = $"{run.Party.Money:N0}";
        // The map draws from the run only when it is asked to, so it has to be told here.
        map.MarkDirty();
        foreach (var (member, card) in members)
        {
            card.Find("Name")!.Get<Label>()!.Text = $"{member.Species.Name} Lv{member.Level}";
            card.Find("Number")!.Get<Label>()!.Text = $"{member.Hp}/{member.MostHp}";
            // The cast comes before the division; in whole numbers 5 of 20 would be 0 and not
            // 0.25.
            card.Find("Hp")!.Get<Image>()!.Fill = (float)member.Hp / member.MostHp;
            card.Find("Sp")!.Get<Image>()!.Fill = (float)member.Sp / Being.MostSp;
            card.Find("Belly")!.Get<Image>()!.Fill = (float)member.Belly / Being.MostBelly;
            card.Find("Leads")!.Active = member == run.Party.Leader;
            // The fallen keep their card, only paler. The group is added at the first Refresh and
            // found again later.
            card.GetOrAdd<AlphaGroup>().Alpha = member.IsAlive ? 1 : 0.45f;
        }
    }

    /// <summary>The newest line stands out, at the bottom.</summary>
    public void Tell(string line)
    {
        lines.Add(line);
        // A fifth line pushes out the oldest, which leaves three pale ones and the newest.
        if (lines.Count > Lines) lines.RemoveAt(0);
        log.Text = string.Join('\n', lines.SkipLast(1).Select(old => $"<color=#A9B2D8>{old}</color>").Append(lines[^1]));
    }

    T Find<T>(string name) where T : Component => panel.Find(name)!.Get<T>()!;
}
