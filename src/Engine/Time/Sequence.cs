namespace Skelmoor.Engine;

/// <summary>
/// Plays tweens and callbacks, one after another or together. The sequence's clock, speed and pause replace those of its tweens.
/// </summary>
public sealed class Sequence : Tween
{
    /// <summary>The tweens of the sequence, sorted by start.</summary>
    readonly List<(double Start, Tween Tween)> parts = [];
    double end;
    double lastAddedStart;

    /// <summary>The time that the sequence shows, to know whether it moves backwards.</summary>
    double shownTime;

    SceneObject? moved;

    /// <summary>Adds a tween that starts at the current end of the sequence.</summary>
    public Sequence Append(Tween tween) => Insert(end, tween);

    /// <summary>Adds a tween that starts together with the last added one.</summary>
    public Sequence Join(Tween tween) => Insert(lastAddedStart, tween);

    /// <param name="start">in seconds from the start of the sequence</param>
    public Sequence Insert(double start, Tween tween)
    {
        tween.InSequence = true;
        moved ??= tween.Moved;

        int index = parts.FindIndex(part => part.Start > start);
        parts.Insert(index < 0 ? parts.Count : index, (start, tween));
        lastAddedStart = start;
        end = Math.Max(end, start + tween.Total);
        return this;
    }

    public Sequence AppendInterval(double seconds)
    {
        end += seconds;
        return this;
    }

    public Sequence AppendCallback(Action action) => InsertCallback(end, action);

    public Sequence InsertCallback(double start, Action action)
    {
        // An empty sequence ends as soon as it starts.
        var call = new Sequence().OnComplete(action);
        return Insert(start, call);
    }

    internal override double Length => end;

    internal override SceneObject? Moved => moved;

    private protected override void RecordStart() { }

    private protected override void Show(double seconds)
    {
        bool isBackwards = seconds < shownTime;
        shownTime = seconds;

        for (int i = 0; i < parts.Count && Alive; i++)
        {
            int index = isBackwards ? parts.Count - 1 - i : i;
            var (start, tween) = parts[index];
            tween.Seek(seconds - start);
        }
    }

    private protected override void ReturnToStart()
    {
        shownTime = 0;
        for (int i = parts.Count - 1; i >= 0; i--)
            parts[i].Tween.Rewind();
    }

    private protected override void KillParts()
    {
        foreach (var (_, tween) in parts)
            tween.Kill();
    }
}
