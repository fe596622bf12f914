using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>
/// Travels from the first mission to the last, without fights, and says how rich, strong and far a player is at the end of each set. This
/// is how prices and rewards are balanced.
/// </summary>
static class Campaign
{
    /// <summary>Every third battle repeats a mission for its stars.</summary>
    const int FirstWinsPerReplay = 2;

    public static int? Run(string[] words)
    {
        if (words.Length > 0)
            return null;
        var folder = Directory.CreateTempSubdirectory("skelmoor-campaign");
        try
        {
            var content = GameContent.Load();
            return Travel(new Traveller(folder.FullName)) && content.Errors == 0 ? 0 : 1;
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <summary>False if he gets stuck.</summary>
    static bool Travel(Traveller traveller)
    {
        Console.WriteLine("set  rank  stars  bus  deck  planned   coins  items  batteries  battles  fuel");
        foreach (int set in SetManager.AllVisibleSetsIds)
        {
            if (!EarnStars(traveller, () => SetManager.IsSetUnlocked(set), $"Set {set}") || !Play(set, traveller))
                return false;
            Report(set, traveller);
        }
        return true;
    }

    static bool Play(int set, Traveller traveller)
    {
        traveller.Enter(set);
        int visits = 0;
        foreach (var mission in InOrder(set))
        {
            if (!EarnStars(traveller, () => !MissionsStorage.IsMissionLocked(mission), $"Mission {mission.Id}"))
                return false;
            traveller.Visit(mission);
            if (++visits % FirstWinsPerReplay == 0)
                TryReplay(traveller);
        }
        return true;
    }

    /// <summary>Goes back for stars until something opens. False if there aren't enough.</summary>
    static bool EarnStars(Traveller traveller, Func<bool> isOpen, string name)
    {
        while (!isOpen())
        {
            if (TryReplay(traveller))
                continue;
            Console.WriteLine($"{name} never opens.");
            return false;
        }
        return true;
    }

    /// <summary>The side missions come after the fifth and the ninth.</summary>
    static IEnumerable<MissionInfo> InOrder(int set)
    {
        var main = SetCheck.MainMissionsOf(set);
        var side = SetCheck.MissionsOf(set).Except(main).ToList();
        int[] order = [.. main.Take(5), side[0], .. main.Skip(5).Take(4), side[1], .. main.Skip(9)];
        return order.Select(static id => MissionsStorage.Instance.Missions[id]);
    }

    /// <summary>The latest mission of this set that still has stars to give. False if none has.</summary>
    static bool TryReplay(Traveller traveller)
    {
        var missions = MissionsStorage.Instance;
        int id = TilesStorage.Instance.GetMissions(SetManager.Instance.ActiveSet)
            .LastOrDefault(id => missions[id] is { Wins: > 0, Stars: < MissionsStorage.MaxStars });
        if (id == 0)
            return false;
        traveller.Win(missions.Missions[id]);
        return true;
    }

    static void Report(int set, Traveller traveller)
    {
        var planned = MissionPlan.Of(MissionsStorage.Instance.Missions[SetCheck.MainMissionsOf(set)[^1]]);
        var wallet = MoneyManager.Instance;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{set,3}{RankStorage.Instance.PlayerLevel,6}{StarsManager.Instance.Stars,7}{BusManager.Instance.Level,5}"
            + $"{traveller.DeckLevel,6:0.0}{planned.Level,9}{wallet.Coins,8}{ItemStorage.Instance.AvailableItemsCount,7}{wallet.Prem,11}"
            + $"{traveller.Battles,9}{traveller.FuelUsed,6}"));
    }
}
