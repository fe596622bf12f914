using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// Draws all that the player wins. Important draws have a saved sequence each, so that a restart doesn't change what they bring.
/// </summary>
public sealed class DropManager : ISaveable
{
    /// <summary>What is drawn for. None has no numbers, and Common has new ones in every run.</summary>
    public enum RandomSeed { None, Common, PackRewards, Roulette, Craft, LegBoxRewards, StarsRoad, SeasonalEventBoxRewards }

    readonly Dictionary<RandomSeed, SubtractiveRandom> randomGenerators = [];

    public static DropManager Instance { get; } = new();

    static IEnumerable<RandomSeed> SavedSeeds => Enum.GetValues<RandomSeed>().Where(static seed => seed > RandomSeed.Common);

    public DropManager() => CleanupBeforeOnLoad();

    /// <summary>Draws one of the candidates by weight. If none weighs anything, it is the last one.</summary>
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
        int left = RandomInt(0, total, seed);
        for (int i = 0; i < count; i++)
        {
            left -= weightFunc(i);
            if (left < 0)
                return dropFunc(i);
        }
        return dropFunc(count - 1);
    }

    /// <summary>Draws a whole number from min to max - 1.</summary>
    public int RandomInt(int min, int max, RandomSeed seed) => randomGenerators[seed].Next(min, max);

    public float RandomFloat(float min, float max, RandomSeed seed) =>
        (float)(randomGenerators[seed].NextDouble() * ((double)max - min) + min);

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        foreach (var (seed, generator) in randomGenerators.Where(static it => it.Key > RandomSeed.Common))
            saverServer.SaveItem(SaveKey(seed), Convert.ToBase64String(generator.Write()));
    }

    public void CleanupBeforeOnLoad() => StartAnew(Luck.Shared.Next());

    /// <summary>Forgets all sequences. If the same save is loaded next, the same seed gives the same draws.</summary>
    internal void StartAnew(int seed)
    {
        randomGenerators.Clear();
        randomGenerators[RandomSeed.Common] = new SubtractiveRandom(seed);
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        foreach (var seed in SavedSeeds)
        {
            randomGenerators[seed] = loaderServer.LoadItem(SaveKey(seed), (string?)null) is { } state
                ? SubtractiveRandom.Read(Convert.FromBase64String(state))
                : new SubtractiveRandom(RandomInt(0, int.MaxValue, RandomSeed.Common));
        }
    }

    static string SaveKey(RandomSeed seed) => "DropManager.Random." + seed;
}
