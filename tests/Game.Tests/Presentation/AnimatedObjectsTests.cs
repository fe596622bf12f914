using System.Reflection;
using System.Text.RegularExpressions;

namespace Skelmoor.Tests;

public sealed class AnimatedObjectsTests : EngineTest
{
    /// <summary>A clip with a blow at 0.4. From 0.9 on, the figure no longer moves.</summary>
    static readonly BakedClip meleeClip = new(
        "Melee", Loop: false, Stride: 0, LoopStart: null, IsClippedAtGround: false,
        Events: [new(0.4f, IsEndOfMovement: false), new(0.9f, IsEndOfMovement: true)], Tracks: []);

    readonly Figure figure;

    public AnimatedObjectsTests()
    {
        // both states play the only clip, in one second
        var state = new BakedState(ClipIndex: 0, Seconds: 1);
        var states = new Dictionary<string, BakedState> { ["Idle"] = state, ["Melee"] = state };
        var puppet = new BakedFigure(
            "puppet", Scale: 1, Elevation: 0, LegScale: 1, Radius: 8, BarHeight: 40, HeadX: 0, CorpseX: 0,
            IsClippedAtGround: false, HasShadow: false, Bones: [], Legs: [], Grip: null, states);
        Figures.Add(new([puppet], [meleeClip]), part => null);
        figure = Figures.Get("puppet");
    }

    [Fact]
    public void Every_clip_name_has_a_hash_of_its_own()
    {
        FieldInfo[] hashes = [.. typeof(ClipData).GetFields().Where(field => field.Name.StartsWith("Hash"))];
        Assert.Equal(hashes.Length, hashes.Select(field => field.GetValue(null)).Distinct().Count());

        // the gunner's clips have an underscore, as in "Throw_Grenade"
        foreach (var field in hashes)
        {
            string name = Regex.Replace(field.Name["Hash".Length..], "(Default|Manual|Minigun|Grenade)$", "_$0");
            Assert.Equal(ClipData.Hash(name), field.GetValue(null));
        }
    }

    [Fact]
    public void Clip_events_call_their_handlers()
    {
        var it = new SceneObject("it");
        var handler = it.Add<AnimationEventHandler>();
        it.Add(new Animator { Figure = figure, UpdateMode = UpdateMode.FixedStep }).Play(ClipData.HashMelee, ClipData.StartTime);

        string calls = "";
        // an assignment replaces earlier handlers
        handler.AnimationEvent = () => calls += "replaced";
        handler.AnimationEvent = () => calls += "first ";
        handler.AnimationEvent += () => calls += "second";
        Frames(50);
        Assert.Equal("first second", calls);
        Frames(10);
        Assert.Equal("first second", calls);
    }

    [Fact]
    public void The_members_of_an_animated_group_appear_one_after_another()
    {
        var group = new SceneObject("group", active: false);
        var members = new Animator[3];
        for (int i = 0; i < 3; i++)
        {
            var it = new SceneObject("member", group);
            members[i] = it.Add(new Animator { Figure = figure });
            it.Add<FigureRenderer>();
            members[i].Play(ClipData.HashMelee, 0.7f);
        }

        group.Add(new AnimatorsGroup
        {
            Animators = members,
            BeforeAnimatorPlayDelay = [0, 0.5f],
            AnimationTimeOffset = [0.25f],
            PlayOnEnable = true,
        });

        group.Active = true;
        Assert.Equal([true, false, false], members.Select(member => member.Object.Require<FigureRenderer>().IsActiveInScene));
        Assert.Equal([0.25f, 0.7f, 0.7f], members.Select(member => member.NormalizedTime));

        Frames(29);
        Assert.False(members[1].Enabled);
        Frames(2);
        Assert.All(members, member => Assert.True(member.IsActiveInScene && member.State == ClipData.HashMelee));
        Assert.True(members[1].NormalizedTime < 0.1f);

        // An object that was inactive restarts in its idle state.
        group.Active = false;
        group.Active = true;
        Assert.Equal([true, false, false], members.Select(member => member.IsActiveInScene));
        Assert.Equal((ClipData.HashIdle, 0.25f), (members[0].State, members[0].NormalizedTime));
    }
}
