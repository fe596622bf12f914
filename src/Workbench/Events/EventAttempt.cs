using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>A battle of a weekly event, played to its end by an experienced player.</summary>
readonly record struct EventAttempt(int Score, double Seconds)
{
    const double MaxSeconds = 20 * 60;
    const int FramesBetweenChecks = 20;

    /// <param name="crew">people to place, in events with placing; null for everybody</param>
    public static EventAttempt Play(
        GameController battle, int seed, CardPlayer.Policy policy = CardPlayer.Policy.Quick, IReadOnlyList<CreatureType>? crew = null)
    {
        var mode = (BaseEventController)battle.BattleMode;
        // without cards if units are placed between the waves
        var cards = mode.IsWaveByWaveGameplay ? [] : mode.Deck.Where(UnitsManager.Instance.IsUnitOwned);
        // all players act equally fast, and only differ in their choices
        var player = new CardPlayer(battle, policy, [.. cards], seed, new CardHand(battle)) { AllowedPeople = crew };
        player.Start();

        double startTime = Clock.Unscaled;
        while (battle.IsInProgress && Clock.Unscaled - startTime < MaxSeconds)
        {
            Frame.Run(Clock.MaxFrameSeconds);
            if (Clock.Frame % FramesBetweenChecks == 0 && mode is WaveEventController { Waves: { } waves })
                player.PlaceUnitsAndStartWave(waves);
        }

        if (battle.IsInProgress)
        {
            var unitsLeft = battle.UnitRegister.Units.Select(it => $"{it.CreatureType}@{it.XZ.X:0},{it.XZ.Y:0}");
            Log.Error($"{mode.Id}: a battle didn't end, with these units on the road: {string.Join(' ', unitsLeft)}");
        }

        return new(mode.ScoreInCurrentBattle, Clock.Unscaled - startTime);
    }
}
