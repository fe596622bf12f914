using System.Reflection;

namespace Skelmoor;

/// <summary>
/// Finds classes in the game and in all assemblies that build on it, because tools and tests may add their own creatures and battle modes.
/// </summary>
public static class GameTypes
{
    /// <summary>Returns all non-abstract classes that derive from this one.</summary>
    public static IEnumerable<Type> GetDerivedTypes<T>()
    {
        return AppDomain.CurrentDomain.GetAssemblies().Where(IsGameOrUsesIt)
            .SelectMany(it => it.GetTypes())
            .Where(it => it.IsSubclassOf(typeof(T)) && !it.IsAbstract);
    }

    static bool IsGameOrUsesIt(Assembly assembly)
    {
        var game = typeof(GameTypes).Assembly;
        string? gameName = game.GetName().Name;
        return assembly == game || assembly.GetReferencedAssemblies().Any(used => used.Name == gameName);
    }

    /// <summary>Creates an instance of this class, which needs a constructor without parameters.</summary>
    public static T Create<T>(Type type) => (T)Activator.CreateInstance(type)!;
}
