namespace Quorlane.Client.Shell;

/// <summary>The version number of this build, for packages that have no version of their own.</summary>
public static class BuildVersion
{
    public const int VERSION_VALUE = 45;
    public const string VERSION_STRING = "045";
}
