using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

/// <summary>One thing in a menu of a run: a picture or a skill's icon, words, and what can be done with it.</summary>
public sealed record DungeonChoice(string Name, string Detail, string Info, params (string Caption, Action Do)[] Acts)
{
    public Sprite? Picture { get; init; }
    public dg.skill.Index Skill { get; init; }
    /// <summary>Shown by a mark, when several can be taken.</summary>
    public bool IsChosen { get; init; }
}

/// <summary>The menus of a run: things to choose from, and below them what the chosen one is and what can be done with it.</summary>
public sealed class DungeonChoiceDialog : Component
{
    readonly List<SceneObject> rows = [];
    readonly List<SceneObject> buttons = [];
    IReadOnlyList<DungeonChoice> choices = [];
    Action? cancel, sort;
    int selected;

    public Label Title { get; set; } = null!;
    public Label Info { get; set; } = null!;
    public SceneObject Row { get; set; } = null!;
    public SceneObject ActButton { get; set; } = null!;
    public SceneObject EmptyText { get; set; } = null!;
    public SceneObject SortButton { get; set; } = null!;

    public bool IsOpen => Object.Active;

    /// <param name="cancel">The player wants none of it.</param>
    /// <param name="sort">Brings the things into order, where that can be done.</param>
    public void Open(string title, IReadOnlyList<DungeonChoice> choices, Action cancel, Action? sort = null)
    {
        if (!IsOpen) ScreenLocker.PushBackKeyHandler(OnCancel);
        bool isSame = IsOpen && Title.Text == title;
        (this.choices, this.cancel, this.sort) = (choices, cancel, sort);
        (Title.Text, Object.Active) = (title, true);
        EmptyText.Active = choices.Count == 0;
        SortButton.Active = sort != null && choices.Count > 1;
        Clear(rows);
        foreach (var (no, choice) in choices.Index()) rows.Add(MakeRow(choice, no));
        Select(isSame ? Math.Min(selected, choices.Count - 1) : 0);
    }

    public void Close()
    {
        if (!IsOpen) return;
        Object.Active = false;
        ScreenLocker.PopBackKeyHandler(OnCancel);
    }

    public void OnCancel()
    {
        Close();
        cancel?.Invoke();
    }

    public void OnSort() => sort?.Invoke();

    protected override void OnDestroy() => Close();

    SceneObject MakeRow(DungeonChoice choice, int no)
    {
        var row = Row.Copy(Row.Parent!);
        row.Name = $"Choice{no}";
        row.Find("Text")!.Get<Label>()!.Text = choice.Name;
        row.Find("Detail")!.Get<Label>()!.Text = choice.Detail;
        row.Find("Chosen")!.Active = choice.IsChosen;
        var (picture, skill) = (row.Find("Picture")!, row.Find("Skill")!);
        (picture.Active, skill.Active) = (choice.Picture != null, choice.Skill != dg.skill.Index.NONE);
        picture.Get<Image>()!.Sprite = choice.Picture;
        row.Get<AppButton>()!.Click.Add(() => Select(no));
        row.Active = true;
        if (!skill.Active) return row;
        skill.Get<SkillThumbnail>()!.SkillIndex = choice.Skill;
        skill.Get<SkillThumbnail>()!.OnClick.Add(() => Select(no));
        return row;
    }

    void Select(int no)
    {
        selected = Math.Max(no, 0);
        foreach (var (at, row) in rows.Index()) row.Find("Cursor")!.Active = at == selected;
        Clear(buttons);
        var choice = choices.ElementAtOrDefault(selected);
        Info.Text = choice?.Info ?? "";
        Info.Object.Parent!.Active = Info.Text != "";
        foreach (var (caption, act) in choice?.Acts ?? [])
        {
            var button = ActButton.Copy(ActButton.Parent!);
            button.Name = $"Act{buttons.Count}";
            button.Find("Text")!.Get<Label>()!.Text = caption;
            button.Get<AppButton>()!.Click.Add(act);
            button.Active = true;
            buttons.Add(button);
        }
    }

    static void Clear(List<SceneObject> parts)
    {
        foreach (var part in parts) part.Destroy();
        parts.Clear();
    }
}
