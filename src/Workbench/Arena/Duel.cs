using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>An arena fight without a window.</summary>
static class Duel
{
    /// <summary>Longer fights count as endless.</summary>
    const double MaxSeconds = 300;

    /// <returns>whether the left deck won; null if the fight didn't end, which is also logged as an error</returns>
    public static bool? Run(GridDeck left, GridDeck right, int seed)
    {
        Frame.Reset();
        GameController.Seed = seed;

        var rival = new PVPEnemy("rival", "Rival", ToServerUnits(right), PaintManager.Default, [], AlreadyDefeated: false);
        var settings = new PVPBattleSettings(
            PVPBattleSettings.BattleMode.User, ToServerUnits(left), [rival], instaPromoteWins: -1, currentLeague: 1);
        GameController.Settings.SetPVP(settings, isTestBattle: true);

        var battle = new SceneObject("battle").Add<GameController>();
        while (battle.IsInProgress && battle.BattleDuration < MaxSeconds)
            Frame.Run(Clock.MaxFrameSeconds);

        bool? isWon = battle.IsInProgress ? null : battle.IsTeamWon(UnitTeam.Left);
        if (isWon == null)
        {
            var remainingUnits = battle.UnitRegister.Units.Select(it => $"{it.Team} {it.CreatureType} at {it.XZ:0}");
            Log.Error($"A fight didn't end. On the road: {string.Join(", ", remainingUnits)}");
        }

        Frame.Reset();
        return isWon;
    }

    /// <summary>Returns the deck's units as the game receives them from the service.</summary>
    public static List<ServerUnit> ToServerUnits(GridDeck deck) =>
    [
        .. deck.GetUnits().Select(it => new ServerUnit((CreatureType)it.Type, it.Cell, it.Skin)
        {
            UnitLevel = it.Level,
            HealthBonus = it.Health,
            AttackBonus = it.Attack,
            LuckBonus = it.Luck,
            HasSpecialPower = it.HasPower,
        }),
    ];
}
