using System.Text;
using Quorlane.Records;
using Xunit.Abstractions;
using Xunit.Sdk;

// Run no tests in parallel, because the engine has only one world per process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
[assembly: TestCollectionOrderer("Quorlane.Tests.Share", "Quorlane.Tests")]
[assembly: TestCaseOrderer("Quorlane.Tests.Share", "Quorlane.Tests")]

namespace Quorlane.Tests;

/// <summary>
/// Divides the tests among several processes that run at the same time: SHARE=3 SHARES=16 runs the third of sixteen shares. The share of a test
/// depends only on its name, so a test has the same tests before it on every machine.
/// </summary>
public sealed class Share : ITestCollectionOrderer, ITestCaseOrderer
{
    static readonly uint share = Read("SHARE"), shares = Math.Max(Read("SHARES"), 1);

    /// <summary>The classes with the longest tests. They run first, so that the other processes do not have to wait for them at the end.</summary>
    static readonly string[] longest = [nameof(OpeningTests), nameof(KilledGameTests), nameof(DeliveryTests)];

    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> all) =>
        all.OrderBy(tests => (uint)Array.FindIndex(longest, name => tests.DisplayName.Contains(name))).ThenBy(tests => tests.DisplayName, StringComparer.Ordinal);

    public IEnumerable<TTestCase> OrderTestCases<TTestCase>(IEnumerable<TTestCase> all) where TTestCase : ITestCase =>
        all.Where(test => Crc32.Of(test.DisplayName) % shares == share % shares).OrderBy(test => test.DisplayName, StringComparer.Ordinal);

    static uint Read(string name) => uint.TryParse(Environment.GetEnvironmentVariable(name), out uint told) ? told : 0;
}
