using System.Text;
using Quorlane.Records;
using Xunit.Abstractions;
using Xunit.Sdk;

// The engine is one world for a whole process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
[assembly: TestCollectionOrderer("Quorlane.Tests.Share", "Quorlane.Tests")]
[assembly: TestCaseOrderer("Quorlane.Tests.Share", "Quorlane.Tests")]

namespace Quorlane.Tests;

/// <summary>
/// Lets several processes play the tests side by side, each its own share: SHARE=3 SHARES=16 plays the third of sixteen.
/// The share hangs on a test's name alone, so that each has the same tests before it on every machine.
/// </summary>
public sealed class Share : ITestCollectionOrderer, ITestCaseOrderer
{
    static readonly uint share = Read("SHARE"), shares = Math.Max(Read("SHARES"), 1);

    /// <summary>What takes longest comes first, so that nobody waits for it in the end.</summary>
    static readonly string[] longest = [nameof(OpeningTests), nameof(KilledGameTests), nameof(DeliveryTests)];

    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> all) =>
        all.OrderBy(tests => (uint)Array.FindIndex(longest, name => tests.DisplayName.Contains(name))).ThenBy(tests => tests.DisplayName, StringComparer.Ordinal);

    public IEnumerable<TTestCase> OrderTestCases<TTestCase>(IEnumerable<TTestCase> all) where TTestCase : ITestCase =>
        all.Where(test => Crc32.Of(test.DisplayName) % shares == share % shares).OrderBy(test => test.DisplayName, StringComparer.Ordinal);

    static uint Read(string name) => uint.TryParse(Environment.GetEnvironmentVariable(name), out uint told) ? told : 0;
}
