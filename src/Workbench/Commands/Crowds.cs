using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Fights a mission a few times, and takes a screenshot of each fight at its most crowded, to show whether the crowd is readable.
/// </summary>
static class Crowds
{
    const int Width = 1280, Height = 720;
    const int FramesBetweenLooks = 12;
    const double LongestFightSeconds = 240;

    /// <summary>The distance within which the pictures of two units may overlap.</summary>
    const float Near = 60;

    public static int? Run(string[] words)
    {
        int fights = 3;
        bool hasCount = words.Length == 3 && int.TryParse(words[2], CultureInfo.InvariantCulture, out fights) && fights > 0;
        if (words.Length != 2 && !hasCount)
            return null;
        if (!Shot.Begin(Width, Height))
            return 1;
        string page = "crowd:" + words[0];
        if (!Gallery.PageNames.Contains(page))
        {
            Console.Error.WriteLine($"The gallery has no page \"{page}\".");
            return 2;
        }
        string folder = Directory.CreateDirectory(words[1]).FullName;
        for (int seed = 1; seed <= fights; seed++)
            KeepFullest(page, seed, Path.Combine(folder, $"{words[0]}-{seed}.png"));
        return 0;
    }

    static void KeepFullest(string page, int seed, string file)
    {
        Shot.BeginAnew(Width, Height);
        GameController.Seed = seed;
        Gallery.Start(page, isBare: true);
        Pixels? fullest = null;
        int most = 0;
        double seconds = 0, secondsOfFullest = 0;
        var faces = new FaceCount();
        var numbers = new NumberCount();
        for (int frame = 1; seconds < LongestFightSeconds && !IsOver; frame++)
        {
            Frame.Run(Clock.StepLength);
            seconds += Clock.StepLength;
            if (frame % FramesBetweenLooks != 0)
                continue;
            faces.Look();
            numbers.Look();
            int pairs = CountPairsOfFoes();
            if (pairs <= most)
                continue;
            most = pairs;
            fullest = Pictures.Take();
            secondsOfFullest = seconds;
        }
        fullest?.Save(file);
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{file}  after {secondsOfFullest:0} s, {most} pairs of foes; {faces}; {numbers}"));
    }

    static bool IsOver => GameController.Instance.BattleState != GameController.BattleStateEnum.InProgress;

    /// <summary>Counts pairs of opponents who are near each other, without units behind the barricade.</summary>
    static int CountPairsOfFoes()
    {
        var places = FaceCount.OnRoad.ToLookup(static it => it.Team, static it => it.XZ.X);
        var enemies = places[UnitTeam.Right];
        return places[UnitTeam.Left].Sum(person => enemies.Count(enemy => MathF.Abs(enemy - person) < Near));
    }
}
