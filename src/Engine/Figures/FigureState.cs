namespace Skelmoor.Engine;

/// <summary>A state of one figure: a clip bound to the figure's bones.</summary>
sealed class FigureState
{
    readonly BoneValues[] still;

    /// <summary>The tracks that change, each with the index of the channel that it writes, counted over all bones.</summary>
    readonly (Track Track, int Channel)[] moving;

    /// <param name="rest">default values for channels that the clip doesn't set</param>
    public FigureState(string name, Clip clip, float seconds, BoneValues[] rest, Func<string, int> slotOf)
    {
        Hash = Animator.Hash(name);
        Clip = clip;
        Seconds = seconds;
        still = [.. rest];
        var moves = new List<(Track, int)>();
        foreach (var track in clip.Tracks)
        {
            int slot = slotOf(track.Bone);
            if (slot < 0)
                continue;
            int channel = slot * BoneValues.ChannelCount + track.Channel;
            if (track.Moves)
                moves.Add((track, channel));
            else
                BoneValues.Flat(still)[channel] = track.At(0);
        }
        moving = [.. moves];
    }

    public int Hash { get; }
    public Clip Clip { get; }

    /// <summary>Duration of one play.</summary>
    public float Seconds { get; }

    /// <summary>Calculates the values of all bones at a time in plays.</summary>
    public void Read(double time, BoneValues[] values)
    {
        still.CopyTo(values, 0);
        var flat = BoneValues.Flat(values);
        float at = Clip.Wrap(time);
        foreach (var (track, channel) in moving)
            flat[channel] = track.At(at);
    }
}
