namespace Skelmoor;

/// <summary>
/// Finds classes of the game and of all that builds on it: tools and tests may have their own creatures and battle modes.
/// </summary>
public static class GameTypes
{
    /// <summary>Returns all classes that derive from this one and aren't abstract.</summary>
    public static IEnumerable<Type> DerivedFrom<T>()
    {
        var game = typeof(GameTypes).Assembly;
        return AppDomain.CurrentDomain.GetAssemblies()
            .Where(it => it == game || it.GetReferencedAssemblies().Any(used => used.Name == game.GetName().Name))
            .SelectMany(static it => it.GetTypes())
            .Where(static it => it.IsSubclassOf(typeof(T)) && !it.IsAbstract);
    }

    /// <summary>Makes an object of this class, which needs a constructor without parameters.</summary>
    public static T Make<T>(Type type) => (T)Activator.CreateInstance(type)!;
}
