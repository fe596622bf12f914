namespace Skelmoor.Engine;

/// <summary>Hears each voice by itself, before the mixer adds it to the others.</summary>
interface IMixListener
{
    /// <param name="sound">what the voice adds, left and right by turns</param>
    /// <param name="at">index of its first sample in what the device asked for</param>
    void Hear(Voice voice, ReadOnlySpan<float> sound, int at);
}
