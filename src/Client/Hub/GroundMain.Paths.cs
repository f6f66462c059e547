using System.Text;
using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

// Opens screens by their paths, such as "menu/GroundItemList?mode=sell".
public sealed partial class GroundMain
{
    public const string SCHEME = "quorlane-12024328:///";
    const string Home = "menu/SchoolTop";

    /// <summary>Opens a screen of the hub. If it cannot open now, tells the player why.</summary>
    /// <param name="path">The path of the screen's layout, and parameters if needed, such as "menu/GroundItemList?mode=sell".</param>
    public static void SetFrame(string path, FrameOption? option = null) => Instance?.Request(path, option ?? new());

    /// <summary>
    /// Opens a screen in the same way as <see cref="SetFrame"/>. The promise resolves when the screen has opened, and also when it cannot open.
    /// </summary>
    public static Promise SetFrameAndWait(string path, FrameOption? option = null) => Instance?.Request(path, option ?? new()) ?? Promise.Resolved();

    /// <summary>Changes the state of the current screen, such as its tab. The back button returns to the previous state.</summary>
    public static void PushState(string path, FrameOption? option = null)
    {
        option ??= new();
        option.IsPushState = true;
        option.NoFade = true;
        option.IsChangeState = true;
        SetFrame(path, option);
    }

    /// <summary>Returns the parameters of a URL by their names. Both ? and &amp; separate them. Throws if a name appears twice.</summary>
    public static Dictionary<string, string> ParseQuery(string query) => ParametersOf(query).ToDictionary();

    /// <summary>Returns whether <see cref="ParseQuery"/> can read the parameters, because all of them have different names.</summary>
    public static bool IsReadable(string query) => ParametersOf(query).CountBy(piece => piece.Key).All(name => name.Value == 1);

    static IEnumerable<KeyValuePair<string, string>> ParametersOf(string query) =>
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
        var (address, isLink) = AddressOf(path);
        option.Uri = address;
        option.IsLink = isLink;
        option.UriParam = ParseQuery(address.Query);
        // Each screen has a help text. By default, the help text of "menu/MapDungeon" is called "talk_info_button_map_dungeon".
        string screenName = option.LocalPath.Split('/')[^1];
        option.InfoButtonEntry ??= "talk_info_button_" + camelCaseToSnakeCase(screenName);
        return QueueChange(() => setFrame(option));
    }

    /// <summary>Returns the full URL for a path, and whether the path is a link from outside.</summary>
    static (Uri Address, bool IsLink) AddressOf(string path)
    {
        // A link from outside has a scheme before ":///". After a question mark, ":///" only belongs to a parameter, so the path is no link.
        string[] link = path.Split(":///", 2);
        bool isLink = link.Length > 1 && !link[0].Contains('?');
        var address = new Uri(SCHEME + (isLink ? link[1] : path).TrimStart('/'));
        string? replacement = address.LocalPath switch { "/" => Home, "/rescue" => "menu/MapRescueList", _ => null };
        if (replacement != null) address = new(SCHEME + replacement + address.Query);
        return (address, isLink);
    }

    async Routine setFrame(FrameOption option)
    {
        var newest = frameHistory_.LastOrDefault();
        if (!await validateOption(option))
        {
            // If even the first screen cannot open, for example because of an old link, open the home screen instead.
            // SetFrame, with a capital S, only adds a request for it to the queue.
            if (newest == null) SetFrame(Home, new() { NoFadeout = true, NoDayChangeCheck = true });
            return;
        }
        if (SendHomeOnNewDay(option)) return;
        bool isOpenAlready = newest?.Url == option.Url;
        if (option.ReopensIfOpen || !isOpenAlready) await changeFrame(newest, option, isBack: false, result: null);
    }

    /// <summary>Returns whether the requested screen can open now. If not, tells the player why.</summary>
    async Routine<bool> validateOption(FrameOption option)
    {
        // The path begins with a slash, but the name of the layout does not.
        string layoutName = option.LocalPath[1..];
        bool keepsScreen = option.IsPushState;
        var layout = keepsScreen ? currentFrame : await ResourceCache.Load<SceneObject>(layoutName);
        if (layout == null)
        {
            NotificationWindow.Current?.ShowMessage(Words.Of(HUB__NOT_BUILT_YET));
            return false;
        }
        var screen = layout.Get<FrameBase>() ?? new();
        if (screen.Opens(option)) return true;
        // If no screen is open yet, the home screen opens next and would close a dialog. So show a short notice instead.
        if (frameHistory_.Count == 0) NotificationWindow.Current?.ShowMessage(screen.WhyClosed(option));
        else CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, screen.WhyClosed(option));
        return false;
    }

    /// <summary>Sends the player home if a new day has begun, because the home screen gives out the daily bonuses and loads new data.</summary>
    /// <returns>Whether the player is sent home. The caller must then not open another screen.</returns>
    bool SendHomeOnNewDay(FrameOption? option)
    {
        if (option is { NoDayChangeCheck: true } || GameData.Instance.IsAgingMode() || GameData.Instance.IsTutorial) return false;
        if (!GameOption.Instance.GetUiUnlock(GameOption.UiUnlock.LoginBonus) || !UiaData.Instance.CheckDayChangeForHome()) return false;
        Run(GoHome());
        return true;
    }

    async Routine GoHome()
    {
        // Drop all waiting requests for screens, because each of them would show the message about the new day again.
        while (queuedChanges.TryDequeue(out var change)) change.Finished.Resolve();
        // Unlock the screen. The list of dungeons may have locked it to show what the last run has changed.
        MapOpenInfo.End();
        // The screen is black if the player was about to leave home. Remove this fade, because it would hide the message.
        Fader.Instance.FadeRemove(FadeTime, FadeConst.Pattern.TOP);
        await UiaData.Instance.DialogNotice(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_BACK_HOME);
        SchoolTop3DController.Current?.ResetModelAndCameraPosition();
        UiaData.Instance.SetDayChanged(true);
        SetFrame($"{Home}?datechange={SkUtil.ToUnixTime(GameData.GetNow())}", new() { NoDayChangeCheck = true });
    }
}
