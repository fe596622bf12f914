using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// Makes all random choices for rewards. Important ones use saved sequences, so that restarting the game doesn't change the result.
/// </summary>
public sealed class DropManager : ISaveable
{
    /// <summary>The random sequences. None has no numbers, and Common is new in every run.</summary>
    public enum RandomSeed { None, Common, PackRewards, Roulette, Craft, LegBoxRewards, StarsRoad, SeasonalEventBoxRewards }

    readonly Dictionary<RandomSeed, SubtractiveRandom> randomGenerators = [];

    public static DropManager Instance { get; } = new();

    static IEnumerable<RandomSeed> SavedSeeds => Enum.GetValues<RandomSeed>().Where(IsSaved);

    public DropManager() => CleanupBeforeOnLoad();

    /// <summary>Returns a random candidate by weight, or the last one if all weights are 0.</summary>
    public static T? GenerateDrop<T>(int count, Func<int, T> dropFunc, Func<int, int> weightFunc) =>
        Instance.GenerateBySeed(count, dropFunc, weightFunc, RandomSeed.Common);

    /// <inheritdoc cref="GenerateDrop"/>
    public T? GenerateBySeed<T>(int count, Func<int, T> dropFunc, Func<int, int> weightFunc, RandomSeed seed)
    {
        if (count == 0)
            return default;

        int total = 0;
        for (int i = 0; i < count; i++)
            total += weightFunc(i);

        int remainingWeight = RandomInt(0, total, seed);
        for (int i = 0; i < count; i++)
        {
            remainingWeight -= weightFunc(i);
            if (remainingWeight < 0)
                return dropFunc(i);
        }

        return dropFunc(count - 1);
    }

    /// <summary>Returns a whole number from min to max - 1.</summary>
    public int RandomInt(int min, int max, RandomSeed seed) => randomGenerators[seed].Next(min, max);

    public float RandomFloat(float min, float max, RandomSeed seed) =>
        (float)(randomGenerators[seed].NextDouble() * ((double)max - min) + min);

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        foreach (var (seed, generator) in randomGenerators.Where(it => IsSaved(it.Key)))
            saverServer.SaveItem(GetSaveKey(seed), Convert.ToBase64String(generator.Write()));
    }

    public void CleanupBeforeOnLoad() => Reset(GameRandom.Shared.Next());

    /// <summary>Resets all sequences. The same save and seed then give the same rewards.</summary>
    internal void Reset(int seed)
    {
        randomGenerators.Clear();
        randomGenerators[RandomSeed.Common] = new SubtractiveRandom(seed);
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        foreach (var seed in SavedSeeds)
        {
            string? state = loaderServer.LoadItem(GetSaveKey(seed), (string?)null);
            randomGenerators[seed] = state == null
                ? new SubtractiveRandom(RandomInt(0, int.MaxValue, RandomSeed.Common))
                : SubtractiveRandom.Read(Convert.FromBase64String(state));
        }
    }

    static bool IsSaved(RandomSeed seed) => seed > RandomSeed.Common;

    static string GetSaveKey(RandomSeed seed) => "DropManager.Random." + seed;
}
