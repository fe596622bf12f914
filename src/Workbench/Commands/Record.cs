using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Records what a player would hear, and prints what is wrong with it.</summary>
static class Record
{
    /// <summary>Covers the first start and the first fights.</summary>
    const double JourneySeconds = 600;

    const double MaxFightSeconds = 420;
    const double SecondsAfterFight = 15;

    const int Seed = 3;

    /// <summary>The most fights per set to find one that is won, since a victory has its own sound.</summary>
    const int MaxTries = 20;

    /// <summary>The mission that is recorded in each set: after the lessons, and before the boss.</summary>
    const int MissionInSet = 3;

    /// <summary>Decibels by which sets must differ. The same music in another key differs by 2, other music by 3.</summary>
    const double MinDifference = 2.5;

    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args)
    {
        if (args is ["sets", var setsFolder])
            return RecordSets(setsFolder) ? 0 : 1;

        double seconds = JourneySeconds;
        bool isFight = args is ["fight", _, _];
        bool isJourney = args is ["journey", _];
        if (args is ["journey", _, var length])
            isJourney = double.TryParse(length, CultureInfo.InvariantCulture, out seconds) && seconds > 0;

        if (!isFight && !isJourney)
            return null;

        // before the recorder empties an existing file
        int missionId = 0;
        if (isFight && !TryParseMission(args[1], out missionId))
            return null;

        string file = OutputPath.GetFile(isFight ? args[2] : args[1]);
        using var recorder = new SoundRecorder(file);
        return TempDataFolder.Use(() =>
        {
            if (isFight)
                RecordFight(missionId, recorder);
            else
                Journey.Record(recorder, seconds);

            return recorder.Report.PrintAndCheck() ? 0 : 1;
        });
    }

    /// <returns>false if there is no mission with this number</returns>
    static bool TryParseMission(string number, out int id)
    {
        FreshStart.Reset();
        FreshStart.LoadConfig();
        return int.TryParse(number, CultureInfo.InvariantCulture, out id) && MissionsStorage.Instance.Missions.ContainsKey(id);
    }

    /// <summary>Records a fight in each set. Returns false if anything is off.</summary>
    static bool RecordSets(string folder)
    {
        folder = OutputPath.CreateFolder(folder);

        bool isGood = true;
        var sets = new List<(string Name, SoundFingerprint Music, SoundFingerprint Ambience)>();
        int last = 1;
        for (int set = 1; set <= last; set++)
        {
            using var recorder = new SoundRecorder(Path.Combine(folder, $"set{set}.wav"));

            int id = 100 * set + MissionInSet;
            last = TempDataFolder.Use(() =>
            {
                RecordFight(id, recorder, FindWinningSeed(id));
                // the missions weren't loaded before
                return MissionsStorage.Instance.Missions.Values.Max(it => it.SetId);
            });
            isGood &= recorder.Report.PrintAndCheck();
            Console.WriteLine();
            sets.Add(($"set {set}", recorder.MusicFingerprint, recorder.AmbienceFingerprint));
        }

        isGood &= CheckDifferences("music", [.. sets.Select(it => (it.Name, it.Music))]);
        isGood &= CheckDifferences("ambience", [.. sets.Select(it => (it.Name, it.Ambience))]);
        return isGood;
    }

    /// <summary>Prints the most similar recording for each. Returns false if two are alike.</summary>
    internal static bool CheckDifferences(string part, IReadOnlyList<(string Name, SoundFingerprint Print)> all)
    {
        bool isGood = true;
        foreach (var (name, fingerprint) in all)
        {
            var others = all.Where(it => it.Print != fingerprint).AsParallel();
            var distances = others.Select(it => (it.Name, Decibels: SoundFingerprint.Compare(fingerprint, it.Print)));
            var (nearest, decibels) = distances.MinBy(it => it.Decibels);
            bool isAlike = decibels < MinDifference;
            isGood &= !isAlike;
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{part} of {name}: {decibels:0.0} dB from that of {nearest}{(isAlike ? ", too similar  off" : "")}"));
        }

        return isGood;
    }

    /// <summary>
    /// Returns a seed that wins the mission, or <see cref="Seed"/> if none is found. Then the sound of the victory isn't checked.
    /// </summary>
    static int FindWinningSeed(int id)
    {
        WholeGame.Start();
        var mission = MissionsStorage.Instance.Missions[id];
        var plan = MissionPlan.ForMission(mission);
        return Enumerable.Range(Seed, MaxTries)
            .FirstOrDefault(seed => Fight.Run(mission, plan, CardPlayer.Policy.Quick, seed).IsWon, Seed);
    }

    static void RecordFight(int id, SoundRecorder recorder, int seed = Seed)
    {
        WholeGame.Start();
        var mission = MissionsStorage.Instance.Missions[id];
        var plan = MissionPlan.ForMission(mission);
        Fight.Prepare(mission, plan, seed);
        // the curtain does this in the game
        SoundManager.Instance!.FadeOutMaster(duration: 0);

        Scene.Load("Battle");
        // the scene is loaded at the end of the first frame, and starts in the second
        PlayFrame(recorder);
        PlayFrame(recorder);

        var battle = GameController.Instance;
        new CardPlayer(battle, CardPlayer.Policy.Quick, plan.Deck, seed).Start();

        double end = Clock.Unscaled + MaxFightSeconds;
        while (Clock.Unscaled < end && battle.IsInProgress)
            PlayFrame(recorder);

        end = Clock.Unscaled + SecondsAfterFight;
        while (Clock.Unscaled < end)
            PlayFrame(recorder);

        Console.WriteLine($"mission {id}, {(battle.IsTeamWon(UnitTeam.Left) ? "won" : "not won")}, {plan}");
    }

    static void PlayFrame(SoundRecorder recorder)
    {
        Frame.Run(Clock.StepLength);
        recorder.Record(Clock.StepLength);
    }
}
