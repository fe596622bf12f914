using System.Runtime.InteropServices;
using Skelmoor.Audio;

namespace Skelmoor.Workbench;

/// <summary>
/// Stands in for the loudspeaker: after each frame it asks the mixer for as much as a device would, and keeps it in a file, with music
/// and effects also in one each. What it heard it tells the <see cref="SoundReport"/>.
/// </summary>
sealed class SoundRecorder : IMixListener, IDisposable
{
    /// <summary>Every 10 ms, like the mixer.</summary>
    const int Block = Mixer.Rate / 100;

    readonly WavFile file, musicFile, effectsFile;
    readonly Dictionary<Voice, PlayedClip> playing = [];
    readonly float[] sound = new float[Block * 2], music = new float[Block * 2], effects = new float[Block * 2];
    double owed;

    public SoundRecorder(string path)
    {
        file = new WavFile(path);
        musicFile = new WavFile(Path.ChangeExtension(path, "music.wav"));
        effectsFile = new WavFile(Path.ChangeExtension(path, "effects.wav"));
    }

    public SoundReport Report { get; } = new();

    /// <summary>The game has moved on by so many seconds.</summary>
    public void Take(double seconds)
    {
        MixerAudioPlayer.Reading.Wait();
        owed += seconds * Mixer.Rate;
        for (; owed >= Block; owed -= Block)
            TakeBlock();
    }

    void TakeBlock()
    {
        Array.Clear(music);
        Array.Clear(effects);
        Mixer.Listener = this;
        Mixer.Mix(sound);
        Mixer.Listener = null;
        file.Write(sound);
        musicFile.Write(music);
        effectsFile.Write(effects);
        Report.Hear(sound, music, effects, playing.Values.Count(static it => it.IsHeard), GameController.Instance.Exists());
        foreach (var (voice, clip) in playing.Where(static it => it.Value.IsOver).ToList())
        {
            playing.Remove(voice);
            Report.Add(clip);
        }
    }

    public void Hear(Voice voice, ReadOnlySpan<float> sound, int at)
    {
        bool isMusic = voice.Source.Group == AudioPlayer.MusicGroup;
        var stem = (isMusic ? music : effects).AsSpan(at, sound.Length);
        for (int i = 0; i < sound.Length; i++)
            stem[i] += sound[i];
        if (isMusic)
        {
            Report.HearTune(voice, voice.Clip.Name);
            return;
        }
        ref var clip = ref CollectionsMarshal.GetValueRefOrAddDefault(playing, voice, out bool isKnown);
        clip ??= new PlayedClip(voice, Report.Seconds);
        clip.Hear(sound);
        if (isKnown)
            return;
        foreach (var other in playing.Values.Where(it => it.WasReplacedBy(voice)))
            other.NoteCutBy(clip);
    }

    public void Dispose()
    {
        file.Dispose();
        musicFile.Dispose();
        effectsFile.Dispose();
    }
}
