using System.Globalization;
using System.Xml;
using Quorlane.Client.Native;

namespace Quorlane.Client.Boot;

/// <summary>Reads the settings and the version information that are needed before the game starts.</summary>
public static class BootstrapIniLoader
{
    const int UsualStart = 9999;

    /// <summary>The value of "Repository" with which the game uses the service. With any other value, the game plays without the service.</summary>
    const string Service = "BRENNIK";

    /// <summary>Sets the usual start code of the game core.</summary>
    public static void ReadIniFile() => BootstrapBase.nativeBootParameter.code = UsualStart;

    /// <summary>Applies the settings of a developer's file.</summary>
    public static void ParseIniFile(IniFile ini)
    {
        Bootstrap.ShowSplash = Switch("ShowSplash", Bootstrap.ShowSplash);
        Bootstrap.SkipTitle = Switch("SkipTitle", Bootstrap.SkipTitle);
        Bootstrap.SkipEnquete = Switch("SkipEnquete", Bootstrap.SkipEnquete);
        Bootstrap.SelectFixedData = Switch("SelectFixedData", Bootstrap.SelectFixedData);
        Bootstrap.EnableOpening = Switch("EnableOpening", Bootstrap.EnableOpening);
        GameData.OpenUnderConstruction = Switch("OpenUnderConstruction", GameData.OpenUnderConstruction);
        GameData.DebugNoStaminaUse = Switch("NoStaminaUse", GameData.DebugNoStaminaUse);
        ScreenLocker.LogEnabled = Switch("ScreenLockerLogEanbled", ScreenLocker.LogEnabled);
        Bootstrap.UseBrennik = ini.GetString("Assets", "Repository", Bootstrap.UseBrennik ? Service : "").Equals(Service, StringComparison.OrdinalIgnoreCase);
        var native = BootstrapBase.nativeBootParameter;
        native.code = ini.GetInt("NativeBootParameter", "code", native.code);

        bool Switch(string key, bool now) => ini.GetBool("General", key, now);
    }

    /// <summary>Reads the revision and the build number, and prepares them for the game core.</summary>
    public static void LoadRevisionInfo()
    {
        ReadHistory();
        GameData.SubversionRevision = Bootstrap.RevInfo.Revision;
        GameData.BuildNumber = Bootstrap.RevInfo.BuildNumString;
        var native = BootstrapBase.nativeBootParameter;
        native.SvnRev = GameData.SubversionRevision;
        native.BuildRev = int.Parse(GameData.BuildNumber, CultureInfo.InvariantCulture);
        native.v8BufferLimitCount = Bind.GetKorvoBufferV8Size();
        native.jsonBufferLimitCount = 1;
    }

    /// <summary>Reads the list of changes. A local list of the developer has priority. If the list cannot be read, the revision stays unknown.</summary>
    static void ReadHistory()
    {
        var text = Bundles.Find<TextAsset>(Bootstrap.TextResources + "revisionDataLocal") ?? Bundles.Find<TextAsset>(Bootstrap.TextResources + "revisionData");
        if (text == null) return;
        try { Bootstrap.RevInfo.Parse(text.Text); }
        catch (Exception damage) when (damage is XmlException or FormatException or OverflowException)
        {
            DebugSystem.Warning($"The revision data of this build cannot be read: {damage.Message}");
        }
    }
}
