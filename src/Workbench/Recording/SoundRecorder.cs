using System.Runtime.InteropServices;
using Skelmoor.Audio;

namespace Skelmoor.Workbench;

/// <summary>
/// Takes the place of the sound device: after each frame it asks the mixer for as much sound. It writes all into one file, and music,
/// effects and landscape into one each.
/// </summary>
sealed class SoundRecorder : IMixListener, IDisposable
{
    /// <summary>Frames of sound that are taken at a time: 10 ms.</summary>
    const int Block = Mixer.Rate / 100;

    readonly WavFile file, musicFile, effectsFile, placeFile;
    readonly Dictionary<Voice, PlayedClip> playing = [];
    readonly float[] sound = new float[Block * 2], music = new float[Block * 2];
    readonly float[] effects = new float[Block * 2], place = new float[Block * 2];

    /// <summary>Frames of sound that are still to be taken.</summary>
    double owed;

    public SoundRecorder(string path)
    {
        file = new WavFile(path);
        musicFile = new WavFile(Path.ChangeExtension(path, "music.wav"));
        effectsFile = new WavFile(Path.ChangeExtension(path, "effects.wav"));
        placeFile = new WavFile(Path.ChangeExtension(path, "place.wav"));
    }

    public SoundReport Report { get; } = new();

    /// <summary>The music that is played while the fight goes on.</summary>
    public SoundPrint Band { get; } = new(framesInMoment: 1);

    /// <summary>What the landscape sounds like, without single calls and cries.</summary>
    public SoundPrint Land { get; } = new(framesInMoment: 60);

    static bool IsFight => GameController.Instance.Exists();
    static bool IsVictory => IsFight && GameController.Instance.IsTeamWon(UnitTeam.Left);

    /// <summary>Records the sound of the time by which the game has moved on.</summary>
    public void Take(double seconds)
    {
        while (!MixerAudioPlayer.Reading.Wait(1))
            Worker.CatchUp();
        owed += seconds * Mixer.Rate;
        for (; owed >= Block; owed -= Block)
            TakeBlock();
    }

    void TakeBlock()
    {
        Array.Clear(music);
        Array.Clear(effects);
        Array.Clear(place);
        Mixer.Listener = this;
        Mixer.Mix(sound);
        Mixer.Listener = null;
        file.Write(sound);
        musicFile.Write(music);
        effectsFile.Write(effects);
        placeFile.Write(place);
        if (IsFight && GameController.Instance.BattleState == GameController.BattleStateEnum.InProgress)
            Band.Hear(music);
        Report.Hear(sound, music, effects, place, playing.Values.Count(static it => it.IsHeard), IsFight, IsVictory);
        foreach (var (voice, clip) in playing.Where(static it => it.Value.IsOver).ToList())
        {
            playing.Remove(voice);
            Report.Add(clip);
        }
    }

    public void Hear(Voice voice, ReadOnlySpan<float> sound, int at)
    {
        bool isMusic = voice.Source.Group == AudioPlayer.MusicGroup;
        bool isPlace = voice.Source.Group == SoundManager.PlaceSoundGroup;
        float[] part = effects;
        if (isMusic)
            part = music;
        else if (isPlace)
            part = place;
        var stem = part.AsSpan(at, sound.Length);
        for (int i = 0; i < sound.Length; i++)
            stem[i] += sound[i];
        if (isMusic)
        {
            Report.HearTune(voice, voice.Clip.Name);
            return;
        }
        if (isPlace && voice.Loops)
            Land.Hear(sound);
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
        placeFile.Dispose();
    }
}
