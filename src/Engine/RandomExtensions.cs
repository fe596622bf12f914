namespace Skelmoor.Engine;

public static class RandomExtensions
{
    /// <summary>Returns a random element, chosen by <see cref="GameRandom"/>. Throws if there is none.</summary>
    public static T GetRandomElement<T>(this IReadOnlyList<T> list) => list[GameRandom.Shared.Next(list.Count)];
}
