namespace Quorlane.Client.Shell;

/// <summary>The number of this build, for when the package names none.</summary>
public static class BuildVersion
{
    public const int VERSION_VALUE = 45;
    public const string VERSION_STRING = "045";
}
