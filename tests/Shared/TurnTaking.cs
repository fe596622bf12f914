using System.Reflection;
using Xunit;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Skelmoor.Tests;

/// <summary>
/// Lets several processes share the tests of one assembly: each takes the next class that no other has taken. Within a process they
/// can't run side by side, for most managers are one for a process. Without a folder in TEST_TURNS a process runs them all.
/// </summary>
public sealed class TurnTaking(IMessageSink messages) : XunitTestFramework(messages)
{
    static readonly string? turns = Environment.GetEnvironmentVariable("TEST_TURNS");

    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assemblyName) =>
        new Executor(assemblyName, SourceInformationProvider, DiagnosticMessageSink);

    /// <summary>The first to make the file has the turn.</summary>
    static bool TryTake(ITestCollection tests)
    {
        if (turns == null)
            return true;
        try
        {
            using var turn = new FileStream(Path.Combine(turns, $"{typeof(TurnTaking).Assembly.GetName().Name}: {tests.DisplayName}"), FileMode.CreateNew);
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
        protected override async void RunTestCases(IEnumerable<IXunitTestCase> testCases, IMessageSink sink, ITestFrameworkExecutionOptions options)
        {
            using var run = new Run(TestAssembly, testCases, DiagnosticMessageSink, sink, options);
            await run.RunAsync();
        }
    }

    sealed class Run(
        ITestAssembly assembly, IEnumerable<IXunitTestCase> testCases, IMessageSink messages, IMessageSink sink, ITestFrameworkExecutionOptions options)
        : XunitTestAssemblyRunner(assembly, testCases, messages, sink, options)
    {
        protected override Task<RunSummary> RunTestCollectionAsync(
            IMessageBus bus, ITestCollection tests, IEnumerable<IXunitTestCase> testCases, CancellationTokenSource cancellation) =>
            TryTake(tests) ? base.RunTestCollectionAsync(bus, tests, testCases, cancellation) : Task.FromResult(new RunSummary());
    }
}
