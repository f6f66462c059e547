namespace Quorlane.Client.Shell;

/// <summary>The version number of this build.</summary>
public static class BuildVersion
{
    public const int VERSION_VALUE = 45;
    public const string VERSION_STRING = "045";
}
