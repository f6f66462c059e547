namespace Quorlane.Client.Hub;

/// <summary>The home screen.</summary>
[Pending]
public sealed class GroundSchoolTop
{
    /// <summary>A press on the home room is under way; buttons ignore their clicks meanwhile.</summary>
    [Pending]
    public static bool HomeClickEnable => false;

    /// <summary>Nobody waits for the end of that press any more.</summary>
    [Pending]
    public static void ClearHomeClickFlg() { }
}
