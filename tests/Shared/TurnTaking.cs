using System.Globalization;
using System.Reflection;
using Xunit;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Skelmoor.Tests;

/// <summary>
/// Lets several processes share the tests of one assembly: each runs the next few that no other has taken. Within a process tests can't
/// run side by side, because most managers exist once for a process. Without a folder in TEST_TURNS a process runs them all.
/// </summary>
public sealed class TurnTaking(IMessageSink messages) : XunitTestFramework(messages)
{
    static readonly string? turns = Environment.GetEnvironmentVariable("TEST_TURNS");

    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assemblyName)
    {
        // numbers and messages read the same on a machine of any language
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.InvariantCulture;
        return new Executor(assemblyName, SourceInformationProvider, DiagnosticMessageSink);
    }

    /// <summary>Whether this process is the first to take these tests: the first one to create the file is.</summary>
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
            // Some classes take half a minute, so they are shared in parts. A test's id is a hash: its first digit makes sixteen parts.
            foreach (var part in testCases.GroupBy(static it => it.UniqueID[0]))
            {
                if (TryTake($"{typeof(TurnTaking).Assembly.GetName().Name} {tests.DisplayName} {part.Key}"))
                    summary.Aggregate(await base.RunTestCollectionAsync(bus, tests, part, cancellation));
            }
            return summary;
        }
    }
}
