using Quorlane.Client.Backend.Access;
using Quorlane.Client.Shell;

namespace Quorlane.Client.Backend;

/// <summary>Answers by itself and keeps nothing, for tries without a service.</summary>
public sealed class SkDummy : SkIF
{
    /// <summary>What is not prepared is an empty reply.</summary>
    [Pending]
    protected override void Send(string request, object arguments, SkAccessBase access) => PromiseFactory.StartNew(() => access.Success("{}"));
}
