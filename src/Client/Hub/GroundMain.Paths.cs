using System.Text;
using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

// Screens are asked for by their paths, such as "menu/GroundItemList?mode=sell".
public sealed partial class GroundMain
{
    public const string SCHEME = "quorlane-12024328:///";
    const string Home = "menu/SchoolTop";

    /// <summary>Opens a screen. What may not or cannot be opened now leaves everything as it is; the player hears why.</summary>
    /// <param name="path">The screen's layout, and after a question mark what it should know.</param>
    public static void SetFrame(string path, FrameOption? option = null) => Instance?.Request(path, option ?? new());

    /// <summary>The same for who must know when the screen is in its place, or will not come.</summary>
    public static Promise SetFrameAndWait(string path, FrameOption? option = null) => Instance?.Request(path, option ?? new()) ?? Promise.Resolved();

    /// <summary>Notes a new state of the screen that is shown, such as another tab. The way back leads through it.</summary>
    public static void PushState(string path, FrameOption? option = null)
    {
        option ??= new();
        option.IsPushState = true;
        option.NoFade = true;
        option.IsChangeState = true;
        SetFrame(path, option);
    }

    /// <summary>Both ? and &amp; begin a value. A name that comes twice is an error.</summary>
    public static Dictionary<string, string> ParseQuery(string query) => Pieces(query).ToDictionary();

    /// <summary>No name comes twice. Addresses from outside can hold anything.</summary>
    public static bool IsReadable(string query) => Pieces(query).CountBy(piece => piece.Key).All(name => name.Value == 1);

    static IEnumerable<KeyValuePair<string, string>> Pieces(string query) =>
        from piece in query.Split(['?', '&'], StringSplitOptions.RemoveEmptyEntries)
        let parts = piece.Split('=')
        select KeyValuePair.Create(Uri.UnescapeDataString(parts[0]), parts.Length > 1 ? Uri.UnescapeDataString(parts[1]) : "");

    public static string camelCaseToSnakeCase(string str)
    {
        var snake = new StringBuilder();
        foreach (char letter in str)
        {
            if (char.IsUpper(letter) && snake.Length > 0) snake.Append('_');
            snake.Append(char.ToLowerInvariant(letter));
        }
        return snake.ToString();
    }

    Promise Request(string path, FrameOption option)
    {
        (option.Uri, option.IsLink) = AddressOf(path);
        option.UriParam = ParseQuery(option.Uri.Query);
        option.InfoButtonEntry ??= "talk_info_button_" + camelCaseToSnakeCase(option.LocalPath.Split('/')[^1]);
        return InTurn(() => setFrame(option));
    }

    /// <summary>Links from outside begin with one of the game's schemes. Those that name no screen lead home, and those of a rescue to all requests.</summary>
    static (Uri Address, bool IsLink) AddressOf(string path)
    {
        string[] link = path.Split(":///", 2);
        bool isLink = link.Length > 1 && !link[0].Contains('?');
        var address = new Uri(SCHEME + (isLink ? link[1] : path).TrimStart('/'));
        string? screen = address.LocalPath switch { "/" => Home, "/rescue" => "menu/MapRescueList", _ => null };
        return (screen == null ? address : new(SCHEME + screen + address.Query), isLink);
    }

    async Routine setFrame(FrameOption option)
    {
        var newest = frameHistory_.LastOrDefault();
        if (await validateOption(option))
        {
            if (!checkUpdate(option) && (option.IsAnew || newest?.Url != option.Url)) await changeFrame(newest, option, isBack: false, null);
        }
        // The hub has begun with a link that leads nowhere.
        else if (newest == null) SetFrame(Home, new() { NoFadeout = true, NoDayChangeCheck = true });
    }

    /// <summary>A screen says itself whether it opens. If not, the player hears why.</summary>
    async Routine<bool> validateOption(FrameOption option)
    {
        var layout = option.IsPushState ? currentFrame : await ResourceCache.Load<SceneObject>(option.LocalPath[1..]);
        if (layout == null) NotificationWindow.Current?.ShowMessage(Words.Of(HUB__NOT_BUILT_YET));
        else if ((layout.Get<FrameBase>() ?? new()) is var screen && screen.Opens(option)) return true;
        // The home comes in place of a first screen, and would take a dialog away.
        else if (frameHistory_.Count == 0) NotificationWindow.Current?.ShowMessage(screen.WhyClosed(option));
        else CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, screen.WhyClosed(option));
        return false;
    }

    /// <summary>On a new day everybody comes home first, since much begins anew there.</summary>
    /// <returns>True when the player is sent home, and nothing else should happen.</returns>
    bool checkUpdate(FrameOption? option)
    {
        if (option is { NoDayChangeCheck: true } || GameData.Instance.IsAgingMode() || GameData.Instance.IsTutorial
            || !GameOption.Instance.GetUiUnlock(GameOption.UiUnlock.LoginBonus) || !UiaData.Instance.CheckDayChangeForHome()) return false;
        Run(GoHome());
        return true;
    }

    async Routine GoHome()
    {
        // What else was asked for by then would bring the same notice again.
        while (turns.TryDequeue(out var other)) other.InPlace.Resolve();
        // Whoever asked may have held the screen for what was to be shown there.
        MapOpenInfo.End();
        // Whoever was about to set out stands behind a curtain, and would not see the notice.
        Fader.Instance.FadeRemove(FadeTime, FadeConst.Pattern.TOP);
        await UiaData.Instance.DialogNotice(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_BACK_HOME);
        SchoolTop3DController.Current?.ResetModelAndCameraPosition();
        UiaData.Instance.SetDayChanged(true);
        SetFrame($"{Home}?datechange={SkUtil.ToUnixTime(GameData.GetNow())}", new() { NoDayChangeCheck = true });
    }
}
