namespace Skelmoor.Engine;

/// <summary>A state of one figure: a clip bound to the figure's bones.</summary>
sealed class FigureState
{
    readonly BoneValues[] restValues;

    /// <summary>The tracks that change, each with the index of the channel that it writes, counted over all bones.</summary>
    readonly (Track Track, int Channel)[] moving;

    /// <param name="rest">default values for channels that the clip doesn't set</param>
    public FigureState(string name, Clip clip, float seconds, BoneValues[] rest, Func<string, int> findSlot)
    {
        Hash = Animator.Hash(name);
        Clip = clip;
        Seconds = seconds;
        restValues = [.. rest];

        var moves = new List<(Track, int)>();
        foreach (var track in clip.Tracks)
        {
            int slot = findSlot(track.Bone);
            if (slot < 0)
                continue;

            int channel = slot * BoneValues.ChannelCount + track.Channel;
            if (track.IsAnimated)
                moves.Add((track, channel));
            else
                BoneValues.AsSpan(restValues)[channel] = track.Evaluate(0);
        }

        moving = [.. moves];
    }

    public int Hash { get; }
    public Clip Clip { get; }

    /// <summary>Duration of one play.</summary>
    public float Seconds { get; }

    /// <summary>Calculates the values of all bones at this time, where 1 is the end of the first play.</summary>
    public void Read(double time, BoneValues[] values)
    {
        restValues.CopyTo(values, 0);
        var flat = BoneValues.AsSpan(values);
        float clipTime = Clip.Wrap(time);
        foreach (var (track, channel) in moving)
            flat[channel] = track.Evaluate(clipTime);
    }
}
