namespace Skelmoor.Engine;

/// <summary>Hears each voice by itself, before it is lost in the sum.</summary>
interface IMixListener
{
    /// <param name="sound">what the voice adds, left and right by turns</param>
    /// <param name="at">where that lies in what the device asked for</param>
    void Hear(Voice voice, ReadOnlySpan<float> sound, int at);
}
