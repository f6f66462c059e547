namespace Quorlane.Client.Shell;

/// <summary>The number of this build. It is used where the package has no version.</summary>
public static class BuildVersion
{
    public const int VERSION_VALUE = 45;
    public const string VERSION_STRING = "045";
}
