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

    /// <summary>Opens a screen of the hub. If the screen cannot open now, the player is told why, and the current screen stays.</summary>
    /// <param name="path">The path of the screen's layout and, after a question mark, its parameters, such as "menu/GroundItemList?mode=sell".</param>
    public static void SetFrame(string path, FrameOption? option = null) => Instance?.Request(path, option ?? new());

    /// <summary>Opens a screen, as <see cref="SetFrame"/> does. The promise resolves when the screen is in place, and also when it does not open.</summary>
    public static Promise SetFrameAndWait(string path, FrameOption? option = null) => Instance?.Request(path, option ?? new()) ?? Promise.Resolved();

    /// <summary>
    /// Changes the state of the current screen, such as its tab, and adds the state to the history. The back button then returns to the state before.
    /// </summary>
    public static void PushState(string path, FrameOption? option = null)
    {
        option ??= new();
        option.IsPushState = true;
        option.NoFade = true;
        option.IsChangeState = true;
        SetFrame(path, option);
    }

    /// <summary>Splits the parameters of an address into names and values. Both ? and &amp; separate them. Throws if a name appears twice.</summary>
    public static Dictionary<string, string> ParseQuery(string query) => Pieces(query).ToDictionary();

    /// <summary>Returns whether each name appears only once in the parameters of an address. Links from outside can contain anything.</summary>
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
        var (address, isLink) = AddressOf(path);
        option.Uri = address;
        option.IsLink = isLink;
        option.UriParam = ParseQuery(address.Query);
        option.InfoButtonEntry ??= "talk_info_button_" + camelCaseToSnakeCase(option.LocalPath.Split('/')[^1]);
        return InTurn(() => setFrame(option));
    }

    /// <summary>
    /// Returns the full address for a path, and whether the path is a link from outside. Links begin with a scheme. A link that names no screen leads
    /// to the home screen, and "rescue" to the list of players who wait for rescue.
    /// </summary>
    static (Uri Address, bool IsLink) AddressOf(string path)
    {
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
            // The hub was opened with a screen that cannot open, such as that of an old link. Open the home screen instead.
            if (newest == null) SetFrame(Home, new() { NoFadeout = true, NoDayChangeCheck = true });
            return;
        }
        if (SendHomeOnNewDay(option)) return;
        bool isOpenAlready = newest?.Url == option.Url;
        if (option.IsAnew || !isOpenAlready) await changeFrame(newest, option, isBack: false, null);
    }

    /// <summary>Asks the requested screen whether it can open now. If not, tells the player why.</summary>
    async Routine<bool> validateOption(FrameOption option)
    {
        var layout = option.IsPushState ? currentFrame : await ResourceCache.Load<SceneObject>(option.LocalPath[1..]);
        if (layout == null)
        {
            NotificationWindow.Current?.ShowMessage(Words.Of(HUB__NOT_BUILT_YET));
            return false;
        }
        var screen = layout.Get<FrameBase>() ?? new();
        if (screen.Opens(option)) return true;
        // Show only a short notice if this would have been the first screen. The home screen opens instead, and would close a dialog.
        if (frameHistory_.Count == 0) NotificationWindow.Current?.ShowMessage(screen.WhyClosed(option));
        else CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, screen.WhyClosed(option));
        return false;
    }

    /// <summary>Sends the player home if a new day has begun, because many things are renewed there.</summary>
    /// <returns>Whether the player is sent home. The caller must then do nothing else.</returns>
    bool SendHomeOnNewDay(FrameOption? option)
    {
        if (option is { NoDayChangeCheck: true } || GameData.Instance.IsAgingMode() || GameData.Instance.IsTutorial) return false;
        if (!GameOption.Instance.GetUiUnlock(GameOption.UiUnlock.LoginBonus) || !UiaData.Instance.CheckDayChangeForHome()) return false;
        Run(GoHome());
        return true;
    }

    async Routine GoHome()
    {
        // Drop all waiting requests. Each of them would show the message about the new day again.
        while (turns.TryDequeue(out var other)) other.InPlace.Resolve();
        // Release the lock that the list of dungeons holds while it shows the results of a run.
        MapOpenInfo.End();
        // Remove the black fade. It covers the screen if the player was about to leave home, and would hide the message.
        Fader.Instance.FadeRemove(FadeTime, FadeConst.Pattern.TOP);
        await UiaData.Instance.DialogNotice(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_BACK_HOME);
        SchoolTop3DController.Current?.ResetModelAndCameraPosition();
        UiaData.Instance.SetDayChanged(true);
        SetFrame($"{Home}?datechange={SkUtil.ToUnixTime(GameData.GetNow())}", new() { NoDayChangeCheck = true });
    }
}
