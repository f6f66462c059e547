using System.Globalization;
using System.Xml;
using Quorlane.Client.Native;

namespace Quorlane.Client.Boot;

/// <summary>Reads the settings and the version information that are needed before the game starts.</summary>
public static class BootstrapIniLoader
{
    const int UsualStartCode = 9999;

    /// <summary>The value of "Repository" with which the game uses the service. With any other value, the game plays without the service.</summary>
    const string Service = "BRENNIK";

    /// <summary>Despite its name, reads no file. Only sets the usual start code of the game core.</summary>
    public static void ReadIniFile() => BootstrapBase.nativeBootParameter.code = UsualStartCode;

    /// <summary>Applies the settings of a developer's file.</summary>
    public static void ParseIniFile(IniFile ini)
    {
        Bootstrap.ShowSplash = ReadSwitch("ShowSplash", Bootstrap.ShowSplash);
        Bootstrap.SkipTitle = ReadSwitch("SkipTitle", Bootstrap.SkipTitle);
        Bootstrap.SkipEnquete = ReadSwitch("SkipEnquete", Bootstrap.SkipEnquete);
        Bootstrap.SelectFixedData = ReadSwitch("SelectFixedData", Bootstrap.SelectFixedData);
        Bootstrap.EnableOpening = ReadSwitch("EnableOpening", Bootstrap.EnableOpening);
        GameData.OpenUnderConstruction = ReadSwitch("OpenUnderConstruction", GameData.OpenUnderConstruction);
        GameData.DebugNoStaminaUse = ReadSwitch("NoStaminaUse", GameData.DebugNoStaminaUse);
        ScreenLocker.LogEnabled = ReadSwitch("ScreenLockerLogEanbled", ScreenLocker.LogEnabled);
        // "Brennik" is the service that saves the player's data. The game can also be played without it.
        string presentRepository = Bootstrap.UseBrennik ? Service : "";
        string repository = ini.GetString("Assets", "Repository", presentRepository);
        Bootstrap.UseBrennik = repository.Equals(Service, StringComparison.OrdinalIgnoreCase);
        var native = BootstrapBase.nativeBootParameter;
        native.code = ini.GetInt("NativeBootParameter", "code", native.code);

        bool ReadSwitch(string key, bool current) => ini.GetBool("General", key, current);
    }

    /// <summary>Reads the revision and the build number, and prepares them for the game core.</summary>
    public static void LoadRevisionInfo()
    {
        ReadChanges();
        GameData.SubversionRevision = Bootstrap.RevInfo.Revision;
        GameData.BuildNumber = Bootstrap.RevInfo.BuildNumString;
        var native = BootstrapBase.nativeBootParameter;
        native.SvnRev = GameData.SubversionRevision;
        native.BuildRev = int.Parse(GameData.BuildNumber, CultureInfo.InvariantCulture);
        // The game core ignores these two limits.
        native.v8BufferLimitCount = Bind.GetKorvoBufferV8Size();
        native.jsonBufferLimitCount = 1;
    }

    /// <summary>Reads the list of changes. A local list of the developer has priority. If the list cannot be read, the revision stays unknown.</summary>
    static void ReadChanges()
    {
        // Prefer the local list of the developer, if there is one.
        var text = Bundles.Find<TextAsset>(Bootstrap.TextResources + "revisionDataLocal") ?? Bundles.Find<TextAsset>(Bootstrap.TextResources + "revisionData");
        if (text == null) return;
        try { Bootstrap.RevInfo.Parse(text.Text); }
        catch (Exception damage) when (damage is XmlException or FormatException or OverflowException)
        {
            DebugSystem.Warning($"The revision data of this build cannot be read: {damage.Message}");
        }
    }
}
