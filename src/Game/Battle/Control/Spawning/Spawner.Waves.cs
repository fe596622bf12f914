using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Repeats a main wave for the mission's time, and then plays a final one.</summary>
public abstract partial class Spawner
{
    /// <summary>The default pause for a wave that has none.</summary>
    const int DefaultPauseSeconds = 5;

    List<DeckItem> mainWave = [];
    List<DeckItem> finalWave = [];

    /// <summary>For waves without a final one, which repeat the main wave until the spawner is stopped.</summary>
    protected const int NoMissionTime = -1;

    /// <summary>Seconds from the start of the main wave to that of the final one. Unused if there is no final wave.</summary>
    int secondsToFinalWave = NoMissionTime;
    bool haveWavesBegun;

    /// <summary>Raised when the main wave starts again.</summary>
    public event Action WaveRestarting = delegate { };

    public IReadOnlyList<DeckItem> CurrentWave => mainWave;

    /// <summary>Index of the current entry in <see cref="CurrentWave"/>. The entries, units and delays, are called cards.</summary>
    public int CurrentCardIndex { get; private set; }

    /// <summary>Whether the waves have begun and are all over. Never true for a spawner without waves, such as the bus door.</summary>
    public virtual bool HaveWavesEnded => haveWavesBegun && IsStopped;

    /// <summary>Whether a cutscene repeats the main wave in place of this spawner.</summary>
    public bool IsWavePlayedByCutscene { get; set; }

    /// <summary>Records that a cutscene has played the last wave in place of this spawner.</summary>
    public void EndWavesOfCutscene() => haveWavesBegun = true;

    /// <summary>Whether the main wave repeats until the base is destroyed, because there is no final one.</summary>
    public bool HasEndlessWave => IsWavePlayedByCutscene || haveWavesBegun && mainWave.Count > 0 && finalWave.Count == 0;

    /// <summary>Pauses the wave at its start.</summary>
    public bool FreezeOnFirstCard { get; set; }

    /// <summary>Seconds from the start of the final wave to its first creature; 0 if there is no final wave.</summary>
    public int FinalWavePrepareTime => GetSeconds(finalWave.TakeWhile(it => it.Type == DeckItem.ItemType.Delay));

    /// <summary>Seconds until the first creature of the final wave; <see cref="int.MaxValue"/> if there is no final wave.</summary>
    public int SecondsFromStartToFinalWave => finalWave.Count == 0 ? int.MaxValue : secondsToFinalWave + FinalWavePrepareTime;

    /// <summary>Duration of one round of the main wave, in seconds.</summary>
    public int GetCurrentWaveSpawnTime => GetSeconds(mainWave);

    static bool FinalWaveLoops => GameController.Instance.BattleMode.FinalWaveLoops;

    /// <summary>Spawns the next unit of a wave. Each kind of spawner decides where its units appear.</summary>
    protected virtual void AutoSpawn(Options options) { }

    /// <param name="missionTimeSeconds">until the final wave, if there is one; 0 for one round of the main wave</param>
    public void InitWaves(string main, int missionTimeSeconds, string final)
    {
        mainWave = ParseLoop(main);
        finalWave = FinalWaveLoops ? ParseLoop(final) : ParseDeckFromString(final);
        secondsToFinalWave = finalWave.Count > 0 && missionTimeSeconds == 0 ? GetSeconds(mainWave) : missionTimeSeconds;
    }

    /// <summary>Sets a single wave, which starts at <see cref="Restart"/>. For developers.</summary>
    public void InitWithDeckString(string text)
    {
        InitWaves(text, NoMissionTime, final: "");
        State = SpawnerState.Stopped;
    }

    static List<DeckItem> ParseLoop(string text)
    {
        var wave = ParseDeckFromString(text);
        if (!HasNoPause(wave))
            return wave;

        Log.Warning("A repeated wave needs a pause: " + text);
        // Negative pauses in the text may add up to less than 0.
        return [.. wave, DeckItem.Delay(DefaultPauseSeconds - GetSeconds(wave))];
    }

    /// <summary>Plays the waves in fixed steps, as long as the spawner lives.</summary>
    protected IEnumerator<float> CoMain()
    {
        while (true)
        {
            while (State == SpawnerState.Stopped)
                yield return Timing.WaitForFrame;

            State = SpawnerState.Active;
            haveWavesBegun = true;

            double finalWaveStart = finalWave.Count > 0 ? Clock.Fixed + secondsToFinalWave : double.PositiveInfinity;
            var loop = CoLoop();
            while (State == SpawnerState.Active && !Clock.HasReached(finalWaveStart) && loop.MoveNext())
                yield return loop.Current;

            if (State == SpawnerState.Active && finalWave.Count > 0)
                yield return Timing.WaitFor(CoFinalWave(FinalWaveLoops));

            // A listener that stopped the spawner may have restarted it in the same step.
            if (State != SpawnerState.Starting)
                Stop();
        }
    }

    /// <summary>Repeats the main wave until the caller stops.</summary>
    IEnumerator<float> CoLoop()
    {
        while (mainWave.Count == 0)
            yield return Timing.WaitForFrame;

        CurrentCardIndex = 0;
        double nextCardTime = Clock.Fixed;
        while (State == SpawnerState.Active)
        {
            if (CurrentCardIndex == 0 && FreezeOnFirstCard)
            {
                yield return Timing.WaitForFrame;
                nextCardTime = Clock.Fixed;
                continue;
            }

            var card = mainWave[CurrentCardIndex];
            if (card.Type == DeckItem.ItemType.Creature)
            {
                AutoSpawn(new Options(card.CreatureType, x: 0, z: 0, card.Level));
            }
            else
            {
                // Each pause starts at the end of the last one, not at the step that noticed it.
                nextCardTime += card.DelaySec;
                while (!Clock.HasReached(nextCardTime))
                    yield return Timing.WaitForFrame;
            }

            CurrentCardIndex++;
            if (CurrentCardIndex < mainWave.Count)
                continue;

            CurrentCardIndex = 0;
            WaveRestarting();
        }
    }

    IEnumerator<float> CoFinalWave(bool loops)
    {
        double nextCardTime = Clock.Fixed;
        do
        {
            foreach (var card in finalWave)
            {
                if (State != SpawnerState.Active)
                    yield break;

                if (card.Type == DeckItem.ItemType.Creature)
                    AutoSpawn(new Options(card.CreatureType, x: 0, z: 0, card.Level) { FromFinalWave = true });

                nextCardTime += card.DelaySec;
                while (State == SpawnerState.Active && !Clock.HasReached(nextCardTime))
                    yield return Timing.WaitForFrame;
            }
        }
        while (loops);
    }
}
