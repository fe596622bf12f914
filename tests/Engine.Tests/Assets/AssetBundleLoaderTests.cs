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

    public AssetBundleLoaderTests() => Bundles.Register("animals", Provide);

    IEnumerable<(string Name, object Asset)>? Provide(string name)
    {
        if (name != "dog")
            return null;
        trace.Add($"load {++loads}");
        return [("dog", "a text of the same name"), ("Dog", new Animal(loads, trace))];
    }

    Animals.BundleReference Hold() => loader.CreateReference("Dog");

    Animals.BundleReference HoldAsync(string who) => loader.CreateAsyncReference("Dog", Got(who));

    /// <summary>Returns a callback that records who received which asset.</summary>
    Action<Animal> Got(string who) => animal => trace.Add($"{who} gets {animal}");

    void Note(string text) => trace.Add(text);

    static readonly Dictionary<string, (Action<AssetBundleLoaderTests> Play, string Trace)> scenarios = new()
    {
        ["the last release unloads"] = (it =>
        {
            var first = it.Hold();
            var second = it.Hold();
            first.Release(immediately: true);
            first.Release(immediately: true);
            it.Note($"second has {second.Asset}");
            second.Release(immediately: true);
        }, "load 1, second has 1, unload 1"),

        ["a deferred release takes a frame"] = (it =>
        {
            it.Hold().Release(immediately: false);
            it.Note("released");
            Frames(1);
        }, "load 1, released, unload 1"),

        ["a deferred release waits for the end of a pause"] = (it =>
        {
            var held = it.Hold();
            Clock.Scale = 0;
            held.Release(immediately: false);
            Frames(3);
            it.Note("pause ends");
            Clock.Scale = 1;
            Frames(1);
        }, "load 1, pause ends, unload 1"),

        ["a bundle that is taken again in the same frame stays loaded"] = (it =>
        {
            it.Hold().Release(immediately: false);
            var again = it.Hold();
            Frames(2);
            it.Note("kept");
            again.Release(immediately: true);
        }, "load 1, kept, unload 1"),

        ["requests share a load, also during a pause"] = (it =>
        {
            Clock.Scale = 0;
            it.loader.LoadBundleAsync("Dog", it.Got("first"));
            it.loader.LoadBundleAsync("Dog", it.Got("second"));
            it.Note("asked");
            Frames(1);
            it.loader.LoadBundleAsync("Dog", it.Got("third"));
            it.Note("asked again");
        }, "asked, load 1, first gets 1, second gets 1, third gets 1, asked again"),

        ["asynchronous references share a load and are counted"] = (it =>
        {
            var first = it.HoldAsync("first");
            var second = it.HoldAsync("second");
            Frames(1);
            var third = it.HoldAsync("third");
            first.Release(immediately: true);
            second.Release(immediately: true);
            it.Note("one left");
            third.Release(immediately: true);
        }, "load 1, first gets 1, second gets 1, third gets 1, one left, unload 1"),

        ["a bundle for which nobody waits any more is unloaded when it comes"] = (it =>
        {
            it.HoldAsync("first").Release(immediately: true);
            it.HoldAsync("second").Release(immediately: false);
            Frames(2);
        }, "load 1, unload 1"),

        ["a bundle that is released and taken again during its load comes once"] = (it =>
        {
            it.HoldAsync("first").Release(immediately: true);
            it.HoldAsync("second");
            Frames(2);
        }, "load 1, second gets 1"),

        ["a load at once during an asynchronous one gives both the same asset"] = (it =>
        {
            it.loader.LoadBundleAsync("Dog", it.Got("first"));
            it.Got("second")(it.loader.LoadBundle("Dog"));
            Frames(1);
        }, "load 1, second gets 1, load 2, unload 2, first gets 1"),

        ["a callback that unloads the bundle ends the callbacks"] = (it =>
        {
            it.loader.LoadBundleAsync("Dog", _ => it.loader.UnloadBundle("Dog", throwIfNotLoaded: true));
            it.loader.LoadBundleAsync("Dog", it.Got("second"));
            Frames(1);
        }, "load 1, unload 1"),

        ["an exception in a callback doesn't stop the next one"] = (it =>
        {
            it.loader.LoadBundleAsync("Dog", _ => throw new InvalidOperationException());
            it.loader.LoadBundleAsync("Dog", it.Got("second"));
            Frames(1);
            it.TakeError();
        }, "load 1, second gets 1"),

        ["a loader that is disposed during a load unloads what comes"] = (it =>
        {
            var held = it.HoldAsync("first");
            it.loader.Dispose();
            Frames(1);
            held.Release(immediately: true);
        }, "load 1, unload 1"),

        ["a disposed loader unloads everything once"] = (it =>
        {
            var held = it.Hold();
            it.loader.Dispose();
            it.loader.Dispose();
            held.Release(immediately: true);
        }, "load 1, unload 1"),

        ["a routine waits until the bundle is loaded"] = (it =>
        {
            var held = it.HoldAsync("first");
            Timing.RunRoutine(Wait());
            Frames(2);

            IEnumerator<float> Wait()
            {
                yield return held.WaitUntilLoaded();
                it.Note("goes on");
            }
        }, "load 1, first gets 1, goes on"),
    };

    public static TheoryData<string> Scenarios => [.. scenarios.Keys];

    [Theory]
    [MemberData(nameof(Scenarios))]
    public void A_bundle_is_loaded_as_long_as_it_is_needed(string scenario)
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
            it.Hold();
        },
        ["CreateReference, bundle Dog is not loaded, there are waiting async refs, this ref must be async, maybe TODO"] = it =>
        {
            it.HoldAsync("first");
            it.Hold();
        },
        ["bundle ref 'Dog' is async"] = it =>
        {
            var held = it.HoldAsync("first");
            Frames(1);
            _ = held.Asset;
        },
        ["bundle ref 'Dog' is released"] = it =>
        {
            var held = it.Hold();
            held.Release(immediately: false);
            _ = held.Asset;
        },
    };

    public static TheoryData<string> Mistakes => [.. mistakes.Keys];

    [Theory]
    [MemberData(nameof(Mistakes))]
    public void A_wrong_call_throws_an_exception_that_names_the_mistake(string message)
    {
        var error = Assert.Throws<InvalidOperationException>(() => mistakes[message](this));
        Assert.Equal(message, error.Message);
    }

    [Fact]
    public void A_reference_whose_bundle_was_unloaded_by_hand_is_named()
    {
        var held = Hold();
        loader.UnloadAll();
        var error = Assert.Throws<InvalidOperationException>(Hold);
        Assert.Equal(
            $"CreateReference, there are refs with IsBundleLoaded==true (Id:{held.Id}) but bundle Dog is not loaded", error.Message);
    }

    [Fact]
    public void After_a_failure_the_next_request_starts_afresh()
    {
        for (int i = 0; i < 2; i++)
        {
            loader.CreateAsyncReference("Cat", Got("nobody"));
            Frames(1);
            Assert.Equal("AssetBundle not found at path 'animals/cat'", TakeError().Message);
        }
        Assert.Empty(trace);
    }

    [Fact]
    public void A_main_asset_may_be_missing_where_that_is_allowed()
    {
        Bundles.Register("stages", _ => []);
        var stages = new AssetBundleLoader<DayOfWeek, string?>("stages", allowMissingMainAsset: true);
        Assert.Null(stages.LoadBundle(DayOfWeek.Friday));
        stages.UnloadBundle(DayOfWeek.Friday, throwIfNotLoaded: true);
    }
}
