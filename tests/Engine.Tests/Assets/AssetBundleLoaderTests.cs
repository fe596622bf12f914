using Skelmoor.Skedra;
using Animals = Skelmoor.Engine.AssetBundleLoader<string, Skelmoor.Tests.AssetBundleLoaderTests.Animal>;

namespace Skelmoor.Tests;

public sealed class AssetBundleLoaderTests : EngineTest
{
    /// <summary>An asset with the number of its load, so that the trace can distinguish loads.</summary>
    public sealed class Animal(int number, List<string> trace) : IDisposable
    {
        public override string ToString() => $"{number}";
        public void Dispose() => trace.Add($"unload {number}");
    }

    readonly List<string> trace = [];
    readonly Animals loader = new("animals");
    int loads;

    public AssetBundleLoaderTests() => AssetBundleUtils.Register("animals", Provide);

    IEnumerable<(string Name, object Asset)>? Provide(string name)
    {
        if (name != "dog")
            return null;

        trace.Add($"load {++loads}");
        // a bundle's main asset is the one with its name and the loader's type
        return [("dog", "a text of the same name"), ("Dog", new Animal(loads, trace))];
    }

    Animals.BundleReference CreateReference() => loader.CreateReference("Dog");

    Animals.BundleReference CreateAsyncReference(string who) => loader.CreateAsyncReference("Dog", CreateRecorder(who));

    /// <summary>Returns a callback that records who received which asset.</summary>
    Action<Animal> CreateRecorder(string who) => animal => trace.Add($"{who} gets {animal}");

    void Record(string text) => trace.Add(text);

    static readonly Dictionary<string, (Action<AssetBundleLoaderTests> Play, string Trace)> scenarios = new()
    {
        ["the last release unloads"] = (it =>
        {
            var first = it.CreateReference();
            var second = it.CreateReference();
            first.Release(immediately: true);
            // a second release does nothing
            first.Release(immediately: true);
            it.Record($"second has {second.Asset}");
            second.Release(immediately: true);
        }, "load 1, second has 1, unload 1"),

        ["a deferred release takes a frame"] = (it =>
        {
            it.CreateReference().Release(immediately: false);
            it.Record("released");
            Frames(1);
        }, "load 1, released, unload 1"),

        ["a deferred release waits for the end of a pause"] = (it =>
        {
            var held = it.CreateReference();
            Clock.Scale = 0;
            held.Release(immediately: false);
            Frames(3);
            it.Record("pause ends");
            Clock.Scale = 1;
            Frames(1);
        }, "load 1, pause ends, unload 1"),

        ["a bundle that is requested again in the same frame stays loaded"] = (it =>
        {
            it.CreateReference().Release(immediately: false);
            var again = it.CreateReference();
            Frames(2);
            it.Record("kept");
            again.Release(immediately: true);
        }, "load 1, kept, unload 1"),

        ["requests share a load, also during a pause"] = (it =>
        {
            Clock.Scale = 0;
            it.loader.LoadBundleAsync("Dog", it.CreateRecorder("first"));
            it.loader.LoadBundleAsync("Dog", it.CreateRecorder("second"));
            it.Record("asked");
            Frames(1);
            it.loader.LoadBundleAsync("Dog", it.CreateRecorder("third"));
            it.Record("asked again");
        }, "asked, load 1, first gets 1, second gets 1, third gets 1, asked again"),

        ["asynchronous references share a load and are counted"] = (it =>
        {
            var first = it.CreateAsyncReference("first");
            var second = it.CreateAsyncReference("second");
            Frames(1);

            var third = it.CreateAsyncReference("third");
            first.Release(immediately: true);
            second.Release(immediately: true);
            it.Record("one left");
            third.Release(immediately: true);
        }, "load 1, first gets 1, second gets 1, third gets 1, one left, unload 1"),

        ["a bundle that is no longer needed is unloaded once it is loaded"] = (it =>
        {
            it.CreateAsyncReference("first").Release(immediately: true);
            it.CreateAsyncReference("second").Release(immediately: false);
            Frames(2);
        }, "load 1, unload 1"),

        ["a bundle that is released and requested again while loading is loaded once"] = (it =>
        {
            it.CreateAsyncReference("first").Release(immediately: true);
            it.CreateAsyncReference("second");
            Frames(2);
        }, "load 1, second gets 1"),

        ["a synchronous load during an asynchronous one returns the same asset"] = (it =>
        {
            it.loader.LoadBundleAsync("Dog", it.CreateRecorder("first"));
            it.CreateRecorder("second")(it.loader.LoadBundle("Dog"));
            // the asynchronous load ends here, and drops its copy because the other one is in use
            Frames(1);
        }, "load 1, second gets 1, load 2, unload 2, first gets 1"),

        ["a callback that unloads the bundle ends the callbacks"] = (it =>
        {
            it.loader.LoadBundleAsync("Dog", _ => it.loader.UnloadBundle("Dog", throwIfNotLoaded: true));
            it.loader.LoadBundleAsync("Dog", it.CreateRecorder("second"));
            Frames(1);
        }, "load 1, unload 1"),

        ["an exception in a callback doesn't stop the next one"] = (it =>
        {
            it.loader.LoadBundleAsync("Dog", _ => throw new InvalidOperationException());
            it.loader.LoadBundleAsync("Dog", it.CreateRecorder("second"));
            Frames(1);
            it.TakeError();
        }, "load 1, second gets 1"),

        ["a loader that is disposed during a load unloads the bundle"] = (it =>
        {
            var held = it.CreateAsyncReference("first");
            it.loader.Dispose();
            Frames(1);
            held.Release(immediately: true);
        }, "load 1, unload 1"),

        ["a disposed loader unloads everything once"] = (it =>
        {
            var held = it.CreateReference();
            it.loader.Dispose();
            it.loader.Dispose();
            held.Release(immediately: true);
        }, "load 1, unload 1"),

        ["a routine waits until the bundle is loaded"] = (it =>
        {
            var held = it.CreateAsyncReference("first");
            Timing.RunRoutine(Wait());
            Frames(2);

            IEnumerator<float> Wait()
            {
                yield return held.WaitUntilLoaded();
                it.Record("continues");
            }
        }, "load 1, first gets 1, continues"),
    };

    public static TheoryData<string> Scenarios => [.. scenarios.Keys];

    [Theory]
    [MemberData(nameof(Scenarios))]
    public void Loads_callbacks_and_unloads_happen_in_the_right_order(string scenario)
    {
        var (play, expected) = scenarios[scenario];
        play(this);
        Assert.Equal(expected, string.Join(", ", trace));
    }

    static readonly Dictionary<string, Action<AssetBundleLoaderTests>> mistakes = new()
    {
        ["AssetBundle not found at path 'animals/cat'"] = it => it.loader.LoadBundle("Cat"),
        ["Failed to load asset Tail from bundle dog"] = it => it.loader.LoadBundle("Dog", "Tail"),
        ["UnloadBundle(). Bundle not loaded: dog"] = it => it.loader.UnloadBundle("Dog", throwIfNotLoaded: true),
        ["CreateReference, first ref, but bundle is already loaded"] = it =>
        {
            it.loader.LoadBundle("Dog");
            it.CreateReference();
        },
        ["CreateReference, bundle Dog is not loaded, there are waiting async refs, this ref must be async, maybe TODO"] = it =>
        {
            it.CreateAsyncReference("first");
            it.CreateReference();
        },
        ["bundle ref 'Dog' is async"] = it =>
        {
            var held = it.CreateAsyncReference("first");
            Frames(1);
            _ = held.Asset;
        },
        ["bundle ref 'Dog' is released"] = it =>
        {
            var held = it.CreateReference();
            held.Release(immediately: false);
            _ = held.Asset;
        },
    };

    public static TheoryData<string> Mistakes => [.. mistakes.Keys];

    [Theory]
    [MemberData(nameof(Mistakes))]
    public void A_wrong_call_throws_an_exception_with_the_reason(string message)
    {
        var error = Assert.Throws<InvalidOperationException>(() => mistakes[message](this));
        Assert.Equal(message, error.Message);
    }

    [Fact]
    public void A_reference_whose_bundle_was_unloaded_manually_is_reported()
    {
        var held = CreateReference();
        loader.UnloadAll();

        var error = Assert.Throws<InvalidOperationException>(CreateReference);
        Assert.Equal(
            $"CreateReference, there are refs with IsBundleLoaded==true (Id:{held.Id}) but bundle Dog is not loaded", error.Message);
    }

    [Fact]
    public void After_a_failed_load_the_next_request_tries_again()
    {
        for (int i = 0; i < 2; i++)
        {
            loader.CreateAsyncReference("Cat", CreateRecorder("nobody"));
            Frames(1);
            Assert.Equal("AssetBundle not found at path 'animals/cat'", TakeError().Message);
        }

        Assert.Empty(trace);
    }

    [Fact]
    public void A_main_asset_may_be_missing_where_that_is_allowed()
    {
        AssetBundleUtils.Register("stages", _ => []);
        var stages = new AssetBundleLoader<DayOfWeek, string?>("stages", allowMissingMainAsset: true);
        Assert.Null(stages.LoadBundle(DayOfWeek.Friday));
        // throws if the bundle itself isn't loaded
        stages.UnloadBundle(DayOfWeek.Friday, throwIfNotLoaded: true);
    }
}
