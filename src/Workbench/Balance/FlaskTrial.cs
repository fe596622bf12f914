using System.Collections.Concurrent;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// What a flask in each fight adds to the ordinary player's wins and third stars, in percent points: it should help, but not decide. His
/// cards lack a level, since nothing could add much where nearly everybody wins.
/// </summary>
/// <param name="IsAtOnce">whether it is drunk in the first second, not when the fight gets hard</param>
sealed record FlaskTrial(BuffManager.Type Flask, bool IsAtOnce, Measured Wins, Measured ThirdStars)
{
    const int LevelsShort = 1, Seeds = 12;

    static readonly Band wins = new(double.NegativeInfinity, 10), thirdStars = new(double.NegativeInfinity, 15);

    public static async Task<FlaskTrial[]> Measure(FightCrew crew, IReadOnlyList<MissionInfo> missions, int firstSeed)
    {
        if (missions.Count == 0)
            return [];
        // the same for all of them
        var without = new ConcurrentDictionary<int, Task<Score[]>>();
        var trials = new[] { true, false }.SelectMany(isAtOnce => BuffManager.All.Select(flask =>
            Doubt.MeasureTwice(times => Try(flask, isAtOnce, times), static it => it.Wins.IsRight && it.ThirdStars.IsRight)));
        return await Task.WhenAll(trials);

        async Task<FlaskTrial> Try(BuffManager.Type flask, bool isAtOnce, int times)
        {
            var before = await without.GetOrAdd(times, _ => Fight(BuffManager.Type.None, isAtOnce, times));
            var with = await Fight(flask, isAtOnce, times);
            return new FlaskTrial(flask, isAtOnce, WinShare.Of(with).MoreThan(WinShare.Of(before), wins),
                WinShare.OfThirdStars(with).MoreThan(WinShare.OfThirdStars(before), thirdStars));
        }

        Task<Score[]> Fight(BuffManager.Type flask, bool isAtOnce, int times) => Task.WhenAll(missions.Select(it => Score.Measure(crew, it,
            MissionPlan.ForRoad(it).ShortBy(LevelsShort) with { Flask = flask, DrinksAtOnce = isAtOnce },
            CardPlayer.Policy.Ordinary, firstSeed, Seeds * times)));
    }
}
