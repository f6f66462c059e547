using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

// The engine is one world for a whole process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
[assembly: TestCollectionOrderer("Quorlane.Tests.Share", "Quorlane.Tests")]
[assembly: TestCaseOrderer("Quorlane.Tests.Share", "Quorlane.Tests")]

namespace Quorlane.Tests;

/// <summary>
/// Lets several processes play the tests together, each on a core of its own: whoever comes to a test first takes it. They meet in the folder that SHARE names.
/// </summary>
public sealed class Share : ITestCollectionOrderer, ITestCaseOrderer
{
    static readonly string? folder = Environment.GetEnvironmentVariable("SHARE");

    /// <summary>The latest tests of this process.</summary>
    static readonly Queue<string> latest = [];

    const int MostTold = 30;

    /// <summary>What takes longest comes first, so that nobody waits for it in the end.</summary>
    static readonly string[] longest = [nameof(OpeningTests), nameof(KilledGameTests), nameof(DeliveryTests)];

    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> all) =>
        all.OrderBy(tests => (uint)Array.FindIndex(longest, name => tests.DisplayName.Contains(name))).ThenBy(tests => tests.DisplayName, StringComparer.Ordinal);

    public IEnumerable<TTestCase> OrderTestCases<TTestCase>(IEnumerable<TTestCase> all) where TTestCase : ITestCase =>
        folder == null ? all : all.Select(test => (TTestCase)Shared.Of((IXunitTestCase)test));

    /// <summary>A test that does nothing when another process has begun it.</summary>
    public class Shared : DispatchProxy
    {
        IXunitTestCase test = null!;

        public static IXunitTestCase Of(IXunitTestCase test)
        {
            var shared = Create<IXunitTestCase, Shared>();
            ((Shared)(object)shared).test = test;
            return shared;
        }

        protected override object? Invoke(MethodInfo? method, object?[]? arguments)
        {
            if (method!.Name != nameof(IXunitTestCase.RunAsync)) return method.Invoke(test, arguments);
            return Take() ? Play((Task<RunSummary>)method.Invoke(test, arguments)!) : Task.FromResult(new RunSummary());
        }

        /// <summary>Who fails may have been disturbed by what came before, which is another each time.</summary>
        async Task<RunSummary> Play(Task<RunSummary> playing)
        {
            var summary = await playing;
            if (summary.Failed > 0) File.AppendAllText(Path.Combine(folder!, "failed"), $"{test.DisplayName} came after {string.Join(", ", latest.Reverse())}\n");
            latest.Enqueue(test.DisplayName.Replace("Quorlane.Tests.", ""));
            if (latest.Count > MostTold) latest.Dequeue();
            return summary;
        }

        bool Take()
        {
            try
            {
                new FileStream(Path.Combine(folder!, test.UniqueID), FileMode.CreateNew).Dispose();
                return true;
            }
            catch (IOException) { return false; }
        }
    }
}
