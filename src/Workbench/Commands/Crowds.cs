using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Fights a mission a few times, and takes a screenshot of each fight at its most crowded, to show whether the crowd is readable.
/// </summary>
static class Crowds
{
    const int Width = 1280, Height = 720;
    const int FramesBetweenChecks = 12;
    const int DefaultFightCount = 3;
    const double MaxFightSeconds = 240;

    /// <summary>Units closer together than this may overlap on the screen.</summary>
    const float NearDistance = 60;

    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args)
    {
        if (args is not [var mission, var folder, .. var rest] || ReadFightCount(rest) is not { } fightCount)
            return null;

        folder = OutputPath.CreateFolder(folder);
        if (!Screenshot.StartInWindow(Width, Height))
            return 1;

        string page = "crowd:" + mission;
        if (!Gallery.PageNames.Contains(page))
        {
            Console.Error.WriteLine($"The gallery has no page \"{page}\".");
            return 2;
        }

        for (int seed = 1; seed <= fightCount; seed++)
            SaveMostCrowded(page, seed, Path.Combine(folder, $"{mission}-{seed}.png"));

        return 0;
    }

    /// <summary>Reads the optional number of fights; null if it is invalid.</summary>
    static int? ReadFightCount(string[] args)
    {
        if (args.Length == 0)
            return DefaultFightCount;

        bool isNumber = int.TryParse(args[0], CultureInfo.InvariantCulture, out int count);
        return isNumber && count > 0 && args.Length == 1 ? count : null;
    }

    static void SaveMostCrowded(string page, int seed, string file)
    {
        Screenshot.Restart(Width, Height);
        GameController.Seed = seed;
        Gallery.Start(page, isBarHidden: true);

        Pixels? fullestPicture = null;
        int mostPairs = 0;
        double seconds = 0, fullestSeconds = 0;
        var faces = new VisibleFaceCount();
        var numbers = new CoveredNumberCount();
        for (int frame = 1; seconds < MaxFightSeconds && GameController.Instance.IsInProgress; frame++)
        {
            Frame.Run(Clock.StepLength);
            seconds += Clock.StepLength;

            if (frame % FramesBetweenChecks != 0)
                continue;

            faces.Update();
            numbers.Update();

            int pairCount = CountClosePairs();
            if (pairCount <= mostPairs)
                continue;

            mostPairs = pairCount;
            fullestPicture = SceneRenderer.TakeScreenshot();
            fullestSeconds = seconds;
        }

        fullestPicture?.Save(file);
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{file}  after {fullestSeconds:0} s, with {mostPairs} pairs of opponents near each other; {faces}; {numbers}"));
    }

    /// <summary>Counts pairs of opponents who are near each other, except for units behind the barricade.</summary>
    static int CountClosePairs()
    {
        var positionsByTeam = VisibleFaceCount.UnitsOnRoad.ToLookup(it => it.Team, it => it.XZ.X);
        var enemyPositions = positionsByTeam[UnitTeam.Right];
        return positionsByTeam[UnitTeam.Left].Sum(person => enemyPositions.Count(enemy => MathF.Abs(enemy - person) < NearDistance));
    }
}
