namespace Skelmoor.Engine;

/// <summary>Receives each voice separately, before the mixer adds it to the others.</summary>
interface IMixListener
{
    /// <param name="sound">the voice's samples, left and right interleaved</param>
    /// <param name="start">index of its first sample in the device's buffer</param>
    void Receive(Voice voice, ReadOnlySpan<float> sound, int start);
}
