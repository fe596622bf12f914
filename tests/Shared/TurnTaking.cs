using System.Globalization;
using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Skelmoor.Tests;

/// <summary>
/// Distributes the tests of one assembly among several processes: each runs the next few that no other has taken. Tests can't run in
/// parallel within a process, because most managers are singletons. Without a folder in TEST_TURNS, a process runs all tests.
/// </summary>
public sealed class TurnTaking(IMessageSink messages) : XunitTestFramework(messages)
{
    /// <summary>The folder with a file for each group of tests that a process has taken.</summary>
    static readonly string? turnFolder = Environment.GetEnvironmentVariable("TEST_TURNS");

    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assemblyName)
    {
        // numbers and messages are the same in any system language
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.InvariantCulture;
        return new Executor(assemblyName, SourceInformationProvider, DiagnosticMessageSink);
    }

    /// <summary>Whether this process is the first to take these tests, by creating their file.</summary>
    static bool TryTake(string turn)
    {
        try
        {
            using var file = new FileStream(Path.Combine(turnFolder!, turn), FileMode.CreateNew);
            return true;
        }
        catch (IOException) when (Directory.Exists(turnFolder))
        {
            return false;
        }
    }

    sealed class Executor(AssemblyName assembly, ISourceInformationProvider sources, IMessageSink messages)
        : XunitTestFrameworkExecutor(assembly, sources, messages)
    {
        protected override async void RunTestCases(IEnumerable<IXunitTestCase> testCases,
            IMessageSink sink, ITestFrameworkExecutionOptions options)
        {
            using var run = new Run(TestAssembly, testCases, DiagnosticMessageSink, sink, options);
            await run.RunAsync();
        }
    }

    sealed class Run(
        ITestAssembly assembly, IEnumerable<IXunitTestCase> testCases,
        IMessageSink messages, IMessageSink sink, ITestFrameworkExecutionOptions options)
        : XunitTestAssemblyRunner(assembly, testCases, messages, sink, options)
    {
        protected override async Task<RunSummary> RunTestCollectionAsync(
            IMessageBus bus, ITestCollection tests, IEnumerable<IXunitTestCase> testCases, CancellationTokenSource cancellation)
        {
            if (turnFolder == null)
                return await base.RunTestCollectionAsync(bus, tests, testCases, cancellation);

            var summary = new RunSummary();
            // some classes take half a minute, so they are split into sixteen parts by the first digit of each test's id, which is a hash
            foreach (var part in testCases.GroupBy(it => it.UniqueID[0]))
            {
                if (TryTake($"{typeof(TurnTaking).Assembly.GetName().Name} {tests.DisplayName} {part.Key}"))
                    summary.Aggregate(await base.RunTestCollectionAsync(bus, tests, part, cancellation));
            }

            return summary;
        }
    }
}
