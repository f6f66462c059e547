namespace Quorlane.Client.Hub;

/// <summary>The home room as long as one of its screens is open.</summary>
[Pending]
public sealed class SchoolTop3DController : HubStage<SchoolTop3DController>
{
    public override bool Ready => true;
}
