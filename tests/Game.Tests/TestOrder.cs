using System.Globalization;
using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestCollectionOrderer("Skelmoor.Tests.TestOrder", "Game.Tests")]
[assembly: TestCaseOrderer("Skelmoor.Tests.TestOrder", "Game.Tests")]

namespace Skelmoor.Tests;

/// <summary>
/// Runs tests in alphabetical order, or in a random order with the number in TEST_ORDER as its seed. That finds tests which pass only
/// because of state left in a manager by an earlier one.
/// </summary>
public sealed class TestOrder : ITestCollectionOrderer, ITestCaseOrderer
{
    static readonly int? seed =
        int.TryParse(Environment.GetEnvironmentVariable("TEST_ORDER"), CultureInfo.InvariantCulture, out int number) ? number : null;

    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> testCollections) =>
        SortOrShuffle(testCollections, it => it.DisplayName);

    public IEnumerable<TTestCase> OrderTestCases<TTestCase>(IEnumerable<TTestCase> testCases) where TTestCase : ITestCase =>
        SortOrShuffle(testCases, it => it.DisplayName);

    static IEnumerable<T> SortOrShuffle<T>(IEnumerable<T> tests, Func<T, string> name)
    {
        T[] all = [.. tests.OrderBy(name, StringComparer.Ordinal)];
        if (seed != null)
            new Random(seed.Value).Shuffle(all);

        return all;
    }
}
