using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Plays a main wave round and round, and after the mission's time a final one.</summary>
public abstract partial class Spawner
{
    /// <summary>In seconds, for a wave that lacks one.</summary>
    const int UsualPause = 5;

    List<DeckItem> mainWave = [];
    List<DeckItem> finalWave = [];
    int missionTime = -1;
    bool haveWavesBegun;

    /// <summary>The main wave begins anew.</summary>
    public event Action WaveRestarting = delegate { };

    public IReadOnlyList<DeckItem> CurrentWave => mainWave;
    public int CurrentCardIndex { get; private set; }

    /// <summary>A spawner that never played waves, like the door of the bus, is stopped too, but people still come from it.</summary>
    public bool HaveWavesEnded => haveWavesBegun && IsStopped;

    /// <summary>Holds the wave at its beginning.</summary>
    public bool FreezeOnFirstCard { get; set; }

    /// <summary>Seconds from the beginning of the final wave to its first creature; 0 without such a wave.</summary>
    public int FinalWavePrepareTime => SecondsOf(finalWave.TakeWhile(static it => it.Type == DeckItem.ItemType.Delay));

    public int SecondsFromStartToFinalWave => finalWave.Count == 0 ? int.MaxValue : missionTime + FinalWavePrepareTime;

    public int GetCurrentWaveSpawnTime => SecondsOf(mainWave);

    static bool FinalWaveLoops => GameController.Instance.BattleMode.FinalWaveLoops;

    /// <summary>The next unit of a wave is due; the spawner knows where it appears.</summary>
    protected virtual void AutoSpawn(Options options) { }

    /// <param name="missionTimeSeconds">until the final wave; 0 is one round of the main wave</param>
    public void InitWaves(string main, int missionTimeSeconds, string final)
    {
        mainWave = ParseLoop(main);
        finalWave = FinalWaveLoops ? ParseLoop(final) : ParseDeckFromString(final);
        missionTime = finalWave.Count > 0 && missionTimeSeconds == 0 ? SecondsOf(mainWave) : missionTimeSeconds;
    }

    /// <summary>For developers: one wave, which waits for <see cref="Restart"/>.</summary>
    public void InitWithDeckString(string text)
    {
        InitWaves(text, -1, "");
        State = SpawnerState.Stopped;
    }

    static List<DeckItem> ParseLoop(string text)
    {
        var wave = ParseDeckFromString(text);
        if (!IsTimeless(wave))
            return wave;
        Log.Warning("A wave needs time to pass: " + text);
        return [.. wave, DeckItem.Delay(UsualPause - SecondsOf(wave))];
    }

    /// <summary>The waves, in fixed steps, for as long as the spawner lives.</summary>
    protected IEnumerator<float> CoMain()
    {
        while (true)
        {
            while (State == SpawnerState.Stopped)
                yield return Timing.WaitForFrame;
            State = SpawnerState.Active;
            haveWavesBegun = true;
            double finalWaveStart = finalWave.Count > 0 ? Clock.Fixed + missionTime : double.PositiveInfinity;
            var loop = CoLoop();
            while (State == SpawnerState.Active && IsBefore(finalWaveStart) && loop.MoveNext())
                yield return loop.Current;
            if (State == SpawnerState.Active && finalWave.Count > 0)
                yield return Timing.WaitFor(CoFinalWave(FinalWaveLoops));
            // A listener that stopped it may have started it again in the same step.
            if (State != SpawnerState.Starting)
                Stop();
        }
    }

    /// <summary>No longer stepped once the spawner has stopped, or the final wave has come.</summary>
    IEnumerator<float> CoLoop()
    {
        while (mainWave.Count == 0)
            yield return Timing.WaitForFrame;
        CurrentCardIndex = 0;
        double from = Clock.Fixed;
        while (State == SpawnerState.Active)
        {
            if (CurrentCardIndex == 0 && FreezeOnFirstCard)
            {
                yield return Timing.WaitForFrame;
                from = Clock.Fixed;
                continue;
            }
            var card = mainWave[CurrentCardIndex];
            if (card.Type == DeckItem.ItemType.Creature)
            {
                AutoSpawn(new Options(card.CreatureType, 0, 0, card.Level));
            }
            else
            {
                // Each pause counts from the end of the last one, not from the step that noticed it.
                from += card.DelaySec;
                while (IsBefore(from))
                    yield return Timing.WaitForFrame;
            }
            if (++CurrentCardIndex < mainWave.Count)
                continue;
            CurrentCardIndex = 0;
            WaveRestarting();
        }
    }

    IEnumerator<float> CoFinalWave(bool loops)
    {
        double from = Clock.Fixed;
        do
        {
            foreach (var card in finalWave)
            {
                if (State != SpawnerState.Active)
                    yield break;
                if (card.Type == DeckItem.ItemType.Creature)
                    AutoSpawn(new Options(card.CreatureType, 0, 0, card.Level) { FromFinalWave = true });
                from += card.DelaySec;
                while (State == SpawnerState.Active && IsBefore(from))
                    yield return Timing.WaitForFrame;
            }
        }
        while (loops);
    }

    static bool IsBefore(double time) => Clock.Fixed < time - Clock.Rounding;
}
