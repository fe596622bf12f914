using System.Globalization;
using System.Reflection;
using Xunit;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Skelmoor.Tests;

/// <summary>
/// Lets several processes share the tests of one assembly: each takes the next few that no other has taken. Within a process they can't
/// run side by side, for most managers are one for a process. Without a folder in TEST_TURNS a process runs them all.
/// </summary>
public sealed class TurnTaking(IMessageSink messages) : XunitTestFramework(messages)
{
    static readonly string? turns = Environment.GetEnvironmentVariable("TEST_TURNS");

    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assemblyName)
    {
        // numbers as all programs write them, and English texts, whatever this machine speaks
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.InvariantCulture;
        return new Executor(assemblyName, SourceInformationProvider, DiagnosticMessageSink);
    }

    /// <summary>The first to make the file has the turn.</summary>
    static bool TryTake(string turn)
    {
        try
        {
            using var file = new FileStream(Path.Combine(turns!, turn), FileMode.CreateNew);
            return true;
        }
        catch (IOException) when (Directory.Exists(turns))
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
            if (turns == null)
                return await base.RunTestCollectionAsync(bus, tests, testCases, cancellation);
            var summary = new RunSummary();
            // some classes take half a minute, so that all would wait for the last: an id is a hash, and parts its class into sixteen
            foreach (var few in testCases.GroupBy(static it => it.UniqueID[0]))
            {
                if (TryTake($"{typeof(TurnTaking).Assembly.GetName().Name} {tests.DisplayName} {few.Key}"))
                    summary.Aggregate(await base.RunTestCollectionAsync(bus, tests, few, cancellation));
            }
            return summary;
        }
    }
}
