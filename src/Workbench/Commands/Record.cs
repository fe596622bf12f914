using System.Globalization;
using Skelmoor.Debugging;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>Writes what a player would hear into a file, and judges it.</summary>
static class Record
{
    /// <summary>So long a journey is recorded: a first start, and the first fights.</summary>
    const double UsualJourney = 600;

    /// <summary>A fight is followed until its result has been told.</summary>
    const double LongestFight = 420, AfterFight = 15;

    const int Seed = 3;

    public static int? Run(string[] words)
    {
        double seconds = UsualJourney;
        bool isFight = words is ["fight", _, _];
        if (!isFight && words is not ["journey", _]
            && !(words is ["journey", _, var length] && double.TryParse(length, CultureInfo.InvariantCulture, out seconds) && seconds > 0))
            return null;
        var folder = Directory.CreateTempSubdirectory("skelmoor-record");
        DataFolder.Path = folder.FullName;
        using var recorder = new SoundRecorder(words[isFight ? 2 : 1]);
        try
        {
            if (!isFight)
                Journey.Record(recorder, seconds);
            else if (!int.TryParse(words[1], CultureInfo.InvariantCulture, out int id) || !TryFight(id, recorder))
                return null;
            return recorder.Report.Print() ? 0 : 1;
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    static bool TryFight(int id, SoundRecorder recorder)
    {
        WholeGame.Start();
        if (!MissionsStorage.Instance.Missions.TryGetValue(id, out var mission))
            return false;
        var plan = MissionPlan.Of(mission);
        Fight.Prepare(mission, plan, Seed);
        // as behind the curtain that falls before it
        SoundManager.Instance!.FadeOutMaster(0);
        Scene.Load("Battle");
        Pass(recorder);
        Pass(recorder);
        var battle = GameController.Instance;
        _ = new CardPlayer(battle, CardPlayer.Policy.Plain, plan.Deck, Seed);
        double end = Clock.Unscaled + LongestFight;
        while (Clock.Unscaled < end && battle.BattleState == GameController.BattleStateEnum.InProgress)
            Pass(recorder);
        end = Clock.Unscaled + AfterFight;
        while (Clock.Unscaled < end)
            Pass(recorder);
        Console.WriteLine($"mission {id}, {(battle.IsTeamWon(UnitTeam.Left) ? "won" : "not won")}, {plan}");
        return true;
    }

    static void Pass(SoundRecorder recorder)
    {
        Frame.Run(Clock.StepLength);
        recorder.Take(Clock.StepLength);
    }
}
