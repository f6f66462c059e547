using System.Globalization;
using System.Xml;
using Quorlane.Client.Native;

namespace Quorlane.Client.Boot;

/// <summary>Reads the settings and the version information that are needed before the game starts.</summary>
public static class BootstrapIniLoader
{
    const int UsualStartCode = 9999;

    /// <summary>The name of the service that saves the player's data.</summary>
    const string ServiceName = "BRENNIK";

    /// <summary>Despite its name, reads no file. Only sets the usual start code of the game core.</summary>
    public static void ReadIniFile() => BootstrapBase.nativeBootParameter.code = UsualStartCode;

    /// <summary>Applies the settings of a developer's file.</summary>
    public static void ParseIniFile(IniFile ini)
    {
        Bootstrap.ShowSplash = ReadSwitch("ShowSplash", Bootstrap.ShowSplash);
        Bootstrap.SkipTitle = ReadSwitch("SkipTitle", Bootstrap.SkipTitle);
        // "Enquete" is the questionnaire that the player answers while the game loads.
        Bootstrap.SkipEnquete = ReadSwitch("SkipEnquete", Bootstrap.SkipEnquete);
        Bootstrap.SelectFixedData = ReadSwitch("SelectFixedData", Bootstrap.SelectFixedData);
        Bootstrap.EnableOpening = ReadSwitch("EnableOpening", Bootstrap.EnableOpening);
        GameData.OpenUnderConstruction = ReadSwitch("OpenUnderConstruction", GameData.OpenUnderConstruction);
        GameData.DebugNoStaminaUse = ReadSwitch("NoStaminaUse", GameData.DebugNoStaminaUse);
        ScreenLocker.LogEnabled = ReadSwitch("ScreenLockerLogEanbled", ScreenLocker.LogEnabled);
        // "Brennik" saves the player's data. With any other name here, the game plays without this service.
        if (ini["Assets"]?.Find("Repository") is { } repository) Bootstrap.UseBrennik = repository.Equals(ServiceName, StringComparison.OrdinalIgnoreCase);
        var native = BootstrapBase.nativeBootParameter;
        // The client sends this start code to the game core, which does not use it at present.
        native.code = ini.GetInt("NativeBootParameter", "code", native.code);

        bool ReadSwitch(string key, bool current) => ini.GetBool("General", key, current);
    }

    /// <summary>Reads the revision and the build number of the game. Stores them in the parameters that the game core gets when it starts.</summary>
    public static void LoadRevisionInfo()
    {
        ReadRevision();
        GameData.SubversionRevision = Bootstrap.RevInfo.Revision;
        GameData.BuildNumber = Bootstrap.RevInfo.BuildNumString;
        var native = BootstrapBase.nativeBootParameter;
        native.SvnRev = GameData.SubversionRevision;
        native.BuildRev = int.Parse(GameData.BuildNumber, CultureInfo.InvariantCulture);
        // The game core ignores these two limits.
        native.v8BufferLimitCount = Bind.GetKorvoBufferV8Size();
        native.jsonBufferLimitCount = 1;
    }

    /// <summary>Reads the revision from which the game was built. It stays unknown if the file is missing or damaged.</summary>
    static void ReadRevision()
    {
        // A developer can have a file of his own, which replaces the usual one.
        var ownFile = Bundles.Find<TextAsset>(Bootstrap.TextResources + "revisionDataLocal");
        var revisionFile = ownFile ?? Bundles.Find<TextAsset>(Bootstrap.TextResources + "revisionData");
        if (revisionFile == null) return;
        try { Bootstrap.RevInfo.Parse(revisionFile.Text); }
        catch (Exception damage) when (damage is XmlException or FormatException or OverflowException)
        {
            DebugSystem.Warning($"The revision data of this build cannot be read: {damage.Message}");
        }
    }
}
