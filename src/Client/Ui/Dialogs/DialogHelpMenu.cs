using Quorlane.Client.Script;
using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Ui.Dialogs;

/// <summary>The help menu. Some of its entries play a scene that explains something. The others open another list of entries.</summary>
public sealed class DialogHelpMenu : Modal<int>
{
    /// <summary>An entry whose name contains this text opens another list. Every other entry plays a scene.</summary>
    const string ListMark = "LIST_";

    /// <summary>The open list on top, and below it the lists through which the player has come there. Empty while the main list is open.</summary>
    readonly Stack<KorvoHelpParameter> openedLists = new();
    KorvoHelpParameter[] pages = [];
    bool isHelpPlaying;

    public PoolBehaviour helpListBase_ { get; set; } = null!;
    public SceneObject objBackButton_ { get; set; } = null!;
    public AppScrollRect List { get; set; } = null!;
    public Label Title { get; set; } = null!;

    protected override int BackAnswer => 1;

    /// <param name="target">The name of the list that opens first; empty for the main list.</param>
    /// <returns>The id of the button that closed the menu.</returns>
    public static Promise<int> Open(string target) => Open<DialogHelpMenu>("System/DialogHelpMenu", dialog => dialog.DoOpen(target));

    public void OnButtonBack()
    {
        if (openedLists.TryPop(out _)) Show();
    }

    public void OnButtonClick(int buttonId) => Close(buttonId);

    void DoOpen(string target)
    {
        pages = GameData.Instance.ReadHelp();
        var firstList = target == "" ? null : Array.Find(pages, page => NameOf(page) == target);
        if (firstList != null) openedLists.Push(firstList);
        Show();
    }

    static string NameOf(KorvoHelpParameter page) => KorvoV8.GetStringByKorvoCharArray(page.script);
    static string CaptionOf(KorvoHelpParameter page) => new XString.ID((MESSAGE_MD_DATABASE_HELP_NAME)page.messageId).GetString();

    void Show()
    {
        var list = openedLists.Count > 0 ? openedLists.Peek() : null;
        var parent = list?.index ?? Const.StringHash.LIST_TOP;
        objBackButton_.Active = list != null;
        Title.Text = list != null ? CaptionOf(list) : Words.Of(MESSAGE_MD_COMMON.HELP__TITLE);
        helpListBase_.ReleaseAll();
        foreach (var page in pages.Where(page => page.parent == parent)) AddRow(page);
        List.ResetScrollBar(resetPosition: true);
    }

    void AddRow(KorvoHelpParameter page)
    {
        var row = helpListBase_.Create(List.Content, active: true);
        row.Name = $"Help:{page.number}";
        row.MoveToFront();
        UIUtility.FindRecursive<Label>(row, "Name")!.Text = CaptionOf(page);
        // A page either opens a list of other pages, or plays a scene. The names of lists contain "LIST_".
        bool opensList = NameOf(page).Contains(ListMark);
        row.Part("ListMark").Active = opensList;
        UIUtility.SetEventListener(row.Get<AppButton>()!.Click, () => Choose(page));
    }

    void Choose(KorvoHelpParameter page)
    {
        if (isHelpPlaying) return;
        string name = NameOf(page);
        bool opensList = name.Contains(ListMark);
        if (opensList)
        {
            openedLists.Push(page);
            Show();
        }
        else PlayScene(name);
    }

    void PlayScene(string name)
    {
        // During a run, let the dungeon screen play the scene.
        if (GameData.Instance.dungeon is { } run)
        {
            run.SetHelpScript(name);
            return;
        }
        isHelpPlaying = true;
        ScenarioScriptManager.Instance.ExecuteSimpleScene(name).AsPromise().Finally(() => isHelpPlaying = false);
    }
}
