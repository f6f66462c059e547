using System.Globalization;
using System.Xml;
using Quorlane.Client.Native;

namespace Quorlane.Client.Boot;

/// <summary>What the start learns from files that come with the game.</summary>
public static class BootstrapIniLoader
{
    const int UsualStart = 9999;

    /// <summary>Player's data comes from there. With any other name the game plays without it.</summary>
    const string Service = "BRENNIK";

    /// <summary>Has the game core start as usual.</summary>
    public static void ReadIniFile() => BootstrapBase.nativeBootParameter.code = UsualStart;

    /// <summary>Sets the switches that a file names, for tries of the game.</summary>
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

    /// <summary>Finds out which build this is, and has the game core hear of it.</summary>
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

    /// <summary>The one of a developer's own build comes first. What cannot be read is left out.</summary>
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
