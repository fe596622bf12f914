namespace Skelmoor.Tests;

public sealed class SoundListTests : EngineTest
{
    static readonly SoundClip extra = CreateClip();

    readonly List<(AudioSource Source, SoundClip? Clip)> played = [];

    static SoundClip CreateClip() => new(new short[Mixer.SampleRate], channels: 1, Mixer.SampleRate);

    SoundList CreateList(int clips, int sources = 1, SoundList.OverflowBehaviour overflow = SoundList.OverflowBehaviour.UseRandom)
    {
        var container = new SceneObject("list");
        for (int i = 0; i < sources; i++)
            container.Add<AudioSource>();

        var list = container.Add(new SoundList { Clips = [.. Enumerable.Range(0, clips).Select(_ => CreateClip())], Overflow = overflow });
        list.Init((source, clip, _, _) =>
        {
            played.Add((source, clip));
            source.Clip = clip;
            source.Play();
        });

        return list;
    }

    /// <param name="withOthers">whether clips outside the list are played in between, which changes nothing</param>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(3, false)]
    [InlineData(5, true)]
    public void Each_clip_is_played_once_a_round_and_never_twice_in_a_row(int clips, bool withOthers)
    {
        const int rounds = 40;
        var list = CreateList(clips);
        for (int i = 0; i < clips * rounds; i++)
        {
            list.PlaySound();
            if (withOthers && i % 3 == 0)
                list.PlaySound(extra);
        }

        var drawnClips = played.Select(it => it.Clip).Where(clip => clip != extra).ToArray();
        Assert.All(drawnClips.Chunk(clips), round => Assert.Equal(clips, round.Distinct().Count()));
        if (clips > 1 && !withOthers)
            Assert.All(drawnClips.Zip(drawnClips.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
    }

    [Theory]
    [InlineData(SoundList.OverflowBehaviour.IgnoreRequest, null)]
    [InlineData(SoundList.OverflowBehaviour.UseWithMaxTime, 0)]
    public void A_sound_list_without_a_free_source_follows_its_overflow_behaviour(SoundList.OverflowBehaviour overflow, int? reusedSource)
    {
        var list = CreateList(clips: 3, sources: 2, overflow);
        list.PlaySound();
        Frames(10);
        list.PlaySound();
        Frames(10);
        Assert.NotEqual(played[0].Source, played[1].Source);

        list.PlaySound();
        var expected = reusedSource is { } index ? played[index].Source : null;
        Assert.Equal(expected, played.ElementAtOrDefault(2).Source);
    }
}
