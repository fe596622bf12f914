using Skelmoor.Audio;

namespace Skelmoor.Workbench;

/// <summary>
/// Replaces the sound device, and requests each frame's sound from the mixer. Writes the whole mix into one file, and music, effects and
/// ambience into separate ones.
/// </summary>
sealed class SoundRecorder : IMixListener, IDisposable
{
    /// <summary>Frames of sound per block: 10 ms.</summary>
    const int Block = Mixer.SampleRate / 100;

    readonly WavFile file, musicFile, effectsFile, ambienceFile;
    readonly Dictionary<Voice, PlayedClip> playing = [];
    readonly float[] sound = new float[Block * 2], music = new float[Block * 2];
    readonly float[] effects = new float[Block * 2], ambience = new float[Block * 2];

    /// <summary>Frames of sound still to be recorded.</summary>
    double pendingFrames;

    public SoundRecorder(string path)
    {
        file = new WavFile(path);
        musicFile = new WavFile(Path.ChangeExtension(path, "music.wav"));
        effectsFile = new WavFile(Path.ChangeExtension(path, "effects.wav"));
        ambienceFile = new WavFile(Path.ChangeExtension(path, "ambience.wav"));
    }

    public SoundReport Report { get; } = new();

    /// <summary>The music during the fight.</summary>
    public SoundFingerprint MusicFingerprint { get; } = new(framesPerMoment: 1);

    /// <summary>The continuous part of the ambience, without single calls and cries.</summary>
    public SoundFingerprint AmbienceFingerprint { get; } = new(framesPerMoment: 60);

    static bool IsFight => GameController.Instance.Exists();
    static bool IsVictory => IsFight && GameController.Instance.IsTeamWon(UnitTeam.Left);

    /// <summary>Records the sound for this much game time.</summary>
    public void Record(double seconds)
    {
        // sounds load in real time, which passes more slowly than game time
        while (!MixerAudioPlayer.LoadingTask.Wait(1))
            Worker.RunPending();

        pendingFrames += seconds * Mixer.SampleRate;
        for (; pendingFrames >= Block; pendingFrames -= Block)
            RecordBlock();
    }

    void RecordBlock()
    {
        Array.Clear(music);
        Array.Clear(effects);
        Array.Clear(ambience);

        Mixer.Listener = this;
        Mixer.Mix(sound);
        Mixer.Listener = null;

        file.Write(sound);
        musicFile.Write(music);
        effectsFile.Write(effects);
        ambienceFile.Write(ambience);

        if (IsFight && GameController.Instance.IsInProgress)
            MusicFingerprint.Process(music);

        Report.Process(sound, music, effects, ambience, playing.Values.Count(it => it.IsHeard), IsFight, IsVictory);

        foreach (var (voice, clip) in playing.Where(it => it.Value.IsOver).ToList())
        {
            playing.Remove(voice);
            Report.Add(clip);
        }
    }

    public void Receive(Voice voice, ReadOnlySpan<float> sound, int start)
    {
        bool isMusic = voice.Source.Group == AudioPlayer.MusicGroup;
        bool isAmbience = voice.Source.Group == SoundManager.AmbientSoundGroup;
        float[] part = effects;
        if (isMusic)
            part = music;
        else if (isAmbience)
            part = ambience;

        var stem = part.AsSpan(start, sound.Length);
        for (int i = 0; i < sound.Length; i++)
            stem[i] += sound[i];

        if (isMusic)
        {
            Report.AddTune(voice, voice.Clip.Name);
            return;
        }

        if (isAmbience && voice.Loops)
            AmbienceFingerprint.Process(sound);

        if (playing.TryGetValue(voice, out var clip))
        {
            clip.Process(sound);
            return;
        }

        clip = new PlayedClip(voice, Report.Seconds);
        clip.Process(sound);
        playing.Add(voice, clip);

        foreach (var other in playing.Values.Where(it => it.WasReplacedBy(voice)))
            other.SetCutBy(clip);
    }

    public void Dispose()
    {
        file.Dispose();
        musicFile.Dispose();
        effectsFile.Dispose();
        ambienceFile.Dispose();
    }
}
