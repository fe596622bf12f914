namespace Skelmoor;

/// <summary>
/// The classes of the game and of whatever builds on it: tools and tests may bring creatures and battle modes of their own.
/// </summary>
public static class GameTypes
{
    /// <summary>All classes that derive from that one and can be made.</summary>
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
